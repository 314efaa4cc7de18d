using System.Globalization;
using HttpNetwork;

namespace ObrelEngine.Infrastructure.FileSystem;

/// <summary>
/// Downloads a file. A host that fails is retried several times, then the next one is tried; a host that sends nothing for a while times
/// out.
/// </summary>
public sealed class LoadFileRemoteTask : LoadFileTask, ILoadTask
{
    public const int RESTART_COUNT = 5;

    private const float StallSeconds = 5;
    private const int StallFrames = 10;

    /// <summary>The file's URL on each usable host.</summary>
    private string[] addresses_;

    /// <summary>The stall timeout. It restarts when a request is sent, and with each byte.</summary>
    private readonly DurationFramesCounter stall_ = new(StallSeconds, StallFrames);

    private int currentUrlIndex_;
    private int startCounter_;
    private long lastBytesTransfered_;

    public LoadFileRemoteTask(FileHolder file, FilesManagerModel model) : base(file, model)
    {
        var args = file.args;
        var hosts = args.hostings is { Length: > 0 } ? args.hostings : args.defaultHostings;
        string[] candidates = args.remoteUrl.Contains("://", StringComparison.Ordinal)
            ? [args.remoteUrl]
            : Array.ConvertAll(hosts ?? [], host => host + args.remoteUrl);
        addresses_ = Array.FindAll(candidates, HttpRequestUtils.IsWebAddress);
    }

    /// <summary>The attempt under way.</summary>
    public HttpDownloadTask? Www { get; private set; }

    /// <summary>The URL on the current host, or the bare path when there is no usable host.</summary>
    public string Url => HasAddress ? addresses_[currentUrlIndex_] : File.args.remoteUrl;

    public bool HasAddress => addresses_.Length > 0;

    private int RestartCounter => File.args.restartCounter ?? RESTART_COUNT;

    protected override void OnStart()
    {
        if (!HasAddress)
        {
            Fail("file is neither here nor on a server", Url);
            return;
        }

        // Not before: another file may have found it while this one waited for its turn.
        var preferred = Model.preferredHost + File.args.fileUrl;
        addresses_ = [.. addresses_.OrderByDescending(address => address == preferred)];
        CreateWww(0);
        SubscribeToEngineUpdate();
    }

    protected override void EngineUpdate()
    {
        var www = Www!;
        www.Update();
        if (www.Completed)
            HandleCompleted(www);
        else if (www.IsDelayed || HasMoved(www))
            stall_.Reset();
        else
            WatchStall();
    }

    protected override void OnUnload() => Www?.Dispose();

    private void HandleCompleted(HttpDownloadTask www)
    {
        if (!www.HasError)
        {
            var isPage = IsPage(www.ReceivedData);
            if (isPage && TrySwitchUrl())
            {
                Log.Info("there is a page in place of the file, next url:{0}", Url);
                return;
            }

            if (!isPage && currentUrlIndex_ > 0 && File.args.useDefaultHosting)
                Model.preferredHost = Url[..^File.args.fileUrl.Length];
            Finish(www.ReceivedData!, Url);
            www.Dispose();
            return;
        }

        var error = www.ErrorMessage!;
        if (TryRestartOrSwitchUrl())
            Log.Info("error downloading file - {0}, retry {1} url:{2}", error, startCounter_, Url);
        else
            Fail(error, Url);
    }

    private bool HasMoved(HttpDownloadTask www)
    {
        if (FilesDeveloperSettings.debugLoadProgess || www.BytesTransferred == lastBytesTransfered_)
            return false;
        lastBytesTransfered_ = www.BytesTransferred;
        return true;
    }

    private void WatchStall()
    {
        stall_.Update();
        if (!stall_.Complete)
            return;
        if (TryRestartOrSwitchUrl())
        {
            Log.Info("error downloading file - no progress, retry {0} url:{1}", startCounter_, Url);
            return;
        }

        Www!.Dispose();
        Fail("no progress", Url, key: ExcMap.HTTP_CONNECTION_TIME_MAXED_OUT);
    }

    private void CreateWww(float delay)
    {
        File.UpdateUrls(Url);
        lastBytesTransfered_ = 0;
        stall_.Reset();
        Www?.Dispose();
        Www = new WebRequestHttpDownloadTask(Salted(Url)) { attempt = startCounter_ };
        if (File.args.form is { } form)
            Www.StartPost(form, delay);
        else
            Www.StartGet(delay, File.Type);
    }

    /// <summary>Makes the URL unique to bypass HTTP caches, if the request says so.</summary>
    private string Salted(string url) =>
        File.args.forceRefresh
            ? $"{url}{(url.Contains('?') ? '&' : '?')}t={Time.UtcNow.Ticks.ToString(CultureInfo.InvariantCulture)}"
            : url;

    /// <summary>A host that was given up may answer everything with a web page, and with the status of success.</summary>
    private static bool IsPage(ReadOnlySpan<byte> file) => file.TrimStart("\uFEFF \t\r\n"u8) is [(byte)'<', ..];

    private bool TryRestartOrSwitchUrl() => TryRestart() || TrySwitchUrl();

    /// <summary>The next host gets no first attempt of its own: asking it counts as its first restart.</summary>
    private bool TrySwitchUrl()
    {
        if (currentUrlIndex_ + 1 >= addresses_.Length || RestartCounter == 0)
            return false;
        currentUrlIndex_++;
        startCounter_ = 0;
        return TryRestart();
    }

    private bool TryRestart()
    {
        if (startCounter_ >= RestartCounter)
            return false;
        if (!File.args.errorless)
            File.context.events.Invoke<LoadingRestarted>();
        startCounter_++;
        CreateWww(HttpRequestUtils.GetRetryDelay(
            startCounter_, Application.IsPlaying ? HttpRequestUtils.RETRY_DELAY_TIMINGS_FAST : HttpRequestUtils.RETRY_DELAY_TIMINGS_LONG));
        return true;
    }
}
