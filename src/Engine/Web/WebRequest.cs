namespace Quarn.Engine;

/// <summary>One exchange over http or https, without a time limit of its own. Disposing it aborts it.</summary>
public sealed class WebRequest : IDisposable
{
    private WebRequest() { }

    public bool Chunked { get; set; }

    public bool IsDone => throw new NotImplementedException();

    /// <summary>Filled for transport failures, bad addresses and statuses from 400; else empty.</summary>
    public string Error => throw new NotImplementedException();

    public string Text => throw new NotImplementedException();

    /// <summary>0 before an answer.</summary>
    public int Status => throw new NotImplementedException();

    public byte[] Body => throw new NotImplementedException();

    public IReadOnlyDictionary<string, string> Headers => throw new NotImplementedException();

    public long BytesReceived => throw new NotImplementedException();

    public long BytesSent => throw new NotImplementedException();

    public float DownloadProgress => throw new NotImplementedException();

    public float UploadProgress => throw new NotImplementedException();

    public static WebRequest Get(string address) => throw new NotImplementedException();

    public static WebRequest Post(string address, WebForm form) => throw new NotImplementedException();

    public static WebRequest Upload(string address, byte[] body) => throw new NotImplementedException();

    public void SetHeader(string name, string value) => throw new NotImplementedException();

    public void Send() => throw new NotImplementedException();

    public void Dispose() => throw new NotImplementedException();
}
