using System.Numerics;
using Quarn.ContentBuilder.Bundles;
using Quarn.ContentBuilder.Levels;
using Quarn.ContentBuilder.Models;
using Quarn.ContentBuilder.Shapes;

namespace Quarn.ContentBuilder.Sheet;

/// <summary>A scene with the pit in all its sizes and every model, in rows.</summary>
internal static class ModelSheet
{
    public const string Name = "sheet";

    private const float Gap = 0.9f;
    private const float RowGap = 1.6f;

    /// <summary>How much of the ground the rows take.</summary>
    public const float Width = 34;

    public static byte[] Build(Sources sources)
    {
        using var bundle = new GraphicsBundle();
        var models = new ModelBuilder(bundle, sources);
        var scene = new List<SceneObject>();
        GroundParts.AddLight(scene);
        var rows = new Rows();

        float scale = 1;
        foreach (var row in sources.Tables.Rows("quarn_player_level_settings"))
        {
            scene.Add(AddPit(bundle, scale, rows.Next(scale * 1.4f)));
            scale = row.Float("scale");
        }

        rows.End();
        foreach (string name in sources.Names("models", ".json").OrderByDescending(name => models.Find(name)?.Foot).ThenBy(name => models.Find(name)?.Root))
        {
            if (models.Find(name) is not { } model || models.Build(name) is not { } built)
                continue;
            built.Transform.LocalPosition = Level.OnGround(rows.Next(model.Radius));
            scene.Add(built);
        }

        rows.End();
        var area = new Rect(0, rows.Depth, Width, -rows.Depth);
        var ground = new SceneObject("Ground").AddComponent<MeshRenderer>();
        ground.Mesh = bundle.Get("ground", () => GroundShapes.Ground(area));
        ground.SharedMaterials = [bundle.Flat];
        scene.Add(ground.SceneObject);
        scene.Add(AddCamera(area));
        bundle.AddScene(Name, scene);
        return bundle.ToBytes();
    }

    private static SceneObject AddPit(GraphicsBundle bundle, float radius, Vector2 place)
    {
        var pit = new SceneObject("Pit");
        pit.Transform.LocalPosition = Level.OnGround(place);
        pit.Transform.LocalScale = new Vector3(radius);
        pit.AddComponent<FloorOpening>();
        var bands = PitShapes.Bands();
        for (int i = 0; i < bands.Length; i++)
        {
            var band = bands[i];
            Level.Add(band.Name, pit.Transform, default, bundle.Get($"pit {i + 1}", () => band), bundle.Glow).CastsShadows = false;
        }

        float rim = 1 + 0.14f / MathF.Sqrt(radius);
        Level.Add("Rim", pit.Transform, new Vector3(0, 0.02f, 0), bundle.Get("rim", () => PitShapes.Disc(Palette.Rim)), bundle.Flat).Transform.LocalScale = new Vector3(rim, 1, rim);
        return pit;
    }

    /// <summary>Looks on everything under the game's own angle.</summary>
    private static SceneObject AddCamera(Rect area)
    {
        const float angle = 58 * MathF.PI / 180;
        var camera = new SceneObject("Camera").AddComponent<Camera>();
        (camera.IsMain, camera.FieldOfView, camera.NearClip, camera.FarClip, camera.Background) = (true, 24, 1, 400, Palette.Deep);
        float distance = MathF.Max(area.Height * 0.95f, area.Width * 0.75f) / (2 * MathF.Tan(12 * MathF.PI / 180));
        camera.Transform.LocalPosition = Level.OnGround(area.Center) + new Vector3(0, MathF.Sin(angle), -MathF.Cos(angle)) * distance;
        camera.Transform.EulerAngles = new Vector3(58, 0, 0);
        return camera.SceneObject;
    }

    /// <summary>Places circles from left to right and row by row towards the viewer.</summary>
    private sealed class Rows
    {
        private float x;
        private float deepest;

        /// <summary>Where the next row begins, below 0.</summary>
        public float Depth { get; private set; }

        public Vector2 Next(float radius)
        {
            if (x + radius * 2 > Width)
                End();
            var place = new Vector2(x + radius, Depth - radius);
            x += radius * 2 + Gap;
            deepest = MathF.Max(deepest, radius * 2);
            return place;
        }

        public void End()
        {
            Depth -= deepest + RowGap;
            (x, deepest) = (0, 0);
        }
    }
}
