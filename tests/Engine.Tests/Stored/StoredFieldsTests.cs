/*
 * Tests that fields marked [Stored] survive copying with Instantiate and writing and reading as
 * text. MakeTree builds a root with a child and an Everything component, which has fields of many
 * kinds, and ExpectEqual compares the result with the source. References into the tree must point
 * into the new tree, while assets and outside objects stay shared. Further tests cover faulty
 * texts, which are reported without stopping the read, and data assets.
 */
using System.Numerics;

namespace Quarn.Engine.Tests.Stored;

public sealed class StoredFieldsTests : IDisposable
{
    private readonly HeadlessHost host = TestHost.Start();
    private readonly Picture picture = new() { Name = "wolf.png" };

    public void Dispose() => host.Dispose();

    [Fact]
    public void ACopyHasItsOwnValuesAndPointsIntoItself()
    {
        var outside = new SceneObject("outside");
        Everything source = MakeTree(outside);
        // Inactivity has to be copied too, and the subscriber added next must not be, or the copy
        // would call handlers meant for the source.
        source.Transform.SceneObject.SetActive(false);
        source.Changed += () => { };
        Everything copy = EngineObject.Instantiate(source);

        ExpectEqual(source, copy, outside);
        Assert.NotSame(source.Numbers, copy.Numbers);
        Assert.NotSame(source.Parts, copy.Parts);
        Assert.NotSame(source.Parts[0], copy.Parts[0]);
        Assert.False(copy.SceneObject.ActiveSelf);
        // In the source this points to the source itself. It lacks [Stored], so the copy starts
        // with null.
        Assert.Null(copy.Unstored);
        Assert.False(copy.HasSubscribers);
    }

    [Fact]
    public void AWrittenTreeComesBackEqual()
    {
        Everything source = MakeTree(outside: null);
        source.SceneObject.Layer = 5;
        source.SceneObject.Tag = "boss";
        string text = ObjectFile.Write([source.SceneObject]);
        // Hands back the same Picture for its name and type, so the reference can be compared by
        // identity afterwards.
        SceneObject root = Assert.Single(ObjectFile.Read(text, "wolf.template", (name, type) => name == picture.Name && type == typeof(Picture) ? picture : null));
        // Reading makes objects that have not woken, though OnValidate has run once on them, as
        // checked below.
        Assert.Equal(0, Everything.AwakeCount);

        Everything read = root.GetComponent<Everything>()!;
        Assert.Equal((5, "boss"), (root.Layer, root.Tag));
        ExpectEqual(source, read, null);
        Assert.Equal(1, read.ValidateCount);
        // A second writing must give the same text, which also covers what ExpectEqual leaves out.
        Assert.Equal(text, ObjectFile.Write([root]));
        // Instantiate neither calls OnValidate nor carries the count of 1 over, as that property
        // is not stored.
        Assert.Equal(0, EngineObject.Instantiate(read).ValidateCount);
    }

    /// <summary>
    /// Pairs a component with the error it causes. Process is a real type but no component, so it
    /// is reported like a missing one; 99999999999 exceeds the Int32 maximum of 2147483647; and #7
    /// is not among the objects of a file that holds one.
    /// </summary>
    [Theory]
    [InlineData("""{"type":"Missing.Part"}""", "wolf.template, root: there is no component \"Missing.Part\".")]
    [InlineData("""{"type":"System.Diagnostics.Process"}""", "wolf.template, root: there is no component \"System.Diagnostics.Process\".")]
    [InlineData("""{"type":"TYPE","fields":{"speed":1}}""", "wolf.template, root: Everything has no stored field \"speed\".")]
    [InlineData("""{"type":"TYPE","fields":{"place":[1,2]}}""", "wolf.template, root: Everything.place: expected 3 numbers, but found [1,2].")]
    [InlineData("""{"type":"TYPE","fields":{"count":99999999999}}""", "wolf.template, root: Everything.count: expected Int32, but found 99999999999.")]
    [InlineData("""{"type":"TYPE","fields":{"child":"#7"}}""", "wolf.template, root: Everything.child: there is no object #7.")]
    [InlineData("""{"type":"TYPE","fields":{"picture":"cat.png"}}""", "wolf.template, root: there is no Picture \"cat.png\".")]
    public void WhatDoesNotFitIsReportedAndTheRestIsRead(string component, string error)
    {
        // COMPONENT has to be replaced first, because the inserted text may contain TYPE itself.
        // The sound component after it, with count 7, shows that reading went on.
        string text = """{"objects":[{"name":"root","components":[COMPONENT,{"type":"TYPE","fields":{"count":7}}]}]}"""
            .Replace("COMPONENT", component).Replace("TYPE", typeof(Everything).FullName);
        SceneObject root = ObjectFile.Read(text, "wolf.template", (_, _) => null)[0];
        Assert.Equal(error, EngineConsole.RecentLines().Last(line => line.Kind == LogKind.Error).Text);
        // The last one is taken because a component with a faulty field may still have been added
        // before it.
        Assert.Equal(7, root.Components.OfType<Everything>().Last().Count);
    }

