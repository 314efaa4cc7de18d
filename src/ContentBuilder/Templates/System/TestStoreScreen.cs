/*
 * Builds the dialog on a canvas of its own: a cover over the whole screen, then a sheet with a
 * note, a line for title and price, and three buttons. The TestStoreDialog on the root is added
 * early and receives its labels and buttons as they are made. Title and Price get no text here,
 * unlike the note and the buttons.
 */
using UIModule;

namespace Quarn.ContentBuilder.Templates;

/// <summary>The test store's dialog. Only developers see it, so its texts are not translated. It has no yellow button: Enter must not pay.</summary>
internal static class TestStoreScreen
{
    private const float Padding = Kit.WindowPadding;

    public static Component Make(Kit kit)
    {
        // Over the game, and below the system's messages.
        var root = Nodes.Canvas(TestStoreDialog.TemplateName, SystemCanvas.InFrontOfAll - 1);
        // The cover takes the pointer, so that clicks beside the sheet do not reach what lies
        // below.
        root.Picture("Cover", null, Spot.Whole, (Color)kit.Colours.Deep with { A = 0.6f }).TakesPointer = true;
        var paper = root.Sheet("Sheet", kit.Art.Window, Spot.Sized(Kit.WindowWidth, 520)).Paper(kit.Art.Window);
        var dialog = root.Add<TestStoreDialog>();

        var note = paper.Picture("Note", kit.Art.NoteSign.Sprite, Spot.Across(Alignment.Upper, Padding, 84, Padding));
        kit.Text(note, "Text", Spot.Inside(16, 0, 16, 0), kit.Type.Text).Text = "Test store. No real money is charged.";
        var line = paper.Node("Product", Spot.Across(Alignment.Center, 20, 120, Padding + 4));
        // The inset of 260 ends the title 10 short of the price, which is 250 wide.
        dialog.Title = kit.Heavy(line, "Title", Spot.Inside(0, 0, 260, 0), kit.Type.Number, Alignment.Left);
        dialog.Price = kit.Heavy(line, "Price", Spot.At(Alignment.Right, 0, 0, 250, 120), kit.Type.Number, Alignment.Right);

        var buttons = paper.Node("Buttons", Spot.Across(Alignment.Lower, Padding, 124, Padding));
        (dialog.Fail, dialog.Cancel, dialog.Pay) = (Button("Fail", Alignment.Left), Button("Cancel", Alignment.Center), Button("Pay", Alignment.Right));
        // The shortcut for closing acts as Cancel, so it neither pays nor fails the purchase.
        dialog.Cancel.Add<KeyShortcut>(keys => keys.role = ShortcutRole.Close);
        return dialog;

        Button Button(string name, Alignment place)
        {
            // The name serves twice: for the node, and as the text that developers read.
            var button = kit.LabeledButton(buttons, name, kit.Art.WindowButton, Spot.At(place, 0, 0, 260, 124), kit.Type.Button);
            button.Label.Text = name;
            return button.Button;
        }
    }
}
