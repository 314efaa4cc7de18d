/*
 * Shows the progress text of the current quest and makes room beside it for a countdown. The quest
 * events and the first call in OnInit all end in OnQuestChanged, which reads the quest anew and
 * disables the panel when there is none. OnUpdate polls the two clock widgets and slides the
 * sheet's width.
 */
using Uimodule;

namespace QuarnGameUI;

/// <summary>The HUD panel that shows the current quest.</summary>
public sealed class QuestPanelController : HudWidget<QuestPanelHerarchy>
{
    private const float ResizeSeconds = 0.12f;

    private QuestManager questController_ = null!;
    private DefenceStageTimeLeftWidgetController? attackClock_;
    private DefencePhaseWidgetsController? defenceClock_;
    private bool isNew_;

    public override string ElementId => QuarnGameUiUiElement.QuestPanel;

    protected override void OnInit()
    {
        questController_ = context.GetSharedObject<QuestManager>();
        var elements = context.GetSharedObject<UIManager>();
        // A clock that is not found stays null and counts as not shown.
        elements.TryGetElement(out attackClock_);
        elements.TryGetElement(out defenceClock_);

        Subscribe(context.events.Subscribe<QuestProgressChangedGlobalEvent>(OnQuestChanged));
        Subscribe(context.events.Subscribe<QuestActivatedGlobalEvent>(OnQuestChanged));
        Subscribe(context.events.Subscribe<QuestDeactivatedGlobalEvent>(OnQuestChanged));
        hierarchy_.Label.Text = Localisation.Get("quest_panel_label");
        OnQuestChanged();
    }

    protected override void OnEnable() => isNew_ = true;

    protected override void OnUpdate()
    {
        var hasClock = attackClock_ is { IsActive: true } || defenceClock_ is { IsCounting: true };
        var room = hierarchy_.clockRoom;
        // The first update after an enable takes the whole way in one step, so the panel does not
        // appear mid-slide.
        var step = isNew_ ? room : room * Time.UnscaledDeltaTime / ResizeSeconds;
        var size = hierarchy_.Sheet.SizeDelta;
        // X runs from -clockRoom with a clock to 0 without. With a room of 60, a frame of 0.02 s
        // moves it by 10.
        hierarchy_.Sheet.SizeDelta = size with { X = Math.Clamp(size.X + (hasClock ? -step : step), -room, 0) };
        isNew_ = false;
    }

    private void OnQuestChanged()
    {
        var quest = questController_.CurrentQuest;
        hierarchy_.Enabled = quest is not null;
        if (quest is not null)
            hierarchy_.Description.Text = quest.GetProgressDescription();
    }
}
