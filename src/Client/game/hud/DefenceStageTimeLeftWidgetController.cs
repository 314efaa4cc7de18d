using QuarnGameBuildingModule;

namespace QuarnGameUI;

/// <summary>The HUD countdown to the start of the attack.</summary>
public sealed class DefenceStageTimeLeftWidgetController : HudWidget<DefenceStageTimeLeftWidgetHierarchy>
{
    private QuarnBuildingPhaseTimeTracker buildingPhaseTimeTracker_ = null!;
    private Countdown countdown_ = null!;

    public override string ElementId => QuarnGameUiUiElement.DefenceStageTimeLeftPanel;

    protected override void OnSetContext()
    {
        buildingPhaseTimeTracker_ = context.GetSharedObject<QuarnBuildingPhaseTimeTracker>();
        countdown_ = AddDisposable(new Countdown(hierarchy_.TimerLabel));
    }

    protected override void OnEnable() => hierarchy_.MessageLabel.Text = Localisation.Get("quarn_attack_time_left");

    // Not at the tick: the first second of a phase would show the end of the last one.
    protected override void OnUpdate() => countdown_.Follow(buildingPhaseTimeTracker_.TimeLeft);
}
