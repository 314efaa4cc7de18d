using System.Globalization;
using ObrelEngine.Infrastructure;
using QuarnGameBase;
using QuarnGameContent;

/// <summary>One step of a level. It listens to events from its creation to its disposal, and counts only while it is active.</summary>
public abstract class Quest(Context context, QuarnQuestSettingsEntry row) : DisposableList
{
    public readonly int QuestID = row.Id;

    protected readonly Context context_ = context;

    public int CompleteValue { get; protected init; } = row.CompleteValue;

    /// <summary>The progress so far. It may rise above <see cref="CompleteValue"/>.</summary>
    public int ProgressValue { get; private set; }

    public bool IsActive { get; private set; }

    public bool IsComplete => IsActive && ProgressValue >= CompleteValue;

    public void Activate()
    {
        if (IsActive)
            return;
        IsActive = true;
        QuestActivatedGlobalEvent.QuestId = QuestID;
        context_.events.Invoke<QuestActivatedGlobalEvent>();
        OnActivate();
    }

    public void Deactivate()
    {
        if (!IsActive)
            return;
        QuestDeactivatedGlobalEvent.QuestId = QuestID;
        context_.events.Invoke<QuestDeactivatedGlobalEvent>();
        IsActive = false;
        OnDeactivate();
    }

    public void IncreaseProgress(int value)
    {
        ProgressValue += value;
        context_.events.Invoke<QuestProgressChangedGlobalEvent>();
    }

    /// <summary>What the player is to do, in the player's language.</summary>
    public abstract string GetProgressDescription();

    protected virtual void OnActivate()
    {
    }

    protected virtual void OnDeactivate()
    {
    }

    protected virtual void Count()
    {
        if (IsActive)
            IncreaseProgress(1);
    }

    protected void CountEvents<T>() where T : GlobalEvent => Subscribe(context_.events.Subscribe<T>(Count));

    /// <summary>Makes the quest count seconds, except while the game is paused.</summary>
    protected void CountSeconds()
    {
        var time = context_.GetSharedObject<ITimeManager>();
        Subscribe(() => time.EachSecondTick += CountSecond, () => time.EachSecondTick -= CountSecond);
    }

    protected string Describe(string key) => Localisation.Get(key, false)
        .Replace("%complete_value%", CompleteValue.ToString(CultureInfo.InvariantCulture))
        .Replace("%progress_value%", ProgressValue.ToString(CultureInfo.InvariantCulture));

    private void CountSecond()
    {
        if (!GamePause.IsTimeStopped)
            Count();
    }
}
