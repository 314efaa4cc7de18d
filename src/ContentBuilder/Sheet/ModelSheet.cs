/*
 * Lays out pits and models in rows on the ground and returns the scene as a bundle. Build sorts
 * the models by the pit level that fits their foot, and its local functions ask Rows for a free
 * circle, then add the thing and its name to the scene. Ground and camera come last, because their
 * size depends on how deep the rows became.
 */
using System.Numerics;
using Quarn.ContentBuilder.Bundles;
using Quarn.ContentBuilder.Levels;
using Quarn.ContentBuilder.Models;
using Quarn.ContentBuilder.ReadBack;
using Quarn.ContentBuilder.Shapes;
using Quarn.ContentBuilder.Tables;

namespace Quarn.ContentBuilder.Sheet;

/// <summary>A scene with the pit in all its sizes, each followed by what it can swallow first; then what stays, and the rest.</summary>
internal static class ModelSheet
{
    public const string Name = "sheet";

    /// <summary>The width of the rows on the ground.</summary>
    private const float Width = 36;

    /// <summary>
    /// Free space between neighbours in a row. Names stand 0.5 below their circle, so they fit into
    /// the larger RowGap.
    /// </summary>
    private const float Gap = 0.5f;
    private const float RowGap = 2.2f;

    /// <summary>Half the width reserved for a name label.</summary>
    private const float NameRadius = 1.1f;

    /// <summary>A narrow field of view, so that models at the edge look like those in the middle.</summary>
    private const float FieldOfView = 14;

    /// <summary>
    /// Degrees downwards. Names are tilted by the same angle, so that they face the camera
    /// squarely.
    /// </summary>
    private const float CameraAngle = 58;

    /// <summary>
    /// The aspect is the picture's width divided by its height.
    /// </summary>
    public static byte[] Build(Sources sources, float aspect)
    {
        using var bundle = new GraphicsBundle();
        var models = new ModelBuilder(bundle, sources);
        var scene = new List<SceneObject>();
        GroundParts.AddLight(scene);
        var rows = new Rows();
        var pit = new PitLevels(sources.Tables);
        // Level 0 collects models whose foot is missing or not above 0. A lookup gives an empty
        // sequence for a level without models, so the loop needs no check.
        var byLevel = sources.Names("models", ".json").Where(name => models.Find(name) != null).ToLookup(name => models.Find(name)!.Foot is > 0 and var foot ? pit.LevelFor(foot) : 0);
        for (int level = 1; level <= pit.Count; level++)
        {
            // The extra 15% makes room for the rim, which reaches 1.14 at radius 1.
            Put(AddPit(bundle, pit.RadiusAt(level)), $"pit {level}", 1.15f * pit.RadiusAt(level));
            PutModels(byLevel[level]);
        }

        // Sorting puts models with the same root side by side, and keeps their earlier order
        // within a root.
        PutModels(byLevel[0].OrderByDescending(name => models.Find(name)!.Root));
        // The last row is still open here. Without this call its depth would be missing from the
        // area.
        rows.End();
        // Depth is negative, so this is the far end of the rows. Ending the last row left a whole
        // gap below it, and half of that is moved above the first: a depth of -20 gives an area
        // from -18.9 to 1.1.
        var area = new Rect(0, rows.Depth + RowGap / 2, Width, -rows.Depth);
        // Reaches one Width beyond the area on all sides, so that the ground continues past the
        // rows.
        var backdrop = new Rect(-Width, area.Y - Width, 3 * Width, area.Height + 2 * Width);
        scene.Add(Level.Add("Ground", null, default, bundle.Get("ground", () => GroundShapes.Ground(backdrop)), bundle.Flat).SceneObject);
        scene.Add(AddCamera(area, aspect));
        bundle.AddScene(Name, scene);
        return bundle.ToBytes();

        void PutModels(IEnumerable<string> names)
        {
            foreach (string name in names)
            {
                // What flies or is held reaches below its own origin.
                var model = models.Find(name)!;
                // Puts the middle of the lowest plate at ground height: a lowest middle of -0.4
                // raises the model by 0.4.
                Put(Equip(models.Build(name)!, models, sources.Tables), name, model.Radius, height: -Plate.Of(model).Min(plate => plate.Middle.Y));
            }
        }

        void Put(SceneObject thing, string name, float radius, float height = 0)
        {
            // A small model still takes the width of its name, so that names have room beside each
            // other.
            var place = rows.Next(MathF.Max(radius, NameRadius));
            thing.Transform.LocalPosition = Level.OnGround(place, height);
            scene.Add(thing);
            scene.Add(AddName(name, place with { Y = place.Y - MathF.Max(radius, NameRadius) - 0.5f }));
        }
    }

