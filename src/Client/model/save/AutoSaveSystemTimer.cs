using ObrelEngine.Infrastructure;

namespace SaveSystem;

/// <summary>Saves a changed state every few seconds.</summary>
public sealed class AutoSaveSystemTimer : SharedObjectWithDisposeFlagCheck
{
    private const int UsualInterval = 5;

    private SaveSystemController saveSystemController_ = null!;
    private ITimeManager timeManager_ = null!;
    private int lastAutoSaveMoment_;
    private SaveSystemSettingsEntry? settings_;

    /// <summary>In seconds.</summary>
    public int AutoSaveInterval => settings_?.AutoSaveInterval ?? UsualInterval;

    /// <summary>True when the interval has passed, or when the last save lies in the future because the device's clock was set back.</summary>
    public bool NeedsAutoSave
    {
        get
        {
            var now = timeManager_.TrueCurrentTimestamp;
            return lastAutoSaveMoment_ + AutoSaveInterval < now || lastAutoSaveMoment_ > now;
        }
    }

    protected override void Initialize()
    {
        // There are none yet in the game's own start: the deploy comes later.
        if (context.content is { } content)
            content.TryGetSettings(out settings_);
        saveSystemController_ = GetSharedObject<SaveSystemController>();
        timeManager_ = GetSharedObject<ITimeManager>();
        Subscribe(() => timeManager_.EachSecondTick += HandleEachSecondTick, () => timeManager_.EachSecondTick -= HandleEachSecondTick);
    }

    private void HandleEachSecondTick()
    {
        if (!saveSystemController_.DirtyFlag || !saveSystemController_.EnableAutoSave || !NeedsAutoSave)
            return;

        // A load that is still running is nothing to warn about: a later tick saves.
        if (!saveSystemController_.Validate(out _))
            return;
        lastAutoSaveMoment_ = timeManager_.TrueCurrentTimestamp;
        _ = saveSystemController_.Save();
    }
}
