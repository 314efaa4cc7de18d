/*
 * Opens a level's scene through the base constructor, then adds what the bundle itself lacks:
 * copies of the items at their planned places, and the price on each plot that has one. The
 * picture can then be saved as it is, or LookFromAbove can first move the camera overhead.
 */
using System.Numerics;
using ObjectsInteractionsModule;
using Quarn.ContentBuilder.Levels;
using Quarn.ContentBuilder.Models;
using Quarn.ContentBuilder.Pipeline;
using Quarn.ContentBuilder.Tables;

namespace Quarn.ContentBuilder.Sheet;

/// <summary>A level from its bundle, with its things scattered over it and its prices shown.</summary>
internal sealed class LevelView : SceneView
{
    // Fixed, so that two pictures differ only by what was changed.
    private const int Seed = 4;

    /// <summary>
    /// The level must be one that LevelsOf returns, since its bundle is taken to exist.
    /// </summary>
    public LevelView(Package package, SourceRow level, int width, int height)
        : base(package.Bundle(level.Table, level["bundle"])!, level["bundle"], width, height)
    {
        Scatter(package, level);
        ShowPrices(package.Sources.Tables);
    }

    /// <summary>The levels whose bundle could be built.</summary>
    public static SourceRow[] LevelsOf(Package package) => [.. package.Sources.Tables.Rows("quarn_levels").Where(row => package.Bundle(row.Table, row["bundle"]) != null)];

    /// <summary>Points the camera down at the whole level, like a map.</summary>
    public void LookFromAbove(Rect area)
    {
        const float border = 8;
        Scenes.FindFirst<CameraMover>()!.Enabled = false;
        var camera = Camera.Main!;
        // A camera at height h sees 2 * h * tan(angle / 2) from top to bottom. The area's width is
        // converted to that direction by the screen's shape, and the larger need wins: 40 by 40 on
        // 1600x900 needs max(48, 27) = 48.
        float height = MathF.Max(area.Height + border, (area.Width + border) * Screen.Height / Screen.Width) / (2 * MathF.Tan(camera.FieldOfView * MathF.PI / 360));
        camera.Transform.Position = new Vector3(area.Center.X, height, area.Center.Y);
        camera.Transform.EulerAngles = new Vector3(90, 0, 0);
    }

    private static void ShowPrices(SourceTables tables)
    {
        var plots = new List<ObjectInteractionComponent>();
        Scenes.FindAll(plots);
        foreach (var plot in plots)
        {
            // Plots without a table row or a kind of money show no price.
            if (tables.Find("interactive_objects", plot.EntryId) is { } row && row.Link("money_type") is { } money)
                plot.PriceRing?.Show(money.Id, paid: 0, row.Int("price"));
        }
    }

    private static void Scatter(Package package, SourceRow level)
    {
        var items = LevelPlan.Of(package.Sources, level)!.Scatter(new RandomSource(Seed));
        // Grouped by bundle, so that each is opened once and its template serves all copies.
        foreach (var alike in items.GroupBy(item => item.Resource.Link("item")?["bundle"] ?? ""))
        {
            // Items whose bundle isn't in the package are left out.
            if (package.Bundle("production_items", alike.Key) is not { } bundle)
                continue;
            var template = AssetBundle.Open(bundle)!.Load<SceneObject>(alike.Key)!;
            foreach (var item in alike)
                EngineObject.Instantiate(template, Level.OnGround(item.Place, ModelBuilder.ItemPivot), Quaternion.Identity);
        }
    }
}
