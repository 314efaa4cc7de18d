using QuarnGameUI;

namespace QuarnGameBase;

/// <summary>Gives access to the game's main canvas.</summary>
public sealed class QuarnCanvasHolder : SharedObjectWithDisposeFlagCheck
{
    private Canvas? canvas_;

    /// <summary>Null in a scene without the game's UI.</summary>
    public Canvas? Canvas => canvas_;

    protected override void Initialize() => canvas_ = Scenes.FindFirst<MainUIHierarchy>(includeInactive: true)?.MainCanvas;
}
