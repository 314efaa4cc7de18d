using SystemUI;
using TemplatesManagement;

namespace Quarn.ContentBuilder.Templates;

/// <summary>What only builds for developers show. It keeps to the margin at the lower edge, where nothing else stands.</summary>
internal static class DeveloperLabels
{
    public static Component MakeVersion(Kit kit) => Make(kit, TemplateNames.UIClientVersion, Alignment.LowerLeft, Alignment.Left);

    public static Component MakeFrameCounter(Kit kit)
    {
        var label = Make(kit, TemplateNames.FrameCounter, Alignment.LowerRight, Alignment.Right);
        return label.Add<FrameCounter>(counter => counter.label = label);
    }

    private static Label Make(Kit kit, string name, Alignment corner, Alignment alignment)
    {
        int margin = kit.Theme.Shapes.Margin;
        var label = kit.Floating(kit.Text(null, name, Spot.At(corner, margin, 2, Kit.WindowWidth, margin), kit.Type.Smallest, alignment), kit.Colours.Paper);

        // Letters this small would clog.
        label.SceneObject.GetComponent<Outline>()!.Width /= 2;
        return label;
    }
}
