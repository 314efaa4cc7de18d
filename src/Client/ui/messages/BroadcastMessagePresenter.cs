/*
 * Takes messages from two sides and hands them to the animator. Those of MessageBroadcaster go
 * straight to ShowMessage, while ShowInfo and ShowWarning put theirs in queue_, from which the
 * engine's update event takes one at a time with a pause between. Infos and events write to one
 * shared label; a warning gets a view of its own from poolViews_, which ReturnToPool puts back
 * when its sequence ends. Initialize must have run before anything is shown, as it creates the
 * hierarchy, the animator and the first views.
 */
using System.Numerics;
using ObrelEngine.Infrastructure;

namespace SystemUI;

/// <summary>Draws infos, events and warnings on the system canvas. Errors and technical states are not drawn.</summary>
public sealed class BroadcastMessagePresenter : SharedObjectWithDisposeFlagCheck
{
    private const int MAX_MESSAGES_ON_SCREEN = 15;
    private const int START_MESSAGE_VIEW_COUNT_IN_POOL = 4;
    private const float MESSAGE_VIEW_ANIMATION_DURATION = 3;
    private const float MESSAGE_SHOW_MIN_INTERVAL = 0.4f;
    private const float MIN_INTERVAL_BETWEEN_IDENTICAL_MESSAGES = 0.7f;

    private static readonly Color warningColor_ = new(1, 0, 0);
    private static readonly Color warningOutline_ = new(0, 0, 0, 0.5f);

    /// <summary>
    /// Views at rest. A view is here or in visibleViews_, so OnDispose reaches them all through the
    /// two lists.
    /// </summary>
    private readonly List<BroadcastMessageView> poolViews_ = [];

    /// <summary>The warnings on screen, oldest first.</summary>
    private readonly List<BroadcastMessageView> visibleViews_ = [];
    private readonly Dictionary<string, float> showTimes_ = [];
    private readonly Queue<MessageEventArguments> queue_ = [];
    private UIBroadcastHierarchy hierarchy_ = null!;
    private BroadcastMessageAnimator animator_ = null!;
    private float showTimeLastUpdateTime_ = float.MaxValue;
    /// <summary>
    /// MinValue lets the first queued message through at once.
    /// </summary>
    private float lastMessageShowTime_ = float.MinValue;
    private float defaultFontSize_;

    public void ShowMessage(MessageEventArguments args)
    {
        var color = args.color ??= args.type == MessageType.Warning ? warningColor_ : Color.White;
        var text = hierarchy_.EventText;
        switch (args.type)
        {
            case MessageType.Info:
                (text.Text, text.Color) = (args.Message, color);
                // The template's size is set again, or an info with a size of its own would pass
                // it on to the next.
                text.FontSize = args.fontSize > 0 ? args.fontSize : defaultFontSize_;
                animator_.AnimateInfoMessage(args.position, args.move, args.duration);
                break;
            case MessageType.Event:
                (text.Text, text.Color) = (args.Message, color);
                animator_.AnimateEventMessage();
                break;
            case MessageType.Warning:
                ShowPopupMessage(args.Message, color, MESSAGE_VIEW_ANIMATION_DURATION);
                break;
        }
    }

    /// <summary>Queues an info message. It is dropped if the same text was requested a moment ago.</summary>
    public void ShowInfo(string message) => Enqueue(message, MessageType.Info);

    /// <inheritdoc cref="ShowInfo"/>
    public void ShowWarning(string message) => Enqueue(message, MessageType.Warning);

    protected override void Initialize()
    {
        var canvas = GetSharedObject<UISystemCanvas>();
        var template = canvas.Config.BroadcastMessage.OrNone()
            ?? throw new InvalidOperationException($"The {nameof(UISystemConfig)} has no broadcast panel.");
        hierarchy_ = canvas.Add(template);
        animator_ = AddDisposable(new BroadcastMessageAnimator(hierarchy_));
        // Read before any message is shown, because an info can change the label's size.
        defaultFontSize_ = hierarchy_.EventText.FontSize;
        hierarchy_.MessageTemplate.SceneObject.SetActive(false);
        hierarchy_.EventRect.SceneObject.SetActive(false);

        var broadcaster = GetSharedObject<MessageBroadcaster>();
        Subscribe(() => broadcaster.MessageAdded += ShowMessage, () => broadcaster.MessageAdded -= ShowMessage);
        Subscribe(context.events.Subscribe<EngineUpdateEvent>(ShowQueued));

        // So that the first real warning pays neither for its view nor for the first sequence.
        while (poolViews_.Count < START_MESSAGE_VIEW_COUNT_IN_POOL)
            poolViews_.Add(CreateView());
        ShowPopupMessage("", warningColor_, 0.1f);
    }

