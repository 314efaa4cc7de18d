/*
 * Checks how transforms convert between world and local placement, through turned, scaled and even
 * zero-sized parents, and how the hierarchy is ordered and searched. Each test starts with a fresh
 * host and a child under a parent, and sets one side of the relation to read the other. Expected
 * numbers are worked out by hand and compared by Near with a small tolerance, while exact
 * comparisons are kept for flags, references and special cases.
 */
using System.Numerics;

namespace Quarn.Engine.Tests.Objects;

public sealed class TransformTests : IDisposable
{
    /// <summary>
    /// Initializers run in the order of the fields, so the host is up before the first SceneObject
    /// is made. The child follows in the constructor because an initializer cannot read parent.
    /// </summary>
    private readonly HeadlessHost host = TestHost.Start();
    private readonly Transform parent = new SceneObject("parent").Transform;
    private readonly Transform child;

    public TransformTests() => child = new SceneObject("child", parent).Transform;

    public void Dispose() => host.Dispose();

    /// <summary>
    /// Forward is (sin y · cos x, -sin x, cos y · cos x), and z does not matter to it. For (300,
    /// 200, 40) this gives (-0.342 · 0.5, 0.866, -0.94 · 0.5). The row with x = 90 looks straight
    /// down, where y and z turn about the same axis, yet 45 and 0 must come back.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0, 0, 0, 1)]
    [InlineData(30, 0, 0, 0, -0.5f, 0.866f)] // tilts down
    [InlineData(0, 90, 0, 1, 0, 0)] // turns right
    [InlineData(90, 45, 0, 0, -1, 0)]
    [InlineData(300, 200, 40, -0.171f, 0.866f, -0.47f)]
    public void AnglesTurnForwardAndComeBackBelow360(float x, float y, float z, float forwardX, float forwardY, float forwardZ)
    {
        child.EulerAngles = new Vector3(x, y, z);
        Near(new Vector3(forwardX, forwardY, forwardZ), child.Forward);
        Near(new Vector3(x, y, z), child.EulerAngles);
    }

    [Fact]
    public void WorldAndLocalPlacementAgreeUnderATurnedAndScaledParent()
    {
        (parent.Position, parent.EulerAngles, parent.LocalScale) = (new Vector3(10, 0, 0), new Vector3(0, 90, 0), new Vector3(2));
        // The parent's quarter turn takes local Z to world X and its scale doubles it: 10 + 2 =
        // 12. Backwards, the world offset of -4 in Z becomes 2 in local X.
        child.LocalPosition = Vector3.UnitZ;
        Near(new Vector3(12, 0, 0), child.Position);
        child.Position = new Vector3(10, 0, -4);
        Near(new Vector3(2, 0, 0), child.LocalPosition);
        Near(new Vector3(2), child.WorldScale);
        Near(new Vector3(1, 2, 3), child.InverseTransformPoint(child.TransformPoint(new Vector3(1, 2, 3))));
        // Straight down runs along the vertical axis, so that axis cannot settle the roll; the
        // direction must come out right all the same.
        child.LookAt(child.Position + new Vector3(0, -3, 0));
        Near(-Vector3.UnitY, child.Forward);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void MovingToAnotherParentKeepsTheWorldOrTheLocalPlacement(bool keepWorld)
    {
        (child.Position, child.EulerAngles, child.LocalScale) = (new Vector3(1, 2, 3), new Vector3(10, 20, 30), new Vector3(1, 2, 4));
        Transform other = new SceneObject("other").Transform;
        (other.Position, other.EulerAngles, other.LocalScale) = (new Vector3(-5, 0, 0), new Vector3(0, 0, 90), new Vector3(2));
        // The placement above has set the flag. Afterwards it may be set again only if the world
        // placement really changed, which is the case when the local values are kept.
        child.HasChanged = false;
        child.SetParent(other, keepWorld);

        Assert.Equal(!keepWorld, child.HasChanged);
        Near(new Vector3(1, 2, 3), keepWorld ? child.Position : child.LocalPosition);
        Near(new Vector3(10, 20, 30), keepWorld ? child.EulerAngles : child.LocalEulerAngles);
        Near(new Vector3(1, 2, 4), keepWorld ? child.WorldScale : child.LocalScale);
    }

    [Fact]
    public void HasChangedTellsRealMovesOfTheWorldPlacement()
    {
        parent.EulerAngles = new Vector3(10, 20, 30);
        child.Position = new Vector3(1, 2, 3);
        Expect(changed: true);

        // Under a turned parent a value read and written back can differ by rounding, and that
        // must not count as a move. A child's own movement does not touch the flag of its parent
        // either.
        child.Position = child.Position;
        child.EulerAngles = child.EulerAngles;
        new SceneObject("grandchild", child).Transform.LocalPosition = Vector3.One;
        Expect(changed: false);

        parent.LocalPosition += Vector3.UnitX;
        Expect(changed: true);

        void Expect(bool changed)
        {
            Assert.Equal(changed, child.HasChanged);
            child.HasChanged = false;
        }
    }

    [Fact]
    public void BadValuesAreRefusedAndEmptyRotationsAreNone()
    {
        Assert.Throws<ArgumentException>(() => child.Position = new Vector3(float.NaN, 0, 0));
        Assert.Throws<ArgumentException>(() => child.Rotation = new Quaternion(0, 0, float.PositiveInfinity, 1));
        // The parent would become its own descendant.
        Assert.Throws<InvalidOperationException>(() => parent.SetParent(child, keepWorld: true));
        Assert.Throws<ArgumentOutOfRangeException>(() => parent.GetChild(1));
        child.Rotation = default;
        Assert.Equal(Quaternion.Identity, child.Rotation);
        child.EulerAngles = new Vector3(0, 30, 0);
        // The direction has no length here, so the former rotation stays.
        child.LookAt(child.Position);
        Near(new Vector3(0, 30, 0), child.EulerAngles);
    }

    [Fact]
    public void APointIsFoundAgainUnderAParentOfScaleZero()
    {
        parent.LocalScale = Vector3.Zero;
        // No local position can reach this point at scale zero. The child ends at the parent's
        // origin, and no infinite or NaN value remains once the scale is back.
        child.Position = new Vector3(1, 2, 3);
        parent.LocalScale = Vector3.One;
        Assert.Equal(Vector3.Zero, child.Position);
    }

    [Fact]
    public void ChildrenAreOrderedAndFoundByPath()
    {
        var first = new SceneObject("first", parent).Transform;
        first.SiblingIndex = 0;
        child.SetAsLastSibling();
        var leaf = new SceneObject("leaf", first);
        // A search from a transform finds inactive objects, but Scenes.Find does not, although it
        // finds "first" by its bare name below another object.
        leaf.SetActive(false);
        Assert.Same(first, parent.GetChild(0));
        Assert.Equal(1, child.SiblingIndex);
        Assert.Same(leaf.Transform, parent.Find("first/leaf"));
        Assert.Null(parent.Find("leaf"));
        Assert.Null(Scenes.Find("parent/first/leaf"));
        Assert.Same(first.SceneObject, Scenes.Find("first"));
    }

    /// <summary>
    /// Angles are compared as plain numbers, so -60 in place of 300 would fail.
    /// </summary>
    private static void Near(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 0.001f, $"expected {expected}, but was {actual}");
}
