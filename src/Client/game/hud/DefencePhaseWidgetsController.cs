/*
 * Counts whole seconds down from the start of a defence phase. SetTimer takes the duration from
 * the event, OnEachSecondTick lowers it, and Countdown draws it. The count goes on while the
 * widget is inactive, so OnEnable redraws it from timeLeft_.
 */
using ObrelEngine.Infrastructure;
using QuarnGameBase;

namespace QuarnGameUI;

/// <summary>The HUD countdown to the end of the attack.</summary>
public sealed class DefencePhaseWidgetsController : HudWidget<DefencePhaseWidgetsHierarchy>
{
    private Countdown countdown_ = null!;
    private int timeLeft_;

    public override string ElementId => QuarnGameUiUiElement.DefenceStateUi;

    /// <summary>True while the countdown runs. The HUD state may outlast its phase.</summary>
    public bool IsCounting => IsActive && timeLeft_ >= 0;

    protected override void OnSetContext()
    {
        countdown_ = AddDisposable(new Countdown(hierarchy_.TimerLabel));
        var timeManager = context.GetSharedObject<ITimeManager>();
        Subscribe(context.events.Subscribe<DefencePhaseStartedGlobalEvent>(SetTimer));
        Subscribe(() => timeManager.EachSecondTick += OnEachSecondTick, () => timeManager.EachSecondTick -= OnEachSecondTick);
    }

    protected override void OnEnable()
    {
        countdown_.Set(timeLeft_);
        hierarchy_.TimerLabel.SceneObject.SetActive(true);
    }

    private void SetTimer()
    {
        // The cast drops the fraction: 30.7 seconds start at 30.
        timeLeft_ = (int)DefencePhaseStartedGlobalEvent.Duration;
        hierarchy_.TimerObject.SetActive(true);
        countdown_.Set(timeLeft_);
    }

    private void OnEachSecondTick()
    {
        if (GamePause.IsTimeStopped)
            return;
        timeLeft_--;
        // At 0 the timer still shows 00:00; the next tick makes it -1 and hides it until SetTimer
        // runs again.
        hierarchy_.TimerObject.SetActive(timeLeft_ >= 0);
        if (IsCounting)
            countdown_.Follow(timeLeft_);
    }
}