    protected override void OnDispose()
    {
        foreach (var view in poolViews_.Concat(visibleViews_))
            view.Dispose();
        if (!hierarchy_.Exists())
            return;
        hierarchy_.SceneObject.SetActive(false);
        EngineObject.Destroy(hierarchy_.SceneObject);
    }

    private void Enqueue(string message, MessageType type)
    {
        if (AllowShowMessageNow(message))
            queue_.Enqueue(new MessageEventArguments(message) { type = type });
    }

    /// <summary>
    /// Refuses a text accepted less than 0.7 seconds ago, whatever its type; a refusal does not
    /// renew the time. With A accepted at 10.0 and B at 10.6, A is refused at 10.5 and accepted at
    /// 10.8.
    /// </summary>
    private bool AllowShowMessageNow(string text)
    {
        var now = EngineEventInfo.unscaledTime;
        // Once no text was accepted for 0.7 seconds, no entry can block any more, so all can be
        // dropped.
        if (showTimeLastUpdateTime_ + MIN_INTERVAL_BETWEEN_IDENTICAL_MESSAGES < now)
            showTimes_.Clear();
        else if (showTimes_.TryGetValue(text, out var last) && now < last + MIN_INTERVAL_BETWEEN_IDENTICAL_MESSAGES)
            return false;
        showTimes_[text] = showTimeLastUpdateTime_ = now;
        return true;
    }

    private void ShowQueued()
    {
        var now = EngineEventInfo.unscaledTime;
        if (queue_.Count == 0 || now < lastMessageShowTime_ + MESSAGE_SHOW_MIN_INTERVAL)
            return;
        // Adds two frames to the pause: after a message at 10 with frames of 0.02 seconds, the
        // next waits until 10.44.
        lastMessageShowTime_ = now + 2 * EngineEventInfo.unscaledDeltaTime;
        ShowMessage(queue_.Dequeue());
    }

    /// <summary>
    /// Sets text and colors on every use, because the last animation faded the label to 0.
    /// </summary>
    private void ShowPopupMessage(string text, Color color, float seconds)
    {
        var view = GetFromPoolOrCreate();
        (view.messageText.Text, view.messageText.Color) = (text, color);
        view.outline.OrNone()?.Color = warningOutline_;
        animator_.AnimateMessageView(view, seconds, ReturnToPool);
    }

    private BroadcastMessageView GetFromPoolOrCreate()
    {
        // Index 0 is the warning shown first, which gives way to the sixteenth.
        if (visibleViews_.Count >= MAX_MESSAGES_ON_SCREEN)
            visibleViews_[0].CompleteAnimation();

        var view = poolViews_.Count > 0 ? poolViews_[0] : CreateView();
        // Does nothing for a view just created, which is not in the pool.
        poolViews_.Remove(view);
        // The animation has moved a reused view upwards.
        view.sceneObject.Transform.Position = hierarchy_.MessageTemplate.Transform.Position;
        view.sceneObject.Transform.LocalScale = Vector3.One;
        view.sceneObject.SetActive(true);
        view.Reset();
        visibleViews_.Add(view);
        return view;
    }

    private BroadcastMessageView CreateView() =>
        new(EngineObject.Instantiate(hierarchy_.MessageTemplate, hierarchy_.MessageTemplate.Transform.Parent));

    /// <summary>
    /// The animator calls this at the end of the sequence; the view is kept for a later warning.
    /// </summary>
    private void ReturnToPool(BroadcastMessageView view)
    {
        view.sceneObject.SetActive(false);
        poolViews_.Add(view);
        visibleViews_.Remove(view);
    }
}
