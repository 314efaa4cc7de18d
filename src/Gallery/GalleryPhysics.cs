/*
 * Shows bodies falling through a hole that moves about in a floor. Build sets up the floor, the
 * pit, a collecting plate below and the first bodies. FixedUpdate then moves the pit, cuts the
 * floor to match and starts a stopwatch that EndStep reads at the Triggers stage. A body that
 * falls as far as the plate is destroyed by Collector, and the next Update drops its record before
 * it touches the rest. The pit's transform holds the hole's place and size, so physics, camera and
 * new drops all read it from there.
 */
using System.Diagnostics;
using System.Numerics;

namespace Quarn.Gallery;

/// <summary>
/// A pit under bodies of all shapes, on a floor that is drawn from its own collider's mesh. Sleeping bodies are green, awake ones red.
/// The pit wanders until somebody steers it. Keys: Q and E change its radius, Space drops more, O shows the outlines of colliders.
/// </summary>
public sealed class GalleryPhysics : GalleryScene
{
    private const float HalfSize = 14;
    private const float CollectorDepth = 4;

    private readonly RandomSource random = new(4);
    /// <summary>
    /// May hold records of destroyed bodies between a fall and the next Update, so code that reads
    /// a body elsewhere has to check Exists first.
    /// </summary>
    private readonly List<Thing> things = [];
    private readonly Material lit = new(Shader.Find("Mobile/Diffuse")!);
    private readonly Material selfLit = new(Shader.Find("Unlit/Texture")!);
    private HoledFloor floor = null!;
    private MeshRenderer floorPicture = null!;
    private Transform pit = null!;
    private Camera main = null!;
    private Collector collector = null!;
    private bool isSteered;
    private bool showsOutlines = true;
    private long stepStart;
    private double stepMilliseconds;

    public override int PictureFrame => 330;

    /// <summary>
    /// The pit's horizontal scale is the only store of the radius. Its trigger and its picture are
    /// built with radius 1, so the scale alone gives their true size.
    /// </summary>
    private float Radius => pit.LocalScale.X;

    protected override void Build()
    {
        Stage.AddLight();
        main = Stage.AddCamera(default, 28);
        floor = new HoledFloor(HalfSize);
        floorPicture = floor.Collider.SceneObject.AddComponent<MeshRenderer>();
        // A material of its own, so that the ground's colour does not tint the bodies drawn with
        // lit.
        floorPicture.SharedMaterials = [new Material(lit) { Color = Palette.Ground }];
        floorPicture.CastsShadows = false;

        pit = new SceneObject("Pit").Transform;
        (pit.Position, pit.LocalScale) = (new Vector3(-6, 0, 0), new Vector3(1.5f, 1, 1.5f));
        pit.SceneObject.AddComponent<CylinderCollider>(volume => (volume.IsTrigger, volume.Radius, volume.Height) = (true, 1, 0.4f));
        Show(pit, Lathe.Cylinder(1, 0.4f).ToWire(Palette.FullPlate), selfLit);

        collector = new SceneObject("Collector").AddComponent<Collector>();
        collector.Transform.Position = new Vector3(0, -CollectorDepth, 0);
        // The plate reaches 28 to each side. The pit's centre stops at 14 and its radius at 4, so
        // the hole stays well above the plate.
        collector.SceneObject.AddComponent<BoxCollider>(plate => (plate.IsTrigger, plate.Size) = (true, new Vector3(4 * HalfSize, 1, 4 * HalfSize)));
        Show(collector.Transform, Lathe.Box(4 * HalfSize, 1).ToWire(Palette.FullPlate), selfLit);

        // Fills a grid of 12 by 12 that rests on the floor. Things 0 and 143 land at -12.1 and
        // 12.1 on both axes, inside the floor's half size of 14.
        for (int i = 0; i < 144; i++)
            Add(new Vector3(i % 12 - 5.5f, 0, i / 12 - 5.5f) * 2.2f, 0);
        FrameLoop.Add(FrameStage.Triggers, EndStep);
    }

    protected override void FixedUpdate()
    {
        var stick = Input.Stick + new Vector2(Input.RawAxis("Horizontal"), Input.RawAxis("Vertical"));
        // Once set, this stays set, so letting go of the stick halts the pit and does not bring
        // the wandering back.
        isSteered |= stick != default;
        float seconds = (float)Time.Elapsed;
        // Only input longer than 1 is shortened: (1, 1) becomes about (0.71, 0.71), while a
        // half-pressed stick keeps its half speed. Unsteered, the direction turns full circle in
        // about 15.7 s.
        var direction = isSteered ? stick / MathF.Max(1, stick.Length()) : new Vector2(MathF.Sin(seconds * 0.4f), MathF.Cos(seconds * 0.4f)) * 0.65f;
        float growth = (Input.KeyHeld(KeyCode.E) ? 1 : 0) - (Input.KeyHeld(KeyCode.Q) ? 1 : 0);
        float radius = Math.Clamp(Radius + growth * Time.FixedDeltaTime, 0.5f, 4);
        // Speed grows with the root of the radius: at full stick 3 units a second for radius 1,
        // and 6 for radius 4.
        var place = pit.Position + new Vector3(direction.X, 0, direction.Y) * 3 * MathF.Sqrt(radius) * Time.FixedDeltaTime;
        (pit.Position, pit.LocalScale) = (Vector3.Clamp(place, new Vector3(-HalfSize), new Vector3(HalfSize)), new Vector3(radius, 1, radius));

        // Taken after the input is handled, so the measured time covers cutting the floor and the
        // physics up to EndStep.
        stepStart = Stopwatch.GetTimestamp();
        if (pit.HasChanged)
            floor.Open(pit.Position, radius);
        // Cleared after the pit was moved above, so that the next step reacts only to later
        // changes.
        pit.HasChanged = false;
        floorPicture.Mesh = floor.Collider.Mesh;
    }

