/*
 * Shows tutorial messages in a box inside the HUD panel. An activated step that needs a message
 * switches the box on, replaces its text and replays its entrance; a loaded level switches the box
 * off.
 */
using ObjectsInteractionsModule;
using UIModule;

namespace QuarnGameUI;

/// <summary>The HUD panel that shows the tutorial's latest message, until the next level.</summary>
public sealed class MessagesWidgetController : HudWidget<MessagesWidgetHierarchy>
{
    private PlateTween? newMessage_;

    public override string ElementId => QuarnGameUiUiElement.MessagePanel;

    public void ShowMessage(string text)
    {
        hierarchy_.Content.SceneObject.SetActive(true);
        hierarchy_.MessageText.Text = text;
        newMessage_?.PlayForward(null);
    }

    protected override void OnSetContext()
    {
        newMessage_ = PlateTween.Of(hierarchy_.Content);
        var levels = context.GetSharedObject<QuarnLevelsProvider>();
        Subscribe(context.events.Subscribe<TutorialStepActivatedGlobalEvent>(OnTutorialStepActivated));
        Subscribe(() => levels.OnLevelLoaded += OnLevelLoaded, () => levels.OnLevelLoaded -= OnLevelLoaded);
    }

    /// <summary>
    /// Replays the box's entrance when the panel is enabled, if the tween exists.
    /// </summary>
    protected override void OnEnable() => newMessage_?.PlayForward(null);

    private void OnTutorialStepActivated()
    {
        // The step is read from the event's static Args. A step without NeedMessage leaves the
        // present text standing.
        if (TutorialStepActivatedGlobalEvent.Args is { NeedMessage: true } step)
            ShowMessage(step.TutorialMessage);
    }

    private void OnLevelLoaded() => hierarchy_.Content.SceneObject.SetActive(false);
}
