using ObrelEngine.Infrastructure;
using QuarnGameBase;

namespace QuarnGameBuildingModule;

/// <summary>Counts the seconds of the building phase down, for the HUD.</summary>
public sealed class QuarnBuildingPhaseTimeTracker : SharedObjectWithDisposeFlagCheck
{
    /// <summary>The seconds left. It keeps counting below 0 after the phase.</summary>
    public int TimeLeft { get; private set; }

    protected override void Initialize()
    {
        var time = GetSharedObject<ITimeManager>();
        Subscribe(context.events.Subscribe<BuildingPhaseStartedGlobalEvent>(StartBuildingPhaseTimer));
        Subscribe(() => time.EachSecondTick += OnEachSecondTick, () => time.EachSecondTick -= OnEachSecondTick);
    }

    private void StartBuildingPhaseTimer() => TimeLeft = (int)BuildingPhaseStartedGlobalEvent.Duration;

    private void OnEachSecondTick()
    {
        if (!GamePause.IsTimeStopped)
            TimeLeft--;
    }
}