    [Fact]
    public void ConfigurationAssetsAreWrittenReadAndCopied()
    {
        string text = DataAssetFile.Write(new Picture { Title = "Wolf", Next = picture });
        DataAssetFile file = DataAssetFile.Parse(text, "a.asset", (name, _) => name == picture.Name ? picture : null);
        // Build makes the asset and Fill then sets its fields, so the values can't be checked in
        // between. The copy refers to the same Next picture instead of getting one of its own.
        var read = (Picture)file.Build()!;
        file.Fill(read);
        Picture copy = EngineObject.Instantiate(read);
        Assert.Equal(("Wolf", picture), (copy.Title, copy.Next));
    }

    private static void ExpectEqual(Everything source, Everything target, SceneObject? outside)
    {
        Assert.Equal((source.Count, source.Kind, source.Place, source.Maybe), (target.Count, target.Kind, target.Place, target.Maybe));
        Assert.Equal(source.Numbers, target.Numbers);
        Assert.Equal(source.Curve.Evaluate(1), target.Curve.Evaluate(1));
        Assert.Equal(source.Transform.LocalPosition, target.Transform.LocalPosition);
        Assert.Equal(source.Transform.LocalRotation, target.Transform.LocalRotation);
        // The child must be the one below the target. A reference still pointing into the source
        // tree would look equal by name, so identity is compared; the node of the part is checked
        // the same way.
        Assert.Same(target.Transform.GetChild(0).SceneObject, target.Child);
        Assert.Same(source.Picture, target.Picture);
        Assert.Same(outside, target.Outside);
        Assert.Equal(source.Parts.Count, target.Parts.Count);
        Assert.Equal(source.Parts[0].Label, target.Parts[0].Label);
        Assert.Same(target.Transform.GetChild(0), target.Parts[0].Node);
    }

    /// <summary>
    /// Builds on a template so that adding the component wakes nothing. AwakeCount is static and
    /// may hold wakes from an earlier test, so it is set to 0 before the component is added.
    /// </summary>
    private Everything MakeTree(SceneObject? outside)
    {
        SceneObject root = SceneObject.CreateTemplate("root", new Transform());
        (root.Transform.LocalPosition, root.Transform.LocalEulerAngles) = (new Vector3(0.1f, 2, -3), new Vector3(10, 20, 30));
        var child = new SceneObject("child", root.Transform);
        Everything.AwakeCount = 0;
        Everything everything = root.AddComponent<Everything>();
        everything.Fill(child, outside, picture);
        return everything;
    }

    private enum Size { Small, Large }

    private sealed class Picture : DataAsset
    {
        [Stored] private string title = "";
        [Stored] private Picture? next = null;

        public string Title { get => title; set => title = value; }

        public Picture? Next { get => next; set => next = value; }
    }

    /// <summary>
    /// A plain class, stored by value inside its owner: a copy gets a new Part, whose Node is
    /// redirected into the copied tree.
    /// </summary>
    private sealed class Part
    {
        [Stored] private string label = "";
        [Stored] private Transform? node = null;

        public string Label { get => label; set => label = value; }

        public Transform? Node { get => node; set => node = value; }
    }

    /// <summary>
    /// Reflection on a derived type doesn't return private fields of its base, so count is lost
    /// unless storage walks up the base classes.
    /// </summary>
    private abstract class Base : Component
    {
        [Stored] private int count = 0;

        public int Count { get => count; protected set => count = value; }
    }

    private sealed class Everything : Base
    {
        [Stored] private Size kind = Size.Small;
        [Stored] private Vector3 place = default;
        [Stored] private int? maybe = null;
        [Stored] private float[] numbers = [];
        [Stored] private Curve curve = new();
        [Stored] private SceneObject? child = null;
        [Stored] private SceneObject? outside = null;
        [Stored] private Picture? picture = null;
        [Stored] private List<Part> parts = [];

        /// <summary>
        /// The compiler keeps the subscribers in a private field without [Stored], which copying
        /// therefore has to leave alone.
        /// </summary>
        public event Action? Changed;

        public static int AwakeCount { get; set; }

        public int ValidateCount { get; private set; }

        public object? Unstored { get; private set; }

        public bool HasSubscribers => Changed != null;

        public Size Kind => kind;

        public Vector3 Place => place;

        public int? Maybe => maybe;

        public float[] Numbers => numbers;

        public Curve Curve => curve;

        public SceneObject? Child => child;

        public SceneObject? Outside => outside;

        public Picture? Picture => picture;

        public List<Part> Parts => parts;

        /// <summary>
        /// Chooses values that are easily damaged in text: 0.1f has no exact binary form, -1e-7f
        /// and 1e10f may be written with exponents, infinity is no JSON number, and the label needs
        /// escaped quotes.
        /// </summary>
        public void Fill(SceneObject childObject, SceneObject? other, Picture shown)
        {
            (Count, kind, place, maybe, Unstored) = (3, Size.Large, new Vector3(0.1f, -1e-7f, 1e10f), 4, this);
            numbers = [0.1f, float.PositiveInfinity];
            curve = new Curve(new CurveKey(0, 1), new CurveKey(1, 2.5f, float.PositiveInfinity));
            (child, outside, picture) = (childObject, other, shown);
            parts = [new Part { Label = "ß \"quoted\"", Node = childObject.Transform }];
        }

        /// <summary>
        /// Counted per instance, so the component that was read and its copy can be told apart,
        /// whereas wakes are counted across instances.
        /// </summary>
        protected internal override void OnValidate() => ValidateCount++;

        protected internal override void Awake() => AwakeCount++;
    }
}
