using System.Collections.Frozen;

namespace Quarn.Engine;

/// <summary>One HTTP or HTTPS request, without a timeout of its own. Disposing it aborts it.</summary>
public sealed class WebRequest : IDisposable
{
    private readonly HttpMethod method;
    private readonly string address;
    private readonly CountedBody? body;
    private readonly Dictionary<string, string> headers = new(StringComparer.OrdinalIgnoreCase);
    private readonly CancellationTokenSource abort = new();
    private WebAnswer answer = WebAnswer.None;
    private string? text;
    private long received;
    private long expected;
    private bool isSent;

    private WebRequest(HttpMethod method, string address, byte[]? body = null)
    {
        this.method = method;
        this.address = address;
        this.body = body == null ? null : new CountedBody(body);
    }

    /// <summary>Whether the body is sent with chunked transfer encoding, without telling its length first.</summary>
    public bool Chunked { get; set; }

    /// <summary>True when the response has arrived in full, or the request has failed.</summary>
    public bool IsDone { get; private set; }

    /// <summary>The error text for transport failures, bad addresses and statuses from 400; else empty.</summary>
    public string Error => answer.Error;

    public string Text => text ??= new StreamReader(new MemoryStream(Body)).ReadToEnd();

    /// <summary>The HTTP status code; 0 before a response.</summary>
    public int Status => answer.Status;

    public byte[] Body => answer.Body;

    /// <summary>The response headers, with case-insensitive names.</summary>
    public IReadOnlyDictionary<string, string> Headers => answer.Headers;

    /// <summary>The bytes of the response's body that have arrived so far.</summary>
    public long BytesReceived => Interlocked.Read(ref received);

    public long BytesSent => body?.Sent ?? 0;

    /// <summary>From 0 to 1. Stays 0 until the end when the server does not tell the length.</summary>
    public float DownloadProgress => IsDone ? 1 : Share(BytesReceived, Interlocked.Read(ref expected));

    public float UploadProgress => IsDone ? 1 : Share(BytesSent, body?.Length ?? 0);

    public static WebRequest Get(string address) => new(HttpMethod.Get, address);

    public static WebRequest Post(string address, WebForm form)
    {
        var (body, contentType) = form.Encode();
        var request = new WebRequest(HttpMethod.Post, address, body);
        request.SetHeader("Content-Type", contentType);
        return request;
    }

    /// <summary>Posts the bytes as they are.</summary>
    public static WebRequest Upload(string address, byte[] body) => new(HttpMethod.Post, address, body);

    public void SetHeader(string name, string value)
    {
        if (value.AsSpan().IndexOfAny('\r', '\n') >= 0)
            throw new ArgumentException($"The header '{name}' holds a line break.", nameof(value));
        headers[name] = value;
    }

    public void Send()
    {
        if (isSent)
            throw new InvalidOperationException($"The request to '{address}' has been sent already. Make a new one for each attempt.");
        isSent = true;
        WebTraffic.Start(this);
    }

    public void Dispose()
    {
        isSent = true;
        abort.Cancel();
    }

    /// <summary>Sends the request and reads the response. Never throws: a failure is part of the result.</summary>
    internal async Task<WebAnswer> Exchange(HttpClient client)
    {
        // A path such as "/a/b" counts as an absolute address, too: that of a file.
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || (uri.Scheme != Uri.UriSchemeHttp && uri.Scheme != Uri.UriSchemeHttps))
            return WebAnswer.Failed($"'{address}' is no web address.");

        int status = 0;
        try
        {
            using var message = CreateMessage(uri);
            using var response = await client.SendAsync(message, HttpCompletionOption.ResponseHeadersRead, abort.Token).ConfigureAwait(false);
            status = (int)response.StatusCode;
            byte[] content = await Receive(response.Content).ConfigureAwait(false);
            string error = status >= 400 ? $"The server answered {status} {response.ReasonPhrase}".TrimEnd() : "";
            return new WebAnswer(status, content, HeadersOf(response), error);
        }
        catch (Exception failure)
        {
            return WebAnswer.Failed(failure.GetBaseException().Message, status);
        }
    }

    /// <summary>Makes the response visible; called on the main thread.</summary>
    internal void Publish(WebAnswer answer)
    {
        if (abort.IsCancellationRequested)
            return;
        this.answer = answer;
        text = null;
        IsDone = true;
    }

    private static FrozenDictionary<string, string> HeadersOf(HttpResponseMessage response) =>
        response.Headers.Concat(response.Content.Headers)
            .ToFrozenDictionary(header => header.Key, header => string.Join(", ", header.Value), StringComparer.OrdinalIgnoreCase);

    private static float Share(long part, long whole) => whole > 0 ? Math.Min(1, (float)part / whole) : 0;

    private HttpRequestMessage CreateMessage(Uri uri)
    {
        var message = new HttpRequestMessage(method, uri) { Content = body };
        if (Chunked && body != null)
            message.Headers.TransferEncodingChunked = true;

        // Those that describe the body belong to it; the library refuses them elsewhere.
        foreach (var (name, value) in headers)
            if (!message.Headers.TryAddWithoutValidation(name, value))
                body?.Headers.TryAddWithoutValidation(name, value);
        return message;
    }

    private async Task<byte[]> Receive(HttpContent content)
    {
        Interlocked.Exchange(ref expected, content.Headers.ContentLength ?? 0);
        using var stream = await content.ReadAsStreamAsync(abort.Token).ConfigureAwait(false);
        using var result = new MemoryStream();
        byte[] buffer = new byte[32 * 1024];
        int count;
        while ((count = await stream.ReadAsync(buffer, abort.Token).ConfigureAwait(false)) > 0)
        {
            if (result.Length + count > BundleFile.GreatestLength)
                throw new InvalidDataException($"The response has more than {BundleFile.GreatestLength} bytes.");
            result.Write(buffer, 0, count);
            Interlocked.Add(ref received, count);
        }
        return result.ToArray();
    }
}
