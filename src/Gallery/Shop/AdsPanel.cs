/*
 * Connects three buttons to the game's own ad button classes and a switch to the gallery's ad
 * network. The button objects go into the inherited list of disposables, while the switch writes
 * straight to the network's HasAds.
 */
using System.Numerics;
using AdsGameLogic;
using MoneySharedLogic;
using SharedModel;
using SpriteAtlasModule;

namespace Quarn.Gallery;

/// <summary>A button for each ad unit, and a switch that makes the network's ads unavailable.</summary>
internal sealed class AdsPanel : DisposableList
{
    public const int Reward = 25;

    public AdsPanel(InterfacePage page, RectTransform area, Context context, GalleryAdPlugin network)
    {
        // The caption's icon and the command below both come from this value and Reward, so the
        // amount shown is the amount added.
        var coins = new MoneyValue(QuarnGameContentMoney.Coins, Reward);
        var rewarded = page.AdButton("Rewarded", area, new Vector2(0, 135), new Vector2(520, 116));
        rewarded.Label.Text = $"Rewarded: {Reward} {context.GetSharedObject<IconsSpriteManager>().GetIconSprite(coins.Entry!.Icon)}";
        AddDisposable(new RewardedButton<AdButtonBaseHierarchy>(
            rewarded, context, () => context.GetSharedObject<ISharedCommandsManager>().Add(new AddMoneyCommand(coins.Type, Reward, "gallery")), "gallery"));
        AddDisposable(new InterstitialButton(page.AdButton("Interstitial", area, new Vector2(-134, 0), new Vector2(252, 116)), context));
        AddDisposable(new OfferwallButton(page.AdButton("Offerwall", area, new Vector2(134, 0), new Vector2(252, 116)), context));

        page.Text("Ads are loaded", area, new Vector2(-52, -135), 38, Palette.Ink, Alignment.Left);
        var loaded = page.Switch("Loaded", area, new Vector2(190, -135));
        // Set before the handler is attached, so that showing the present state does not write it
        // back to the network.
        loaded.IsOn = network.HasAds;
        loaded.Changed += isOn => network.HasAds = isOn;
    }
}
