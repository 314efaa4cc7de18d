using UIModule;

namespace QuarnGameUI;

/// <summary>Base of the game's HUD widgets. Their show and hide animations are defined by their templates.</summary>
public abstract class HudWidget<T> : UIElementController<T> where T : UIBaseHierarchy
{
    protected override TweenPreset? GetAppearanceTween() => PlateTween.Of(hierarchy_);
}
