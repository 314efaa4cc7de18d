using QuarnGameUI;

namespace Quarn.ContentBuilder.Templates;

/// <summary>Builds the HUD panel for the pit's messages, on paper of its rim's colour.</summary>
internal static class MessageWidget
{
    private const float ThreeLines = 176;

    public static Component Make(Kit kit)
    {
        // Without a message it has no height, and is in nobody's way.
        var root = new HudLayout(kit).AboveAll("Message");
        root.Add<VerticalLayout>(column => column.FitsContent = true);

        var look = kit.Art.NotePanel;
        var sheet = root.Picture("Sheet", look.Sprite, Spot.Line(ThreeLines + 2 * look.Reach)).Inactive();
        var paper = sheet.Paper(look);
        paper.Picture("Icon", kit.Art.Pit, Spot.At(Alignment.Left, 24, 0, 88, 88));
        var text = kit.Paragraph(paper, "Text", Spot.Inside(136, 8, 24, 8), kit.Type.Text + 4);
        kit.Move(sheet, [], [sheet], turn: 2);
        return root.Add<MessagesWidgetHierarchy>(widget => (widget.Content, widget.MessageText) = (sheet.Transform, text));
    }
}
