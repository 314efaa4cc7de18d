using HttpNetwork;
using ObrelEngine.Infrastructure;

/// <summary>Sends the log of this run to the game's server, uncut. Its owner updates it until it completes.</summary>
public sealed class LogReportSendTask : AsynchronousTask
{
    public bool success;
    public string error = "";

    private const float StallSeconds = 30;
    private const int StallFrames = 10;

    private readonly DurationFramesCounter stall_ = new(StallSeconds, StallFrames);
    private long lastBytesTransferred_;
    private WebRequest? www_;

    public override void Start()
    {
        if (ReporterUtils.GetAddress() is not { } address)
        {
            error = "This build knows no server that takes logs.";
            Complete();
            return;
        }

        var form = ReporterUtils.GetForm();
        ReporterUtils.AddField(form, "error", "No exception");
        ReporterUtils.AddField(form, "exception_id", "1");
        ReporterUtils.AddField(form, "log", "See the log file");
        ReporterUtils.AddField(form, "udid", Device.UniqueId);
        Log.Info("Sending logs to server...");
        if (Log.FileTarget is { } file)
            ReporterUtils.AttachLog(form, file.FilePath, file.GetBytes());
        www_ = WebRequest.Post(address, form);
        WebRequestHttpDownloadTask.SetAndSendWebRequest(www_);
    }

    public void Update()
    {
        if (www_ is not { } request || (!request.IsDone && !HasStalled(request)))
            return;

        error = request.IsDone ? request.Error : "The server does not answer.";
        success = error.Length == 0;
        request.Dispose();
        www_ = null;
        Complete();
    }

    private bool HasStalled(WebRequest request)
    {
        var bytes = request.BytesSent + request.BytesReceived;
        if (bytes != lastBytesTransferred_)
        {
            lastBytesTransferred_ = bytes;
            stall_.Reset();
        }

        stall_.Update();
        return stall_.Complete;
    }
}
