/*
 * Places two buttons above the lower edge of a bare screen node and hands them to the
 * UIStartWindowHierarchy that it returns.
 */
using QuarnGameUI;
using UIModule;

namespace Quarn.ContentBuilder.Templates;

/// <summary>Builds the start window: the Play and Shop buttons below the pit, without a panel.</summary>
internal static class StartWindow
{
    public static Component Make(Kit kit)
    {
        var root = Nodes.Screen("StartWindow");
        var play = kit.LabeledButton(root, "Play", kit.Art.MainButton, Spot.At(Alignment.Lower, 0, 278, 580, 186), kit.Type.Play);

        // The icon and the label go into top, the node that the call hands out, and not into the
        // button itself.
        var shop = kit.Button(root, "Shop", kit.Art.FreeButton, Spot.At(Alignment.Lower, 0, 72, 380, 122), out var top);
        top.Row(spacing: 14, Alignment.Center);
        top.Picture("Icon", kit.Art.Purse, Spot.Sized(58, 58));
        var words = kit.Text(top, "Label", Spot.Sized(0, 0), kit.Type.Button);

        kit.Move(root, [play, shop], []);
        // The shop button has an icon beside its words, so its UILabeledButton is put together
        // here by hand.
        return root.Add<UIStartWindowHierarchy>(window =>
            (window.Play, window.Shop) = (play, shop.Add<UILabeledButton>(button => (button.Button, button.Label) = (shop, words))));
    }
}
