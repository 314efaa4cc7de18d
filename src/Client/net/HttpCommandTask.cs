using ObrelEngine.Infrastructure;

namespace HttpNetwork;

/// <summary>
/// An HTTP POST with retries. Completes with the response, or with an error text when all attempts have failed. <see cref="responseCode"/>
/// and <see cref="responseText"/> stay readable after the task is disposed; anything else of the response has to be copied when the task
/// completes.
/// </summary>
public class HttpCommandTask : ProgressableTask, IDisposable
{
    public const int DEFAULT_RETRY_COUNT = 5;

    /// <summary>The number of retries from which a connection counts as unstable.</summary>
    public const int UNSTABLE_REPORT_COUNT = 3;

    /// <summary>In bytes per second. A connection that is slower on average counts as stalled.</summary>
    public const float MIN_DOWNLOAD_SPEED = 10240;

    private const float UsualConnectionSeconds = 5;

    public byte[]? response;

    /// <summary>The response body, or the error text.</summary>
    public string? responseText;

    /// <summary>The command's name in log lines.</summary>
    public string? commandName;

    /// <summary>The HTTP status of the last response; 0 without one.</summary>
    public long responseCode;

    // Told by the callers. Errors of commands only go to the log in any case.
    public bool silent;
    public bool noUnstableReporting;
    public bool ignoreUnableToConnectError;

    public readonly Dictionary<string, string> postHeaders = [];

    /// <summary>Retry without limit, except after responses that a retry would not change.</summary>
    public bool alwaysRetry;

    /// <summary>The timeout of an attempt, in seconds without progress; 5 when it is 0.</summary>
    public int maxConnectionDurationOverride;

    /// <summary>Attempts after the first one.</summary>
    public int retryCount = DEFAULT_RETRY_COUNT;

    /// <summary>Seconds before the first retry, the second one and so on.</summary>
    public int[] retryDelayTimings = HttpRequestUtils.RETRY_DELAY_TIMINGS;

    /// <summary>Treat any response as a success, whatever its status.</summary>
    public bool ignoreResponceErrors;

    private readonly DurationFramesCounter retryCounter_ = new(0, 0);
    private EventSubscription? frames_;
    private WebRequestHttpDownloadTask? www_;
    private byte[]? postData_;
    private int layer_;
    private int startCounter_;
    private float started_;
    private long lastBytesTransfered_;

    public HttpCommandTask()
    {
    }

    /// <inheritdoc cref="SetData(string, byte[], int)"/>
    public HttpCommandTask(string url, byte[]? postData, int layer) => SetData(url, postData, layer);

    /// <summary>The frames that must pass, besides the seconds, before an attempt times out.</summary>
    public static int MaxConnectionFrameCount => 10;

    public string Url { get; private set; } = "";

    public float MaxConnectionDuration => maxConnectionDurationOverride > 0 ? maxConnectionDurationOverride : UsualConnectionSeconds;

    public string CommandInfo => string.IsNullOrEmpty(commandName) || commandName == Url ? Url : $"{Url} {commandName}";

    /// <summary>Prepares the task for another request, and aborts the one in progress.</summary>
    /// <param name="layer">0 to live as long as the game; else as long as the task's own context.</param>
    public void SetData(string url, byte[]? postData, int layer)
    {
        Reset();
        Url = url;
        postData_ = postData;
        layer_ = layer;
    }

    public override void Start()
    {
        if (!HttpRequestUtils.IsWebAddress(Url))
        {
            StopOnError("this is no address of a server");
            return;
        }

        frames_ = (layer_ == 0 ? Context.root : context).events.Subscribe<EngineUpdateEvent>(Update);
        CreateWww(0);
    }

    public virtual void Dispose()
    {
        frames_?.Dispose();
        frames_ = null;
        www_?.Dispose();
        www_ = null;
    }

    public IReadOnlyDictionary<string, string>? GetResponseHeaders() => www_?.GetResponseHeaders();

