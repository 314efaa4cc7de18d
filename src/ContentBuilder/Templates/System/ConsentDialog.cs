/*
 * Builds the consent dialog: a title, two paragraphs, a switch and a button on a sheet that grows
 * with its content. The parts are added from top to bottom, as the sheet stacks them in that
 * order, and each is stored in the dialog's component.
 */
using SystemUI;
using UIModule;

namespace Quarn.ContentBuilder.Templates;

internal static class ConsentDialog
{
    public static Component Make(Kit kit)
    {
        var root = Nodes.Screen("Consent");
        var sheet = kit.GrowingSheet(root, spacing: 16);
        var dialog = root.Add<UIGDPRHierarchy>();
        dialog.title = kit.Heavy(sheet, "Title", Spot.Line(100), kit.Type.Heading, Alignment.Left);
        dialog.text1 = kit.Paragraph(sheet, "Text 1", Spot.Line(0), kit.Type.Text);
        dialog.text2 = kit.Paragraph(sheet, "Text 2", Spot.Line(0), kit.Type.Text);

        // The words are a part of the switch.
        var line = sheet.Node("Accept", Spot.Line(120));
        // Both pictures of the switch use this place. "Off" stays visible underneath, and the
        // toggle only shows or hides "On" above it.
        var place = Spot.At(Alignment.Left, 0, 0, InterfaceArt.SwitchWidth, InterfaceArt.SwitchHeight);
        line.Picture("Off", kit.Art.SwitchOff, place);
        var mark = line.Picture("On", kit.Art.SwitchOn, place);
        dialog.toggle = line.Add<Toggle>(toggle => toggle.Mark = mark);
        line.Add<KeyShortcut>(keys => keys.role = ShortcutRole.Agree);
        dialog.toggleLabel = kit.Text(line, "Label", Spot.Inside(InterfaceArt.SwitchWidth + 28, 0, 0, 0), kit.Type.Button, Alignment.Left);

        // Its own disabled look says enough, so nothing is greyed, and only its words fade.
        var button = kit.LabeledButton(sheet, "Continue", kit.Art.MainButton, Spot.Sized(Kit.WindowWidth - 2 * (Kit.WindowPadding + kit.Art.MainButton.Reach), 140), kit.Type.Number);
        (dialog.acceptButton, dialog.acceptButtonLabel, dialog.acceptButtonImage) = (button.Button, button.Label, (Image)button.Button.Target!);
        // The group sits on the label's parent, so its fading leaves the button's plate alone.
        dialog.acceptButtonCanvasGroup = button.Label.Transform.Parent!.Add<CanvasGroup>();
        kit.Move(root, [sheet], [line, button]);
        return dialog;
    }
}
