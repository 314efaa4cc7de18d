using System.Numerics;
using ObjectsInteractionsModule;
using Quarn.ContentBuilder.Pipeline;
using Quarn.ContentBuilder.Tables;
using QuarnBuildingModule;

namespace Quarn.ContentBuilder.Sheet;

/// <summary>A level from its bundle, with its things scattered over it.</summary>
internal sealed class LevelView : SceneView
{
    // Fixed, so that two pictures differ only by what was changed.
    private const int Seed = 4;

    public LevelView(Package package, SourceRow level, int width, int height)
        : base(package.Bundle(level.Table, level["bundle"])!, level["bundle"], width, height) => Scatter(package, level);

    /// <summary>Those whose bundle could be made.</summary>
    public static SourceRow[] LevelsOf(Package package) => [.. package.Sources.Tables.Rows("quarn_levels").Where(row => package.Bundle(row.Table, row["bundle"]) != null)];

    /// <summary>Like a map of the whole level.</summary>
    public void LookFromAbove(Rect area)
    {
        const float border = 8;
        Scenes.FindFirst<CameraMover>()!.Enabled = false;
        var camera = Camera.Main!;
        float height = MathF.Max(area.Height + border, (area.Width + border) * Screen.Height / Screen.Width) / (2 * MathF.Tan(camera.FieldOfView * MathF.PI / 360));
        camera.Transform.Position = new Vector3(area.Center.X, height, area.Center.Y);
        camera.Transform.EulerAngles = new Vector3(90, 0, 0);
    }

    /// <summary>As the client does it: denser towards the middle of each area, and never where something stands.</summary>
    private static void Scatter(Package package, SourceRow level)
    {
        var tables = package.Sources.Tables;
        var random = new RandomSource(Seed);
        var hierarchy = Scenes.FindFirst<QuarnSceneHierarchy>()!;
        var taken = new List<Bounds>(hierarchy.ExcludedObjects.Select(shown => shown.Bounds));
        var placed = new List<ResourceItem>();
        Scenes.FindAll(placed);
        taken.AddRange(placed.Select(item => item.Renderer.Bounds));

        var templates = new Dictionary<string, SceneObject>();
        float growth = 1 + tables.Rows("quarn_settings")[0].Float("base_additional_radius") / 100;
        foreach (var row in tables.Rows("resources_to_spawn", "level", level))
        {
            string bundle = tables.Find("production_items", tables.Find("quarn_resource", row["resource"])!["item"])!["bundle"];
            if (!templates.TryGetValue(bundle, out var template))
                templates.Add(bundle, template = AssetBundle.Open(package.Bundle("production_items", bundle)!)!.Load<SceneObject>(bundle)!);
            var middle = hierarchy.ResourceSpawnAreaPoints[row.Int("spawner_number")].Position;
            for (int i = 0; i < row.Int("amount"); i++)
            {
                var place = middle;
                for (int tries = 0; tries < 100; tries++)
                {
                    var away = random.InsideUnitCircle() * random.Range(0, row.Float("spaw_area_radius"));
                    place = new Vector3(middle.X + away.X, 0.4f, middle.Z + away.Y);
                    if (!taken.Exists(bounds => MathF.Abs(place.X - bounds.Center.X) < bounds.Size.X * growth / 2 && MathF.Abs(place.Z - bounds.Center.Z) < bounds.Size.Z * growth / 2))
                        break;
                }

                taken.Add(EngineObject.Instantiate(template, place, Quaternion.Identity).GetComponent<MeshRenderer>()!.Bounds);
            }
        }
    }
}