    public string GetProgressReport() =>
        www_ is null
            ? "progress: idle"
            : $"uploaded:{www_.BytesUploaded / 1024f:f1}kb downloaded:{www_.BytesDownloaded / 1024f:f1}kb speed:{GetSpeed() / 1024:f1}kb/s";

    /// <summary>Bytes per second in both directions, averaged over this attempt.</summary>
    public float GetSpeed()
    {
        var passed = EngineEventInfo.realtimeSinceStartup - started_;
        return www_ is null || passed <= 0 ? 0 : www_.BytesTransferred / passed;
    }

    public override string ToString() => $"{nameof(HttpCommandTask)} {commandName}";

    protected override void Reset()
    {
        base.Reset();
        if (frames_ is not null)
            Exc.Report(ExcMap.RUNTIME_WARNING, "RemoteHttpCommandTask: Command was interrupted", CommandInfo);
        Dispose();
        retryDelayTimings = HttpRequestUtils.RETRY_DELAY_TIMINGS;
        retryCount = DEFAULT_RETRY_COUNT;
        alwaysRetry = noUnstableReporting = ignoreUnableToConnectError = silent = false;
        postData_ = response = null;
        responseText = commandName = null;
        startCounter_ = 0;
        responseCode = 0;
        postHeaders.Clear();
    }

    protected virtual void StartPost(HttpDownloadTask attempt, float delay) => attempt.StartPost(postData_, delay);

    private void CreateWww(float delay)
    {
        www_?.Dispose();
        www_ = new WebRequestHttpDownloadTask(Url) { attempt = startCounter_, postHeaders = postHeaders };
        lastBytesTransfered_ = 0;
        BeginConnection();
        StartPost(www_, delay);
    }

    /// <summary>Watches the attempt from now on.</summary>
    private void BeginConnection()
    {
        started_ = EngineEventInfo.realtimeSinceStartup;
        retryCounter_.Set(MaxConnectionDuration, MaxConnectionFrameCount);
    }

    private void Update()
    {
        var www = www_!;
        www.Update();
        if (www.Completed)
        {
            OnComplete(www);
            return;
        }

        if (www.IsDelayed)
        {
            BeginConnection();
            return;
        }

        retryCounter_.Update();
        if (www.BytesTransferred != lastBytesTransfered_ && GetSpeed() > MIN_DOWNLOAD_SPEED)
        {
            lastBytesTransfered_ = www.BytesTransferred;
            retryCounter_.Reset();
        }
        else if (retryCounter_.Complete)
        {
            RestartOrStop(HttpStatus.SUCCESS, $"no response from server for {MaxConnectionDuration} {GetProgressReport()}", withDelay: false);
            return;
        }

        ReportProgress(www.Progress);
    }

    private void OnComplete(WebRequestHttpDownloadTask www)
    {
        response = www.ReceivedData;
        responseText = www.ResponceText;
        responseCode = www.ResponseCode;
        if (!ignoreResponceErrors && (www.HasError || !HttpStatus.IsSuccess(responseCode)))
            RestartOrStop(responseCode, www.ErrorMessage!, withDelay: true);
        else
            End();
    }

    private void RestartOrStop(long code, string text, bool withDelay)
    {
        if (HttpStatus.NoRetryRequired(code))
        {
            StopOnError(text);
            return;
        }

        if (startCounter_ >= retryCount && !alwaysRetry)
        {
            Log.Info("error, interrupted. {0} {1}", text, CommandInfo);
            StopOnError(text);
            return;
        }

        startCounter_++;
        var delay = withDelay ? HttpRequestUtils.GetRetryDelay(startCounter_, retryDelayTimings) : 0;
        Log.Info("error, retry count {2}. delay {3}, {0} {1}", text, CommandInfo, startCounter_, delay);
        CreateWww(delay);
    }

    private void StopOnError(string text)
    {
        responseText = $"{CommandInfo} {www_?.ResponseCode ?? 0}:{www_?.ErrorMessage} {text}";
        Log.Info("HttpTask silent error:{0}", responseText);
        End();
    }

    private void End()
    {
        frames_?.Dispose();
        frames_ = null;
        Complete();
        ReportProgress(1);
    }
}