    protected override void Update()
    {
        Stage.Aim(main, pit.Position, 12 + 10 * Radius);
        showsOutlines ^= Input.KeyWentDown(KeyCode.O);
        // The key is tested in the loop's condition, so a frame without a press adds nothing. A
        // press adds ten things within 6 units of the pit, at heights 3 to 12, which staggers
        // their landing.
        for (int i = 0; i < 10 && Input.KeyWentDown(KeyCode.Space); i++)
            Add(pit.Position + random.InsideUnitSphere() with { Y = 0 } * 6, 3 + i);
        // Has to come before the loop, which reads IsSleeping from each body that is left.
        things.RemoveAll(static thing => !thing.Body.Exists());
        foreach (var thing in things)
            (thing.Picture.Mesh, thing.Outline.Enabled) = (thing.Body.IsSleeping ? thing.Asleep : thing.Awake, showsOutlines);
    }

    protected override void OnGui()
    {
        int asleep = things.Count(static thing => thing.Body.Exists() && thing.Body.IsSleeping);
        using var area = Gui.Area(new Rect(16, 16, Math.Min(Screen.Width - 32, 680), 84));
        Gui.Label($"awake {things.Count - asleep}   asleep {asleep}   fallen {collector.Count}   step {stepMilliseconds:0.00} ms");
        Gui.Label("arrows steer   Q, E radius   Space drops more   O outlines");
    }

    private static MeshRenderer Show(Transform parent, Mesh mesh, Material material) =>
        new SceneObject("Picture", parent).AddComponent<MeshRenderer>(shown => (shown.Mesh, shown.SharedMaterials) = (mesh, [material]));

    /// <summary>
    /// A running mean that moves a twentieth of the way to each new value, which steadies the
    /// display. From 0, steps of 2 ms show 0.1, then 0.195.
    /// </summary>
    private void EndStep() => stepMilliseconds += (Stopwatch.GetElapsedTime(stepStart).TotalMilliseconds - stepMilliseconds) * 0.05;

    private void Add(Vector3 place, float height)
    {
        var node = new SceneObject("Thing");
        var shape = AddCollider(node, random.Range(0.3f, 1.6f));
        // The Y of place is ignored. Subtracting the profile's first Y lifts the shape by what
        // lies below its centre: with -0.5 there and height 0, the centre goes to 0.5.
        node.Transform.Position = place with { Y = height - shape.Profile[0].Y };
        node.Transform.EulerAngles = new Vector3(0, random.Range(0, 90), 0);
        var body = node.AddComponent<RigidBody>(added => added.AngularDamping = 0.05f);
        // Both coloured meshes are made once here, so that Update only swaps them when a body
        // falls asleep or wakes.
        var (asleep, outline) = (shape.ToSolid(Palette.Moss), Show(node.Transform, shape.ToWire(Palette.Ink), selfLit));
        outline.CastsShadows = false;
        things.Add(new Thing(body, Show(node.Transform, asleep, lit), outline, asleep, shape.ToSolid(Palette.Ember)));
    }

    /// <summary>Adds a collider and returns its shape. Half of all colliders are boxes.</summary>
    private Lathe AddCollider(SceneObject node, float size)
    {
        switch (random.Next(8))
        {
            case 0:
                node.AddComponent<SphereCollider>().Radius = size / 2;
                // A capsule as high as it is wide has no straight part, so it matches the sphere.
                return Lathe.Capsule(size / 2, size);
            case 1:
                node.AddComponent<CylinderCollider>(cylinder => (cylinder.Radius, cylinder.Height) = (size / 2, size));
                return Lathe.Cylinder(size / 2, size);
            case 2:
                node.AddComponent<CapsuleCollider>(capsule => (capsule.Radius, capsule.Height) = (size / 3, size * 1.2f));
                return Lathe.Capsule(size / 3, size * 1.2f);
            case 3:
                var hull = Lathe.Tapered(5, size * 0.6f, size * 0.25f, size);
                // The collider's mesh comes from the same shape that is returned for drawing, so
                // the outline fits the hull.
                node.AddComponent<ConvexCollider>().Mesh = hull.ToSolid(default);
                return hull;
            default:
                node.AddComponent<BoxCollider>().Size = new Vector3(size);
                return Lathe.Box(size, size);
        }
    }

    private sealed record Thing(RigidBody Body, MeshRenderer Picture, MeshRenderer Outline, Mesh Asleep, Mesh Awake);

    private sealed class Collector : Component
    {
        public int Count { get; private set; }

        /// <summary>
        /// Each thing has one collider, so it counts once. Destroying its object takes the pictures
        /// along, as they are its children.
        /// </summary>
        protected override void OnTriggerEnter(Collider other)
        {
            Count++;
            Destroy(other.SceneObject);
        }
    }
}
