/*
 * Routes three application events into one method, which leaves the writing to
 * SaveSystemController.
 */
using ObrelEngine.Infrastructure;

namespace SaveSystem;

/// <summary>Saves when the game loses focus, stops playing or quits.</summary>
public sealed class AutoSaveSystemEventsHandler : SharedObjectWithDisposeFlagCheck
{
    private SaveSystemController saveSystemController_ = null!;

    protected override void Initialize()
    {
        saveSystemController_ = GetSharedObject<SaveSystemController>();
        Subscribe(context.events.Subscribe<ApplicationQuit>(Save));
        Subscribe(context.events.Subscribe<IsPlayingChanged>(() =>
        {
            // The event reports both directions; only the end of playing saves.
            if (!IsPlayingChanged.isPlaying)
                Save();
        }));
        Subscribe(context.events.Subscribe<HasFocusChanged>(() =>
        {
            if (!HasFocusChanged.hasFocus)
                Save();
        }));
    }

    private void Save()
    {
        // Read at each event, so a changed setting applies at once. Unlike AutoSaveSystemTimer,
        // this checks neither the dirty flag nor the interval.
        if (saveSystemController_.EnableAutoSave)
            _ = saveSystemController_.Save();
    }
}
