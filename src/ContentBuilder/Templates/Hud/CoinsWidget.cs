using QuarnGameUI;
using UIModule;

namespace Quarn.ContentBuilder.Templates;

internal static class CoinsWidget
{
    public static Component Make(Kit kit)
    {
        var hud = new HudLayout(kit);
        var root = hud.Widget("Coins", hud.Coins);
        var paper = hud.AddSheet(root, turn: 0);

        // Without content to hide: a player who never had a coin still sees that there are none.
        var counter = paper.Add<ResourceWidgetHierarchy>(widget =>
        {
            widget.Icon = paper.Picture("Icon", kit.Art.Coin, Spot.At(Alignment.Left, 16, 0, 76, 76));
            widget.ValueLabel = kit.Heavy(paper, "Amount", Spot.Inside(100, 0, 20, 0), kit.Type.Number);
        });
        return root.Add<MoneyWidgetHierarchy>(widget => widget.ResourceWidget = counter);
    }
}
