using System.Numerics;
using UIModule;

namespace Quarn.ContentBuilder.Templates;

internal static class FlyingIcons
{
    public static UIFlyingIconsHierarchy AddLayer(Component parent) =>
        parent.Node("FlyingIcons", Spot.Whole).Add<UIFlyingIconsHierarchy>(layer => layer.curve = Curve.EaseInOut(Vector2.Zero, Vector2.One));

    /// <summary>Builds a flying icon. It gets its sprite and its size from the counter that it flies to.</summary>
    public static Component MakeIcon(Kit kit)
    {
        var root = Nodes.Root(UITemplateNames.FlyingIcon, Spot.Sized(0, 0));

        // The window that the first one starts from is still on its way.
        kit.Move(root, [], [root], turn: 2);
        return root.Add<UIFlyingIconHierarchy>(flier => flier.icon = root.Add<Image>());
    }
}
