/*
 * Shows the loading screen from the config's template and keeps it in step with two events: the
 * load status shows or hides it, and the progress moves its slider.
 */
namespace SystemUI;

/// <summary>Covers the game while it loads.</summary>
public sealed class UILoadingScreen : ContextInstance
{
    private UILoadingScreenHierarchy? hierarchy_;

    public void SetLoadingText(string text) => hierarchy_.OrNone()?.LoadingLabel.OrNone()?.Text = text;

    protected override void OnInit()
    {
        var canvas = GetSharedObject<UISystemCanvas>();
        if (canvas.Config.LoadingScreen.OrNone() is not { } template)
        {
            Log.Warning("Don't forget to assign loading screen to the UISystemConfig!");
            // No event is subscribed then, and the other methods do nothing because hierarchy_
            // stays null.
            return;
        }

        hierarchy_ = canvas.Add(template);
        context.events.Subscribe<LoadingStatusChangedEvent>(LoadingStatusChangedHandler);
        context.events.Subscribe<GameLoadingProgressEvent>(HandleProgress);
        hierarchy_.ProgressSlider.OrNone()?.Value = 0;
    }

    private void HandleProgress() => hierarchy_.OrNone()?.ProgressSlider.OrNone()?.Value = GameLoadingProgressEvent.progress;

    private void LoadingStatusChangedHandler()
    {
        // The first status change ends the splash measurement; later calls return at once unless
        // the timer was started again.
        LoadingScreenObserver.StopStopTimer();
        hierarchy_.OrNone()?.SceneObject.SetActive(LoadingStatusChangedEvent.IsLoading);
    }
}
