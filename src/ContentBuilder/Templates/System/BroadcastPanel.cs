/*
 * Builds two kinds of floating message under one root: a template for warnings, and an event text
 * with its own group and background. Both texts come from Message, which gives them the same look.
 */
using SystemUI;
using TemplatesManagement;

namespace Quarn.ContentBuilder.Templates;

/// <summary>Builds the panel for broadcast messages. They float like the texts in the level: with an outline, and without a background.</summary>
internal static class BroadcastPanel
{
    public static Component Make(Kit kit)
    {
        var root = Nodes.Root(TemplateNames.UIBroadcastPanel, Spot.Whole);
        var info = root.Node("Info", Spot.At(Alignment.Center, 0, 420, Kit.WindowWidth, 0));
        return root.Add<UIBroadcastHierarchy>(panel =>
        {
            // Starts inactive, because it serves as a template and not as a message to show.
            panel.MessageTemplate = Message(kit, root, "Warning", Spot.At(Alignment.Center, 0, 100, Kit.WindowWidth, 0)).Inactive();
            (panel.EventRect, panel.EventGroup) = (info.Inactive(), info.Add<CanvasGroup>());
            panel.Background = info.Node("Background", Spot.Sized(0, 0));
            panel.EventText = Message(kit, info, "Text", Spot.Whole);
            // One curve drives both the text and its floating.
            panel.EventTextCurve = panel.EventFloatCurve = Kit.FastThenSlow;
        });
    }

    private static Label Message(Kit kit, Component parent, string name, Spot spot)
    {
        var label = kit.Floating(kit.Heavy(parent, name, spot, kit.Type.Button), Color.White);
        // The spots fix the width, so a long message has to break into lines.
        label.Wraps = true;
        return label;
    }
}
