using ObrelEngine.Infrastructure.FileSystem;

namespace HttpNetwork;

/// <summary>An exchange over the engine's web requests.</summary>
public sealed class WebRequestHttpDownloadTask(string url) : HttpDownloadTask(url)
{
    /// <summary>How much of an answer stands in error texts: it may be a page of any length.</summary>
    private const int shownLength = 200;

    private const float uploadShare = 0.2f;

    private WebRequest? www_;
    private AssetBundle? cachedAssetBundle_;
    private Texture? cachedTexture2D_;
    private AudioClip? cachedAudioClip_;

    public override bool Completed => www_ is { IsDone: true };

    public override bool HasError => !string.IsNullOrEmpty(www_?.Error);

    public override int ResponseCode => www_?.Status ?? 0;

    public override string? ErrorMessage =>
        www_ is null ? null : $"status:{ResponseCode} msg:{Shorten(ResponceText)} err:{www_.Error}";

    public override byte[]? ReceivedData => www_?.Body;

    public override string ResponceText => www_?.Text ?? "";

    public override long BytesDownloaded => www_?.BytesReceived ?? 0;

    public override long BytesUploaded => PostData is null ? 0 : www_?.BytesSent ?? 0;

    public override long BytesTransferred => www_ is null ? 0 : www_.BytesReceived + www_.BytesSent;

    public override float Progress =>
        www_ is null ? 0
        : PostData is null ? www_.DownloadProgress
        : www_.UploadProgress * uploadShare + www_.DownloadProgress * (1 - uploadShare);

    public override AssetBundle? AssetBundle => MakeOnce(ref cachedAssetBundle_, AssetBundle.Open);

    public override Texture? Texture => MakeOnce(ref cachedTexture2D_, ToTexture);

    public override AudioClip? AudioClip =>
        FileType == FileType.Audio
            ? MakeOnce(ref cachedAudioClip_, file => AudioClip.Decode(file, Path.GetFileName(Url)))
            : throw new InvalidOperationException("Audio clip not supported");

    /// <summary>Sends in pieces. The server's certificate is checked as the platform does it.</summary>
    public static void SetAndSendWebRequest(WebRequest webRequest)
    {
        webRequest.Chunked = true;
        webRequest.Send();
    }

    public IReadOnlyDictionary<string, string>? GetResponseHeaders() => www_?.Headers;

    public string GetResponseHeader(string name) => www_?.Headers.GetValueOrDefault(name) ?? "";

    public override void Dispose()
    {
        base.Dispose();
        www_?.Dispose();
        www_ = null;
        cachedAssetBundle_ = null;
        cachedTexture2D_ = null;
        cachedAudioClip_ = null;
    }

    protected override void OnStartGet() => Send(WebRequest.Get(Url));

    protected override void OnStartPost()
    {
        var request = WwwForm is null ? WebRequest.Upload(Url, PostData ?? []) : WebRequest.Post(Url, WwwForm);
        if (postHeaders is not null)
            foreach (var (name, value) in postHeaders)
                request.SetHeader(name, value);
        Send(request);
    }

    private static string Shorten(string text) => text.Length > shownLength ? text[..shownLength] : text;

    private static Texture? ToTexture(byte[] file)
    {
        // Takes the size of the picture once that is read.
        var texture = new Texture(2, 2);
        return texture.LoadImage(file) ? texture : null;
    }

    private T? MakeOnce<T>(ref T? made, Func<byte[], T?> make) where T : EngineObject
    {
        if (!made.Exists() && Completed)
            made = make(www_!.Body);
        return made;
    }

    private void Send(WebRequest request)
    {
        www_ = request;
        SetAndSendWebRequest(request);
    }
}
