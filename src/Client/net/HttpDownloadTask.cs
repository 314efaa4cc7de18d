using ObrelEngine.Infrastructure.FileSystem;

namespace HttpNetwork;

/// <summary>
/// One attempt at an HTTP request, sent at once or after a delay. Its owner calls <see cref="Update"/> in every frame, and for another
/// attempt disposes it and creates a new one. The results are valid once <see cref="Completed"/> is true.
/// </summary>
public abstract class HttpDownloadTask : IDisposable
{
    /// <summary>A delayed start also waits for more frames than these.</summary>
    public const int FRAME_COUNT = 10;

    /// <summary>0 for the first attempt.</summary>
    public int attempt;

    /// <summary>Request headers of posts.</summary>
    public IReadOnlyDictionary<string, string>? postHeaders;

    private readonly DurationFramesCounter delayCounter_ = new(0, FRAME_COUNT);
    private bool getDelayed_;
    private bool postDelayed_;

    protected HttpDownloadTask(string url) => Url = url;

    public string Url { get; }

    public byte[]? PostData { get; private set; }

    public WebForm? WwwForm { get; private set; }

    /// <summary>The type of file that a GET fetches.</summary>
    public FileType FileType { get; private set; }

    /// <summary>The request waits for its delay and was not sent yet.</summary>
    public bool IsDelayed => getDelayed_ || postDelayed_;

    public abstract bool Completed { get; }

    public abstract bool HasError { get; }

    /// <summary>The HTTP status; 0 without a response.</summary>
    public abstract int ResponseCode { get; }

    public abstract string? ErrorMessage { get; }

    public abstract byte[]? ReceivedData { get; }

    public abstract long BytesDownloaded { get; }

    /// <summary>The upload progress of a raw post, in bytes. A form reports none.</summary>
    public abstract long BytesUploaded { get; }

    /// <summary>The bytes sent and received, forms included: shows whether the connection is alive.</summary>
    public abstract long BytesTransferred { get; }

    /// <summary>From 0 to 1.</summary>
    public abstract float Progress { get; }

    public abstract string ResponceText { get; }

    /// <summary>The body as a bundle; null if it is not one. Decoded once, like the two below, and owned by the caller.</summary>
    public abstract AssetBundle? AssetBundle { get; }

    public abstract Texture? Texture { get; }

    /// <exception cref="InvalidOperationException">The file was not fetched as audio.</exception>
    public abstract AudioClip? AudioClip { get; }

    public void StartGet(float delay, FileType fileType)
    {
        FileType = fileType;
        if (IsDroppedForDebugging())
            return;
        if (delay > 0)
            getDelayed_ = Delay(delay);
        else
            OnStartGet();
    }

    /// <summary>Posts the bytes as they are.</summary>
    public void StartPost(byte[]? postData, float delay)
    {
        PostData = postData;
        DelayOrPost(delay);
    }

    public void StartPost(WebForm wwwForm, float delay)
    {
        WwwForm = wwwForm;
        DelayOrPost(delay);
    }

    /// <summary>Call once a frame.</summary>
    public void Update()
    {
        if (!IsDelayed)
            return;
        delayCounter_.Update();
        if (!delayCounter_.Complete)
            return;
        var get = getDelayed_;
        getDelayed_ = postDelayed_ = false;
        if (get)
            OnStartGet();
        else
            OnStartPost();
    }

    public virtual void Dispose()
    {
        getDelayed_ = postDelayed_ = false;
        postHeaders = null;
    }

    protected abstract void OnStartGet();

    protected abstract void OnStartPost();

    private void DelayOrPost(float delay)
    {
        if (IsDroppedForDebugging())
            return;
        if (delay > 0)
            postDelayed_ = Delay(delay);
        else
            OnStartPost();
    }

    /// <summary>True when a developer switch drops this attempt, to simulate a server that never responds.</summary>
    private bool IsDroppedForDebugging() => FilesDeveloperSettings.debugRetryLoad && attempt == 0;

    private bool Delay(float seconds)
    {
        delayCounter_.Set(seconds, FRAME_COUNT);
        return true;
    }
}
