/*
 * Accepts messages through static methods that any code can call, holds them in a queue, and hands
 * them to the MessageAdded subscribers on the next engine update. The static methods reach the
 * current instance through Find, so nothing is queued until one exists; a message sent before that
 * is reported through Exc and dropped. Failures to find an instance and failures to deliver both
 * go through ReportFailure, which raises a flag that makes Find return null meanwhile, so a report
 * that broadcasts in turn does not loop. A separate table keeps the latest information text of
 * each source for RenderInformation.
 */
using System.Numerics;
using System.Text;
using ObrelEngine.Infrastructure;

namespace SystemUI;

/// <summary>Queues messages for the player from anywhere, and dispatches them in the next frame.</summary>
public sealed class MessageBroadcaster : SharedObjectWithDisposeFlagCheck
{
    private const string NoBroadcaster = "Unable to broadcast message";
    private const string NotDelivered = "Unable to report message";

    private static MessageBroadcaster? instance_;

    // The report about a message that cannot be shown may ask to be shown itself.
    private static bool isReportingFailure_;

    private readonly Queue<MessageEventArguments> queue_ = [];
    /// <summary>
    /// Keyed by source, so a new text replaces the old one while the source keeps its place in the
    /// rendered order.
    /// </summary>
    private readonly OrderedDictionary<object, string> information_ = [];

    public MessageBroadcaster() => instance_ = this;

    public event Action<MessageEventArguments>? MessageAdded;

    /// <param name="fontSize">0 for the default size.</param>
    public static void ReportInfo(string source, int fontSize = 0, Color? color = null) =>
        Find(source)?.ReportMessage(source, MessageType.Info, fontSize: fontSize, color: color);

    public static void ReportEvent(string message, Color? color = null) =>
        Find(message)?.ReportMessage(message, MessageType.Event, color: color);

    public static void ReportTechnicalStatys(string message) => Find(message)?.ReportMessage(message, MessageType.TechnicalStatus);

    public static void ReportError(
        string message, string description, bool isCritical, int buttonDelay, int exceptionId, string userId, int viewMode) =>
        Find(message, "Unable to broadcast error")?.ReportMessage(
            message, MessageType.Error, isCritical: isCritical, buttonDelay: buttonDelay, description: description,
            exceptionId: exceptionId, userId: userId, viewMode: viewMode);

    /// <summary>Shows an info message without logging it.</summary>
    public static void DebugUiMessage(string message) => Find(message)?.ReportMessage(message, MessageType.Info, log: false);

    public static void ReportMessage(MessageEventArguments args)
    {
        // Find reports a missing instance itself, so a null here only means that the message is
        // dropped.
        if (Find(args.Message) is not { } broadcaster)
            return;
        if (args.log)
            Log.Info("Report Info {0}", args.Message);
        broadcaster.queue_.Enqueue(args);
    }

    /// <summary>
    /// Unlike the message methods this bypasses Find: without an instance the text is dropped with
    /// no report.
    /// </summary>
    public static void UpdateInformation(object source, string information) => instance_?.information_[source] = information;

    /// <summary>Returns each source on one line, followed by its latest information on the next.</summary>
    public static string RenderInformation()
    {
        var text = new StringBuilder();
        foreach (var (source, information) in instance_?.information_ ?? [])
            text.AppendLine(source.ToString()).AppendLine(information);
        return text.ToString();
    }

    /// <summary>Queues a message. An empty text is ignored.</summary>
    public void ReportMessage(
        string? message, MessageType type, Vector2? position = null, bool isCritical = false, int fontSize = 0, Color? color = null,
        int buttonDelay = -1, string? description = null, int exceptionId = 0, bool log = true, string userId = "", int viewMode = 0)
    {
        if (string.IsNullOrEmpty(message))
            return;
        ReportMessage(new MessageEventArguments(message)
        {
            type = type,
            position = position,
            isCritical = isCritical,
            fontSize = fontSize,
            color = color,
            buttonDelay = buttonDelay,
            description = description,
            exceptionId = exceptionId,
            log = log,
            userId = userId,
            viewMode = viewMode,
        });
    }

    protected override void Initialize() => Subscribe(context.events.Subscribe<EngineUpdateEvent>(Dispatch));

    protected override void OnDispose()
    {
        // A newer instance may have taken over the static reference in its constructor; disposing
        // the older one must not clear it.
        if (instance_ == this)
            instance_ = null;
    }

    [ResetsStatics]
    private static void ResetStatics() => (instance_, isReportingFailure_) = (null, false);

    private static MessageBroadcaster? Find(string message, string failure = NoBroadcaster)
    {
        // Refuses even when an instance exists, because the request may come from the report in
        // progress.
        if (isReportingFailure_)
            return null;
        if (instance_ is null)
            ReportFailure(ExcMap.RUNTIME_WARNING, failure, message);
        return instance_;
    }

    private static void ReportFailure(string key, string title, string data, Exception? cause = null)
    {
        isReportingFailure_ = true;
        Exc.Report(key, title, instance_, data, cause);
        isReportingFailure_ = false;
    }

    /// <summary>
    /// Takes only as many messages as were queued on entry: with three queued and a fourth added by
    /// a subscriber, the loop runs three times and leaves the fourth.
    /// </summary>
    private void Dispatch()
    {
        // What subscribers add meanwhile waits for the next frame.
        for (var left = queue_.Count; left > 0; left--)
        {
            var message = queue_.Dequeue();
            if (MessageAdded is null)
            {
                // Only the message just taken is lost; the rest stay queued and are tried next
                // frame, with one report per frame until something subscribes.
                ReportFailure(ExcMap.MINOR_RUNTIME_ERROR, NotDelivered, "No subscribers to added message! " + message.Message);
                return;
            }

            try
            {
                MessageAdded(message);
            }
            catch (Exception failure)
            {
                ReportFailure(ExcMap.MINOR_RUNTIME_ERROR, NotDelivered, message.Message, failure);
                // Drops everything still waiting, including what subscribers added during this
                // frame, whereas the branch without subscribers keeps it.
                queue_.Clear();
                return;
            }
        }
    }
}
