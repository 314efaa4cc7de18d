using ObrelEngine.Utils;
using SystemUI;

/// <summary>
/// Sends the log when a tester asks for it: with three fingers, with the keys K, T and P, or from the developer menu. A component of the
/// first scene that lives for the whole run.
/// </summary>
public sealed class LogReporterController : Component
{
    /// <summary>Sends a report in the next frame.</summary>
    [Stored] internal bool sendReport;

    private static LogReporterController? instance_;

    private readonly List<IDebugInputSource> inputSources_ = [];
    private bool sendReportPending_;
    private LogReportSendTask? sendTask_;

    [DebugMethod]
    public static void Report()
    {
        if (instance_.Exists())
            instance_.Request();
    }

    protected override void Awake()
    {
        if (instance_.Exists())
        {
            EngineObject.Destroy(SceneObject);
            return;
        }

        instance_ = this;
        Scenes.Keep(SceneObject);
        inputSources_.Add(new DebugMultitouchInput(DebugInputType.LogReport));
        inputSources_.Add(new DebugKeyboardInput(DebugInputType.LogReport));
        foreach (var source in inputSources_)
            source.InputDetected += Request;
    }

    protected override void Update()
    {
        foreach (var source in inputSources_)
            source.Update();

        if (sendReportPending_)
            TrySend();
        if (sendReport)
        {
            sendReport = false;
            Request();
        }

        sendTask_?.Update();
    }

    protected override void OnDestroy()
    {
        foreach (var source in inputSources_)
            source.InputDetected -= Request;
    }

    [ResetsStatics]
    private static void ResetStatics() => instance_ = null;

    private void Request() => sendReportPending_ = true;

    private void TrySend()
    {
        sendReportPending_ = false;
        if (sendTask_ is not null)
            return;

        MessageBroadcaster.ReportInfo("Sending log to server...");
        sendTask_ = new LogReportSendTask();
        sendTask_.Completed += HandleCompleted;
        sendTask_.Start();
    }

    private void HandleCompleted(ITask task)
    {
        var sent = (LogReportSendTask)task;
        sendTask_ = null;
        MessageBroadcaster.ReportInfo(sent.success ? "Log sent successfully!" : "Unable to send log!\n" + sent.error);
    }
}
