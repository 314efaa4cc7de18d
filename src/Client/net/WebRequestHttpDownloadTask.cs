/*
 * Runs one GET or POST through a WebRequest and exposes its state, byte counts and decoded body.
 * The start hooks build the request and pass it to Send, which keeps it in www_ and sends it. The
 * state properties read that field on each call, so before the start and after Dispose they give
 * defaults such as false, 0 or null. The asset properties decode the received body on demand and
 * cache the result until Dispose.
 */
using ObrelEngine.Infrastructure.FileSystem;

namespace HttpNetwork;

/// <summary>An HTTP request made through the engine's <see cref="WebRequest"/>.</summary>
public sealed class WebRequestHttpDownloadTask(string url) : HttpDownloadTask(url)
{
    /// <summary>How much of a response is quoted in error texts: it may be a page of any length.</summary>
    private const int ShownLength = 200;

    private const float UploadShare = 0.2f;

    private WebRequest? www_;
    private AssetBundle? cachedAssetBundle_;
    private Texture? cachedTexture2D_;
    private AudioClip? cachedAudioClip_;

    public override bool Completed => www_ is { IsDone: true };

    /// <summary>
    /// False before the request is sent as well, so it tells of success only together with
    /// Completed.
    /// </summary>
    public override bool HasError => !string.IsNullOrEmpty(www_?.Error);

    public override int ResponseCode => www_?.Status ?? 0;

    public override string? ErrorMessage =>
        www_ is null ? null : $"status:{ResponseCode} msg:{Shorten(ResponceText)} err:{www_.Error}";

    public override byte[]? ReceivedData => www_?.Body;

    public override string ResponceText => www_?.Text ?? "";

    public override long BytesDownloaded => www_?.BytesReceived ?? 0;

    public override long BytesUploaded => PostData is null ? 0 : www_?.BytesSent ?? 0;

    public override long BytesTransferred => www_ is null ? 0 : www_.BytesReceived + www_.BytesSent;

    /// <summary>
    /// With PostData, sending fills the first fifth and receiving the rest: a finished upload and a
    /// half-received response give 1 * 0.2 + 0.5 * 0.8 = 0.6. Without it the download alone spans
    /// the range.
    /// </summary>
    public override float Progress =>
        www_ is null ? 0
        : PostData is null ? www_.DownloadProgress
        : www_.UploadProgress * UploadShare + www_.DownloadProgress * (1 - UploadShare);

    public override AssetBundle? AssetBundle => Decoded(ref cachedAssetBundle_, bytes => AssetBundle.Open(bytes));

    public override Texture? Texture => Decoded(ref cachedTexture2D_, bytes => FileHolder.DecodeTexture(bytes, Url));

    /// <summary>
    /// The file type is tested before the data, so a task of another type throws even when nothing
    /// has arrived yet.
    /// </summary>
    public override AudioClip? AudioClip => FileType == FileType.Audio
        ? Decoded(ref cachedAudioClip_, bytes => AudioClip.Decode(bytes, Url))
        : throw new InvalidOperationException("Audio clip not supported");

    /// <summary>Sends in pieces. The server's certificate is checked as the platform does it.</summary>
    public static void SetAndSendWebRequest(WebRequest webRequest)
    {
        // Has to be set before Send, which starts the request with the settings it finds.
        webRequest.Chunked = true;
        webRequest.Send();
    }

    public IReadOnlyDictionary<string, string>? GetResponseHeaders() => www_?.Headers;

    public string GetResponseHeader(string name) => www_?.Headers.GetValueOrDefault(name) ?? "";

    public override void Dispose()
    {
        base.Dispose();
        www_?.Dispose();
        // Makes the properties fall back to their defaults instead of reading a disposed request.
        www_ = null;
        (cachedAssetBundle_, cachedTexture2D_, cachedAudioClip_) = (null, null, null);
    }

    protected override void OnStartGet() => Send(WebRequest.Get(Url));

    protected override void OnStartPost()
    {
        // A form takes precedence over PostData; with neither, an empty body is uploaded.
        var request = WwwForm is null ? WebRequest.Upload(Url, PostData ?? []) : WebRequest.Post(Url, WwwForm);
        if (postHeaders is not null)
            foreach (var (name, value) in postHeaders)
                request.SetHeader(name, value);
        Send(request);
    }

    private static string Shorten(string text) => text.Length > ShownLength ? text[..ShownLength] : text;

    /// <summary>
    /// The cache field is passed by reference so that one method can fill any of the three. A
    /// decode that returns null leaves nothing cached, and the next access tries again.
    /// </summary>
    private T? Decoded<T>(ref T? cached, Func<byte[], T?> decode) where T : EngineObject
    {
        if (!cached.Exists() && ReceivedData is { } bytes)
            cached = decode(bytes);
        return cached;
    }

    private void Send(WebRequest request)
    {
        // Stored before sending, so the properties already see this request while Send runs.
        www_ = request;
        SetAndSendWebRequest(request);
    }
}
