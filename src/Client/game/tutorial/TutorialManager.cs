using ObjectsInteractionsModule;
using ObrelEngine;

/// <summary>Explains the quests of the tutorial level with arrows and messages.</summary>
public sealed class TutorialManager : SharedObjectWithDisposeFlagCheck
{
    private const int CollectQuest = 9;
    private const int BuildQuest = 10;
    private const int DefendQuest = 11;

    private ObjectPointerManager objectPointerManager_ = null!;

    /// <summary>Looked up lazily: this service starts before the save is read, and would create the manager too early.</summary>
    private QuarnInteractiveObjectsManager Objects => GetSharedObject<QuarnInteractiveObjectsManager>();

    /// <summary>Returns the action that shows the quest's tutorial step, or null for a quest without one.</summary>
    public Action? GetTutorialStepAction(int questId) => questId switch
    {
        CollectQuest => ShowFirstStep,
        BuildQuest => ShowSecondStep,
        DefendQuest => ShowThirdStep,
        _ => null,
    };

    protected override void Initialize()
    {
        objectPointerManager_ = GetSharedObject<ObjectPointerManager>();
        Subscribe(context.events.Subscribe<QuestActivatedGlobalEvent>(OnQuestActivated));
    }

    private void OnQuestActivated()
    {
        var questId = QuestActivatedGlobalEvent.QuestId;
        if (GetSharedObject<QuarnLevelsProvider>().CurrentLevel is { IsTutorialLevelBool: true })
            GetTutorialStepAction(questId).SafeInvoke();
    }

    private void ShowFirstStep()
    {
        foreach (var resource in Objects.AllResources)
            objectPointerManager_.AddPointerToObject(resource.Transform);
        Say("tutorial_first_step");
    }

    private void ShowSecondStep()
    {
        if (Objects.InteractionComponents is [var plot, ..] && plot.Exists() && plot.Transform.ChildCount > 0)
            objectPointerManager_.AddPointerToObject(plot.Transform.GetChild(0));
        Say("tutorial_second_step");
    }

    private void ShowThirdStep() => Say("tutorial_third_step");

    private void Say(string key)
    {
        TutorialStepActivatedGlobalEvent.Args = new() { NeedMessage = true, TutorialMessage = Localisation.Get(key, false) };
        context.events.Invoke<TutorialStepActivatedGlobalEvent>();
    }
}
