using UIModule;

namespace QuarnGameUI;

/// <summary>A part of the game's HUD. It comes and goes as its template says.</summary>
public abstract class HudWidget<T> : UIElementController<T> where T : UIBaseHierarchy
{
    protected override TweenPreset? GetAppearanceTween() => PlateTween.Of(hierarchy_);
}
