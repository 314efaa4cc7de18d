/*
 * Makes each clock through HudLayout.InTaskRow with the same width, which gives both the same spot
 * and the same move into the top row in a wide window.
 */
using QuarnGameUI;

namespace Quarn.ContentBuilder.Templates;

/// <summary>Builds the HUD's two timers, which share one place. The one for attacks has inverted colours, like the enemies.</summary>
internal static class ClockWidgets
{
    /// <summary>
    /// Slides in after the coins, which have turn 0, and the cargo and the base's bar, which have
    /// turn 1.
    /// </summary>
    private const int Turn = 2;

    public static Component MakeBuildingClock(Kit kit)
    {
        var hud = new HudLayout(kit);
        var root = hud.InTaskRow("BuildingClock", HudLayout.ClockWidth);
        var paper = hud.AddSheet(root, Turn);
        return root.Add<DefenceStageTimeLeftWidgetHierarchy>(widget =>
        {
            widget.MessageLabel = kit.Caption(paper, "Caption", Spot.Across(Alignment.Upper, 12, 44), kit.Type.Smallest);
            widget.TimerLabel = kit.Heavy(paper, "Time", Spot.Across(Alignment.Lower, 6, 80), kit.Type.Number);
        });
    }

    public static Component MakeAttackClock(Kit kit)
    {
        var hud = new HudLayout(kit);
        var root = hud.InTaskRow("AttackClock", HudLayout.ClockWidth);
        // This look replaces the default panel on the sheet only; the root's size still comes from
        // the default panel's reach.
        var paper = hud.AddSheet(root, Turn, kit.Art.AttackPanel);
        var time = kit.Heavy(paper, "Time", Spot.Whole, kit.Type.Number + 4);
        time.Color = kit.Colours.Attack.Edge;
        // The timer object is the paper's parent, so switching it off hides the paper and the time
        // with it, while the root stays active.
        return root.Add<DefencePhaseWidgetsHierarchy>(widget => (widget.TimerLabel, widget.TimerObject) = (time, paper.Parent!.SceneObject));
    }
}
