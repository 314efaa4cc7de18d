using ObrelEngine.Utils;

namespace Quarn.Gallery;

/// <summary>A gallery that needs the game's content and services. It runs the real start-up, and takes the place of the levels.</summary>
public abstract class GameGallery : GalleryScene
{
    protected sealed override void Build() => Scenes.Load("Awake", SceneLoadMode.Additive).Completed += _ =>
    {
        Scenes.FindFirst<Executor>()!.InPlaceOfLevels = TakeOver;
        DebugMethodCallerRuntimeWindow.KillDebugPanel();
    };

    /// <param name="context">"Permanent", with tables, icons and sounds loaded.</param>
    protected abstract void Build(Context context);

    private void TakeOver(Context context)
    {
        LoadingStatusChangedEvent.IsLoading = false;
        context.InvokeEventInParents<LoadingStatusChangedEvent>();
        Build(context);
    }
}
