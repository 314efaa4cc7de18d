using System.Numerics;
using Ads;

namespace Quarn.Gallery;

/// <summary>A fake ad network whose ads are a plate with two buttons: Finish earns the reward, Skip does not.</summary>
internal sealed class GalleryAdPlugin : AdPluginControllerBase
{
    private SceneObject? shown;

    /// <summary>Where the plate is shown.</summary>
    public InterfacePage Page { get; set; } = null!;

    /// <summary>Whether ads are available, for all ad units at once.</summary>
    public bool HasAds
    {
        get;
        set
        {
            field = value;
            foreach (var unit in Enum.GetValues<AdUnit>())
                OnLoadedChanged(unit, value);
        }
    } = true;

    public override void LoadInterstitial() => OnLoadedChanged(AdUnit.Interstitial, HasAds);

    protected override void OnInitPlugin() => IsInitialized = true;

    protected override bool IsAdLoaded(AdUnit unit) => HasAds;

    protected override void PluginShowAd(AdUnit unit)
    {
        // The wheel's ad comes after a delay, in which another may have opened.
        if (shown.Exists())
            return;

        var cover = InterfacePage.Picture("TestAd", Page.Root, null, default, size: Vector2.One);
        (cover.AnchorMin, cover.AnchorMax, cover.SizeDelta) = (Vector2.Zero, Vector2.One, Vector2.Zero);
        var shade = cover.SceneObject.GetComponent<Image>()!;
        (shade.Color, shade.TakesPointer) = ((Color)Palette.Ink with { A = 0.7f }, true);
        shown = cover.SceneObject;

        var plate = InterfacePage.Picture("Plate", cover, Page.Art.Sheet, default, ImageKind.Sliced, new Vector2(860, 520));
        Page.Text("Test ad", plate, new Vector2(0, 130), 84, Palette.Ink, isHeavy: true);
        Page.Text(unit.ToString(), plate, new Vector2(0, 40), 40, InterfaceArt.DeepViolet);
        Page.Button("Skip", plate, new Vector2(-190, -115), new Vector2(360, 170)).Clicked += () => End(unit, isFinished: false);
        Page.Button("Finish", plate, new Vector2(190, -115), new Vector2(360, 170), isMain: true).Clicked += () => End(unit, isFinished: true);
        OnOpen(unit);
    }

    private void End(AdUnit unit, bool isFinished)
    {
        EngineObject.Destroy(shown);
        shown = null;
        if (isFinished)
            OnRewarded(unit);
        OnClosed(unit);
    }
}