    /// <summary>Attaches to a rig the equipment of the first mob that uses it.</summary>
    private static SceneObject Equip(SceneObject figure, ModelBuilder models, SourceTables tables)
    {
        var worn = tables.Rows("quarn_mob_items").Select(row => (Mob: row.Link("mob"), Model: row.Link("item")?.Link("model_id"))).ToArray();
        // The figure's name is compared with the model's bundle. If no mob uses it, this is null.
        var mob = Array.Find(worn, item => item.Model?["bundle"] == figure.Name).Mob;
        // Collected before anything is attached, so anchors are sought among the figure's own
        // nodes.
        var nodes = ObjectTree.Below<Transform>(figure);
        foreach (var (_, model) in worn.Where(item => item.Mob == mob))
        {
            // Equipment whose anchor the figure doesn't have is passed over.
            if (nodes.Find(node => node.SceneObject.Name == model?.Link("anchor")?.Key) is { } anchor)
                models.Build(model!["bundle"], anchor);
        }

        return figure;
    }

    /// <summary>
    /// The caller adds the node to the scene; it isn't a child of the thing it names.
    /// </summary>
    private static SceneObject AddName(string name, Vector2 place)
    {
        var node = SceneObject.Create<RectTransform>("Name");
        node.Transform.LocalPosition = Level.OnGround(place, height: 0.3f);
        node.Transform.EulerAngles = new Vector3(CameraAngle, 0, 0);
        node.AddComponent<Label>(label => (label.Text, label.FontSize, label.Color, label.Alignment) = (name, 4, Palette.Ink, Alignment.Center));
        return node;
    }

    /// <summary>
    /// The meshes have radius 1 and the scale does the rest, so the bands get deeper as the pit
    /// gets wider. That is why the mesh keys don't mention the radius.
    /// </summary>
    private static SceneObject AddPit(GraphicsBundle bundle, float radius)
    {
        var pit = new SceneObject("Pit");
        pit.Transform.LocalScale = new Vector3(radius);
        pit.AddComponent<FloorOpening>();
        var bands = PitShapes.Bands();
        for (int i = 0; i < bands.Length; i++)
        {
            // A local of its own for the lambda, since the loop variable changes.
            var band = bands[i];
            Level.Add(band.Name, pit.Transform, default, bundle.Get($"pit {i + 1}", () => band), bundle.Glow).CastsShadows = false;
        }

        // Divided by the root because the parent's scale multiplies it again: the rim is 0.14 wide
        // at radius 1 and 0.28 at radius 4, so it grows more slowly than the pit.
        float rim = 1 + 0.14f / MathF.Sqrt(radius);
        Level.Add("Rim", pit.Transform, new Vector3(0, 0.02f, 0), bundle.Get("rim", () => PitShapes.Disc(Palette.Rim)), bundle.Flat).Transform.LocalScale = new Vector3(rim, 1, rim);
        return pit;
    }

    /// <summary>Adds a camera that shows the whole area at the game's own angle.</summary>
    private static SceneObject AddCamera(Rect area, float aspect)
    {
        var camera = new SceneObject("Camera").AddComponent<Camera>();
        (camera.IsMain, camera.FieldOfView, camera.NearClip, camera.FarClip, camera.Background) = (true, FieldOfView, 20, 400, Palette.Deep);
        // Must be set before Forward is read below.
        camera.Transform.EulerAngles = new Vector3(CameraAngle, 0, 0);
        // The slanted view shortens the ground's depth to about sin 58° = 0.85. The larger of
        // depth and width decides, plus a 10% margin: 36 by 20 at aspect 1.8 gives 1.1 * max(17,
        // 20) = 22, and a distance of about 90.
        float distance = 1.1f * MathF.Max(area.Height * 0.85f, area.Width / aspect) / (2 * MathF.Tan(float.DegreesToRadians(FieldOfView / 2)));
        camera.Transform.LocalPosition = Level.OnGround(area.Center) - camera.Transform.Forward * distance;
        return camera.SceneObject;
    }

    /// <summary>Places circles from left to right and row by row towards the viewer.</summary>
    private sealed class Rows
    {
        /// <summary>
        /// The left edge of the next circle, and the largest diameter in the open row.
        /// </summary>
        private float x;
        private float deepest;

        /// <summary>Where the next row begins, below 0.</summary>
        public float Depth { get; private set; }

        /// <summary>
        /// Circles in a row line up at their far edge. With radius 1.1 each takes 2.2 plus the gap,
        /// so 13 fit into a row.
        /// </summary>
        public Vector2 Next(float radius)
        {
            if (x + radius * 2 > Width)
                End();
            var place = new Vector2(x + radius, Depth - radius);
            x += radius * 2 + Gap;
            deepest = MathF.Max(deepest, radius * 2);
            return place;
        }

        /// <summary>
        /// Moves down by the row's largest circle and the gap: a diameter of 2.2 lowers Depth by
        /// 4.4.
        /// </summary>
        public void End()
        {
            Depth -= deepest + RowGap;
            (x, deepest) = (0, 0);
        }
    }
}
