/*
 * Builds the HUD's settings button, with the pause shortcut, on a root of its own.
 */
using QuarnGameUI;
using UIModule;

namespace Quarn.ContentBuilder.Templates;

internal static class SettingsWidget
{
    public static Component Make(Kit kit)
    {
        var place = new HudLayout(kit).Settings;
        // Grown by the reach, the root matches the button's picture, which IconButton grows by as
        // much.
        var root = Nodes.Root("SettingsWidget", place.Grown(kit.Art.HudButton.Reach));
        var button = kit.IconButton(root, "Settings", kit.Art.HudButton, Spot.Sized(place.Size.X, place.Size.Y), kit.Art.Options);
        button.Add<KeyShortcut>(keys => keys.role = ShortcutRole.Pause);
        kit.Move(root, [button], [], turn: 2);
        return root.Add<SettingsWidgetHierarchy>(widget => widget.SettingsButton = button);
    }
}
