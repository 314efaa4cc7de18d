using QuarnGameUI;

namespace QuarnGameBase;

public sealed class QuarnCanvasHolder : SharedObjectWithDisposeFlagCheck
{
    private Canvas? canvas_;

    /// <summary>None in a scene without the game's interface.</summary>
    public Canvas? Canvas => canvas_;

    protected override void Initialize() => canvas_ = Scenes.FindFirst<MainUIHierarchy>(includeInactive: true)?.MainCanvas;
}
