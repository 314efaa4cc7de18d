/*
 * Checks the scene object helpers on a small chain in which Body holds LeftArm and LeftArm holds
 * Arm. The names overlap on purpose, so a search by part of a name and a search by the whole name
 * end at different objects. Each test gets a new instance and therefore a fresh chain, which it
 * may rename, move or switch off.
 */
using System.Numerics;
using Quarn.Client.Tests.Core;

namespace Quarn.Client.Tests.Utils;

public sealed class SceneObjectTests : IDisposable
{
    /// <summary>
    /// Field initializers run in the order written, so the playground is up before the first object
    /// is created.
    /// </summary>
    private readonly Playground playground = new();
    private readonly SceneObject body = new("Body");
    private readonly SceneObject arm;
    private readonly SceneObject hand;

    public SceneObjectTests()
    {
        arm = new SceneObject("LeftArm", body.Transform);
        hand = new SceneObject("Arm", arm.Transform);
    }

    public void Dispose() => playground.Dispose();

    [Fact]
    public void OwnChildrenAreFoundBeforeDeeperObjects()
    {
        // "LeftArm" contains "Arm" and is the direct child, so the loose search stops there; the
        // strong one needs the whole name and goes deeper.
        Assert.Same(arm, SceneObjectUtils.FindChild(body, "Arm", strongMatch: false));
        Assert.Same(hand, SceneObjectUtils.FindChild(body, "Arm", strongMatch: true));
        Assert.Same(hand.Transform, SceneObjectUtils.FindChild(body.Transform, "ARM", ignoreCase: true, strongMatch: true));
        Assert.Null(SceneObjectUtils.FindChild(body, "arm", strongMatch: true));
        // The path begins at the object and ends at the root.
        Assert.Equal("Arm/LeftArm/Body", hand.GetFullPath());
        Assert.True(SceneObjectUtils.Contains(body.Transform, hand.Transform));
        // An object does not count as its own content.
        Assert.False(SceneObjectUtils.Contains(hand.Transform, hand.Transform));
    }

    [Fact]
    public void ADuplicateStandsWhereItsOriginalStands()
    {
        body.Transform.Position = new Vector3(10, 0, 0);
        arm.Transform.LocalPosition = new Vector3(1, 2, 3);

        var copy = arm.Duplicate(setActive: false);

        // The parent's 10 plus the local 1 gives 11, so the copy has kept the local offset under
        // the same parent.
        Assert.Equal(new Vector3(11, 2, 3), copy.Transform.Position);
        Assert.Same(body.Transform, copy.Transform.Parent);
        Assert.False(copy.ActiveSelf);
    }

    [Fact]
    public void ALayerHoldsForEverythingBelow()
    {
        // The deepest object is switched off to show that inactive objects get the layer as well.
        hand.SetActive(false);
        SceneObjectUtils.SetLayer(body, 5);
        Assert.Equal((5, 5), (arm.Layer, hand.Layer));
    }

    /// <summary>
    /// A tag in brackets in the name is matched in lower case only, so "[Boss]" answers to "boss"
    /// but not to "Boss". The Tag property matches as written.
    /// </summary>
    [Theory]
    [InlineData("Enemy [Boss]", "", "boss", true)]
    [InlineData("Enemy [Boss]", "", "Boss", false)]
    [InlineData("Enemy", "Boss", "Boss", true)]
    public void TagsMayStandInTheName(string name, string tag, string asked, bool has)
    {
        body.Name = name;
        body.Tag = tag;
        Assert.Equal(has, body.HasTag(asked));
    }

    [Fact]
    public void AnActivatorWaitsUntilItIsApplied()
    {
        var activator = new SceneObjectActivator(body, instantApply: false);
        activator.SetActive(false);
        Assert.True(body.ActiveSelf && activator.Dirty);
        activator.Apply();
        Assert.False(body.ActiveSelf || activator.Dirty);

        activator.Dispose();
        // The body is inactive now, so this request would be a real change; after disposal it must
        // leave nothing pending.
        activator.SetActiveSafe(true);
        Assert.False(activator.Dirty);
    }

    [Fact]
    public void BoundsHoldAllRenderersButParticles()
    {
        body.AddComponent<ParticleRenderer>();
        // With only a particle renderer there is nothing to measure, and the result is null
        // instead of empty bounds at the origin.
        Assert.Null(SceneObjectUtils.GetBounds(body));

        arm.AddComponent<MeshRenderer>();
        hand.AddComponent<MeshRenderer>();
        hand.Transform.Position = new Vector3(4, 0, 0);
        // The renderers have no mesh and add just their positions, 0 and 4 on X, hence the centre
        // 2 and the size 4.
        Assert.Equal(new Bounds(new Vector3(2, 0, 0), new Vector3(4, 0, 0)), SceneObjectUtils.GetBounds(body));
    }

    [Fact]
    public void AConstraintFindsItsTargetByName()
    {
        var constraint = arm.AddComponent<LookAtConstraint>();
        arm.AddComponent<LookAtConstraintSourceFinder>(finder => finder.findName = "Arm");
        // The finder does its search during a frame, so the source can be read only after this
        // step. LeftArm itself is passed over, as the name must match in full.
        playground.host.Step();
        Assert.Equal(new ConstraintSource(hand.Transform, 1), constraint.GetSource(0));
    }
}
