/*
 * Builds the window that ends a round, for victory and defeat alike: the hierarchy on the root
 * gets a colour for each, and the header label to apply it to. The sheet holds the header, the
 * reward with its coin, caption and amount, and the Next button.
 */
using QuarnGameUI;
using UIModule;

namespace Quarn.ContentBuilder.Templates;

internal static class ResultWindow
{
    public static Component Make(Kit kit)
    {
        var root = Nodes.Screen("ResultWindow");
        var sheet = kit.WindowSheet(root, 404);
        var paper = sheet.Paper(kit.Art.Window);
        var window = root.Add<WinDefeatWindowHierarchy>();
        window.HeaderLabel = kit.Heavy(paper, "Header", Spot.Across(Alignment.Upper, 40, 120, Kit.WindowPadding), kit.Type.Heading);
        (window.WinColor, window.DefeatColor) = (kit.Colours.Ink, kit.Colours.Danger.Edge);

        // The widget is its coin, since the others fly off from there.
        var coin = paper.Picture("Reward", kit.Art.Coin, Spot.At(Alignment.LowerLeft, 54, 66, 124, 124));
        // Caption and amount are children of the coin, so they are placed from its edge: 154 is 30
        // beyond its width of 124.
        window.RewardLabel = kit.Caption(coin, "Caption", Spot.At(Alignment.Left, 154, 58, 220, 50), kit.Type.Text, Alignment.Left);
        var amount = kit.Heavy(coin, "Amount", Spot.At(Alignment.Left, 152, -20, 220, 140), kit.Type.Reward, Alignment.Left);
        window.RewardWidget = coin.Add<ResourceWidgetHierarchy>(widget => (widget.Icon, widget.ValueLabel) = (coin, amount));

        window.NextButton = kit.LabeledButton(paper, "Next", kit.Art.MainButton, Spot.At(Alignment.LowerRight, 64, 58, 404, 140), kit.Type.Number);
        // Has to follow the creation of the button, since NextButton is read here.
        kit.Move(root, [sheet], [window.NextButton], turn: 1);
        return window;
    }
}
