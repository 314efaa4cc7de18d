/*
 * Builds the HUD's task row, a sheet of paper with a caption above a wrapping description, and
 * hands these to its QuestPanelHerarchy.
 */
using QuarnGameUI;

namespace Quarn.ContentBuilder.Templates;

internal static class QuestWidget
{
    public static Component Make(Kit kit)
    {
        var hud = new HudLayout(kit);
        var root = hud.InTaskRow("Task", hud.RowWidth);
        var paper = hud.AddSheet(root, turn: 2);
        return root.Add<QuestPanelHerarchy>(widget =>
        {
            // Pivoted at its left edge, the sheet keeps that edge in place when its width changes.
            widget.Sheet = paper.Parent!.Pivoted(0, 0.5f).Rect();
            widget.clockRoom = HudLayout.ClockWidth + HudLayout.Gap;
            widget.Label = kit.Caption(paper, "Caption", Spot.Across(Alignment.Upper, 12, 44, inset: 36), kit.Type.Smallest, Alignment.Left);
            widget.Description = kit.Paragraph(paper, "Description", Spot.Inside(36, 8, 24, 48), kit.Type.Text + 4);
        });
    }
}
