/*
 * Puts a row for the counters and a middle node with label and bar on one sheet, and hands both to
 * the hierarchy component along with a counter template and the plates' looks.
 */
using QuarnGameUI;
using UIModule;

namespace Quarn.ContentBuilder.Templates;

/// <summary>Builds the HUD's cargo display: a counter at each end, and the bar between them.</summary>
internal static class CargoWidget
{
    /// <summary>
    /// The width kept free for a counter beside the label and the bar; both use it, so that they
    /// stay aligned.
    /// </summary>
    private const float CounterRoom = 208;

    public static Component Make(Kit kit)
    {
        var hud = new HudLayout(kit);
        var root = hud.Widget("Cargo", hud.Cargo);
        var paper = hud.AddSheet(root, turn: 1);
        return root.Add<BuildingProgressBarHierarchy>(widget =>
        {
            widget.ResourceWidgetsContainer = paper.Node("Counters", Spot.Inside(24, 0, 24, 0)).Row(0, Alignment.Left).Transform;
            // The template hangs from the paper, not from the row, and is inactive, so it neither
            // shows nor takes up room there.
            widget.ResourceWidgetsTemplate = AddCounter(kit, paper).Inactive();
            var middle = paper.Node("Middle", Spot.Whole);
            // Only the middle node is jolted; the counters are not below it and stay still.
            widget.Jolt = root.Jolting(middle, growth: 0.12f);
            (widget.FullPlate, widget.FullColor) = (kit.Art.FullCargoPlate, kit.Colours.FullCargo.Edge);
            widget.SliderLabel = kit.Text(middle, "Load", Spot.Across(Alignment.Upper, 9, 48, CounterRoom), kit.Type.Text - 2);
            // On a paper 120 high, the label spans 9 to 57 from the top and the bar 62 to 100,
            // which leaves 5 between them.
            widget.Plates = kit.Plates(middle, Spot.Across(Alignment.Lower, 20, 38, CounterRoom), _ => kit.Art.BasePlate);
            // Reads the plates that were just set, so it has to come after them.
            widget.ProgressBar = widget.Plates.Progress(widget.Plates.gauge);
            widget.PlateLooks = [.. kit.Art.CargoPlates.Select(plate => new MoneyPlate { money = plate.Key, look = plate.Value })];
        });
    }

    private static ResourceWidgetHierarchy AddCounter(Kit kit, Component paper)
    {
        var row = paper.Node("Counter", Spot.Whole).Row(12, Alignment.Left);
        return row.Add<ResourceWidgetHierarchy>(counter =>
        {
            counter.Icon = row.Picture("Icon", null, Spot.Sized(76, 76));
            counter.ValueLabel = kit.Heavy(row, "Amount", Spot.Sized(0, 0), kit.Type.Number);
        });
    }
}
