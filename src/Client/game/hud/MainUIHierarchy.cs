using UIModule;

namespace QuarnGameUI;

/// <summary>The root of the game's interface. It lives in the first scene and serves all levels.</summary>
public sealed class MainUIHierarchy : MainCanvas
{
    [Stored] public Canvas MainCanvas = null!;
    [Stored] public BattleTextSpawner BattleTextSpawner = null!;
    [Stored] public UIFlyingIconsHierarchy? FlyingIcons = null;
}
