/*
 * Builds a growing sheet with four groups from top to bottom: the head, a row of three switches,
 * the language list, and the buttons for restoring purchases and for privacy. Make creates the
 * UIGameOptionsWindowHierarchy first and fills its fields while it adds the nodes, so the order of
 * the calls is also the order on the sheet. AddSwitch and AddLanguages each build one card and
 * return the component that runs it.
 */
using System.Numerics;
using QuarnGameUI;
using UIModule;

namespace Quarn.ContentBuilder.Templates;

/// <summary>Builds the options window. It has no back button, which would do nothing, and no vibration switch, as vibration cannot be turned off.</summary>
internal static class OptionsWindow
{
    private const float Spacing = 20;

    public static Component Make(Kit kit)
    {
        var root = Nodes.Screen("OptionsWindow");
        var sheet = kit.GrowingSheet(root, Spacing);
        var window = root.Add<UIGameOptionsWindowHierarchy>();

        var head = sheet.Node("Head", Spot.Line(128));
        // The right inset of 140 keeps the words clear of the close button, which takes 4 + 120 =
        // 124.
        var words = head.Node("Words", Spot.Inside(4, 0, 140, 0));
        words.Add<VerticalLayout>(column => (column.Alignment, column.Spacing) = (Alignment.Left, -4));
        window.title = kit.Heavy(words, "Title", Spot.Line(0), kit.Type.Heading, Alignment.Left);
        window.version = kit.Caption(words, "Version", Spot.Line(0), kit.Type.Smallest, Alignment.Left);
        var close = kit.IconButton(head, "Close", kit.Art.WindowButton, Spot.At(Alignment.Right, 4, 0, 120, 114), kit.Art.Close);
        // The window wants a CloseButtonHierarchy, not a plain button, so one is put on the
        // button's own node and pointed back at it.
        window.closeButton = close.Add<CloseButtonHierarchy>(buttons => buttons.mainButton = close);

        var switches = sheet.Node("Switches", Spot.Line(198)).Row(16, Alignment.Center);
        window.soundToggle = AddSwitch(kit, switches, "AllSound", kit.Art.Sound);
        window.musicToggle = AddSwitch(kit, switches, "Music", kit.Art.Music);
        window.soundOnlyToggle = AddSwitch(kit, switches, "Effects", kit.Art.Effects);

        window.languages = AddLanguages(kit, sheet);
        var line = Spot.Line(112);
        // The width counts as a difference from the full line, so a negative one makes the buttons
        // narrower, by one Reach at either side.
        line = line with { Size = line.Size with { X = -2 * kit.Art.WindowButton.Reach } };
        // Starts inactive: the button stays hidden until something activates it through this
        // field.
        window.restorePurchasesButton = kit.LabeledButton(sheet, "Restore", kit.Art.WindowButton, line, kit.Type.Button).Inactive();
        window.privacyPolicyButton = kit.LabeledButton(sheet, "Privacy", kit.Art.WindowButton, line, kit.Type.Button);
        kit.Move(root, [sheet], [switches], turn: 1);
        return window;
    }

    /// <summary>Adds the toggle of one setting. The whole card is the button.</summary>
    private static ToggledButtonsGameSettingHierarchy AddSwitch(Kit kit, Component row, string name, Sprite icon)
    {
        var card = row.Picture(name, kit.Art.Card.Sprite, Spot.Whole);
        card.Picture("Icon", icon, Spot.At(Alignment.UpperLeft, 26, 24, 80, 80));
        return card.Add<ToggledButtonsGameSettingHierarchy>(toggle =>
        {
            toggle.title = kit.Text(card, "Title", Spot.Across(Alignment.Lower, 28, 52, inset: 16), kit.Type.Text);
            // Both states cover the same card, so only one may be active at a time. The template
            // starts with On.
            toggle.activeButton = AddState(card, "On", kit.Art.SwitchOn);
            toggle.inactiveButton = AddState(card, "Off", kit.Art.SwitchOff).Inactive();
        });
    }

    /// <summary>Adds the list of languages. It needs no caption: whoever looks for it may not read the present language.</summary>
    private static UILanguageSelectionDropdownHierarchy AddLanguages(Kit kit, Component sheet)
    {
        var card = sheet.Picture("Languages", kit.Art.Card.Sprite, Spot.Line(112));
        card.Picture("Icon", kit.Art.Languages, Spot.At(Alignment.Left, 26, 0, 72, 72));
        card.Picture("Arrow", kit.Art.Chevron, Spot.At(Alignment.Right, 32, 0, 48, 48));
        // The insets leave room for the icon, which ends at 26 + 72 = 98, and for the arrow, which
        // takes 32 + 48 = 80 at the right.
        var chosen = kit.Text(card, "Chosen", Spot.Inside(120, 0, 100, 0), kit.Type.Button, Alignment.Left);

        // This is the pattern for one entry of the open list. It is passed to the dropdown as
        // ItemTemplate below.
        var choice = card.Picture("Choice", kit.Art.Choice, Spot.Line(100));
        kit.Text(choice, "Name", Spot.Inside(108, 0, 24, 0), kit.Type.Button, Alignment.Left);
        Tint(choice.Add<Button>(), choice);
        return card.Add<UILanguageSelectionDropdownHierarchy>(languages => languages.dropdown = card.Add<Dropdown>(list =>
        {
            Tint(list, card);
            (list.Caption, list.ItemTemplate) = (chosen, choice.Rect());
        }));

        // Gives the card and the entries the same colours for hovering and pressing. The target is
        // the picture that is tinted.
        void Tint(Control control, Image target)
        {
            control.Target = target;
            (control.Hovered.Color, control.Pressed.Color) = (new Color(0.93f, 0.95f, 1), kit.Colours.Base.Top);
        }
    }

    private static Button AddState(Component card, string name, Sprite look)
    {
        var size = 0.8f * new Vector2(InterfaceArt.SwitchWidth, InterfaceArt.SwitchHeight);
        // The button spans the whole card, while its picture fills just the upper right corner.
        // That is how a tap beside the switch still counts.
        var button = card.Node(name, Spot.Whole).Add<Button>();
        button.Picture("Switch", look, Spot.At(Alignment.UpperRight, 24, 30, size.X, size.Y));
        return button;
    }
}
