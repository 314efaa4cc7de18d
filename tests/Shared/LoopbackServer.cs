/*
 * Answers HTTP/1.1 requests on a loopback port with whatever a test's callback returns. The
 * constructor starts the listener and an accept loop; each connection is then read, recorded in
 * Requests, passed to the callback and answered in a task of its own. A connection carries one
 * request and is closed after it. Waits on sockets and timers share one cancellation token, which
 * Dispose cancels to end the loop and the connections still open.
 */
using System.Collections.Concurrent;
using System.Globalization;
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Quarn.Testing;

/// <summary>What the server sends. <see cref="CutAfter"/> closes the connection after so many bytes of the body.</summary>
public sealed record ServerAnswer(int Status, byte[] Body, int? CutAfter = null)
{
    public ServerAnswer(int status, string text = "") : this(status, Encoding.UTF8.GetBytes(text)) { }

    /// <summary>
    /// Sent after the server's own headers. A Content-Length given here, spelled exactly so,
    /// replaces the computed one.
    /// </summary>
    public Dictionary<string, string> Headers { get; init; } = [];

    /// <summary>Until this has ended, the body comes byte by byte.</summary>
    public Task SlowUntil { get; init; } = Task.CompletedTask;
}

/// <summary>A small web server on a free port of this machine, for tests of whatever sends requests.</summary>
public sealed class LoopbackServer : IDisposable
{
    /// <summary>
    /// Port 0 lets the system pick a free port, so the number is known only after Start.
    /// </summary>
    private readonly TcpListener listener = new(IPAddress.Loopback, 0);
    private readonly Func<ReceivedRequest, ServerAnswer?> answer;
    private readonly CancellationTokenSource end = new();

    /// <param name="answer">Runs on threads of its own. None leaves the client waiting until the server is disposed.</param>
    public LoopbackServer(Func<ReceivedRequest, ServerAnswer?> answer)
    {
        this.answer = answer;
        listener.Start();
        Address = $"http://127.0.0.1:{((IPEndPoint)listener.LocalEndpoint).Port}";
        _ = Accept();
    }

    /// <summary>Without a slash at its end.</summary>
    public string Address { get; }

    /// <summary>Everything received so far, in the order of arrival.</summary>
    public ConcurrentQueue<ReceivedRequest> Requests { get; } = [];

    /// <summary>
    /// Returns without waiting for connections still being served; they end at their next wait on
    /// the token.
    /// </summary>
    public void Dispose()
    {
        end.Cancel();
        listener.Stop();
    }

    private async Task Accept()
    {
        try
        {
            while (true)
            {
                // Not inline: a request that has arrived already would be answered here, and an answer that waits would hold up all others.
                var client = await listener.AcceptTcpClientAsync(end.Token).ConfigureAwait(false);
                _ = Task.Run(() => Serve(client));
            }
        }
        catch (Exception ending) when (ending is OperationCanceledException or SocketException or ObjectDisposedException)
        {
            // Disposed.
        }
    }

    /// <summary>
    /// Disposing the connection at the end is what closes it for the client, also when the reply
    /// was cut short or the callback threw.
    /// </summary>
    private async Task Serve(TcpClient client)
    {
        using var connection = client;
        try
        {
            var stream = connection.GetStream();
            if (await Read(stream).ConfigureAwait(false) is not { } request)
                return;
            // Queued before the callback runs, so the callback already finds its own request in
            // Requests.
            Requests.Enqueue(request);
            if (answer(request) is not { } reply)
                await Task.Delay(Timeout.Infinite, end.Token).ConfigureAwait(false);
            else
                await Write(stream, reply).ConfigureAwait(false);
        }
        catch (Exception ending) when (ending is OperationCanceledException or IOException)
        {
            // The client has gone, or the test is over.
        }
    }

    private async Task Write(NetworkStream stream, ServerAnswer reply)
    {
        // The reason phrase is the enum name, so 404 gives "404 NotFound"; a status without a name
        // repeats its number.
        var head = new StringBuilder($"HTTP/1.1 {reply.Status} {(HttpStatusCode)reply.Status}\r\nConnection: close\r\n");
        // Counts the whole body even if CutAfter shortens it: with 10 bytes cut after 4, the
        // client is promised 10, gets 4 and can tell that the rest is missing.
        if (!reply.Headers.ContainsKey("Content-Length"))
            head.Append(CultureInfo.InvariantCulture, $"Content-Length: {reply.Body.Length}\r\n");
        foreach (var (name, value) in reply.Headers)
            head.Append(CultureInfo.InvariantCulture, $"{name}: {value}\r\n");
        await stream.WriteAsync(Encoding.ASCII.GetBytes(head.Append("\r\n").ToString()), end.Token).ConfigureAwait(false);
        // CutAfter must lie between 0 and the length of the body, or AsMemory throws once the head
        // is already sent.
        var body = reply.Body.AsMemory(0, reply.CutAfter ?? reply.Body.Length);
        // SlowUntil is checked before each byte, and once it has ended the rest goes out in one
        // write. The last byte is left to that write too, so a task that never ends slows the body
        // but can't hold it back: 201 bytes take 200 pauses, about a second or more.
        for (; body.Length > 1 && !reply.SlowUntil.IsCompleted; body = body[1..])
        {
            await stream.WriteAsync(body[..1], end.Token).ConfigureAwait(false);
            await Task.Delay(5, end.Token).ConfigureAwait(false);
        }

        await stream.WriteAsync(body, end.Token).ConfigureAwait(false);
    }

    private async Task<ReceivedRequest?> Read(NetworkStream stream)
    {
        string? first = await ReadLine(stream).ConfigureAwait(false);
        // The client closed the connection without sending a full line, or sent a blank one.
        // Nothing is recorded then.
        if (string.IsNullOrEmpty(first))
            return null;

        var headers = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);
        // Ends at the blank line after the headers, and also on null when the connection has
        // ended.
        while (await ReadLine(stream).ConfigureAwait(false) is { Length: > 0 } line)
        {
            int colon = line.IndexOf(':');
            headers[line[..colon]] = line[(colon + 1)..].Trim();
        }

        var body = new MemoryStream();
        if (headers.GetValueOrDefault("Transfer-Encoding") == "chunked")
        {
            // The size line has to be a bare hexadecimal number: "1a" means 26 bytes. A line break
            // follows each chunk's data and must be consumed before the next size; size 0 ends the
            // loop, and the blank line after it is read last.
            while (int.Parse((await ReadLine(stream).ConfigureAwait(false))!, NumberStyles.HexNumber, CultureInfo.InvariantCulture) is > 0 and var length)
            {
                await Copy(stream, body, length).ConfigureAwait(false);
                await ReadLine(stream).ConfigureAwait(false);
            }
            await ReadLine(stream).ConfigureAwait(false);
        }
        else if (headers.TryGetValue("Content-Length", out string? length))
        {
            await Copy(stream, body, int.Parse(length, CultureInfo.InvariantCulture)).ConfigureAwait(false);
        }

        string[] words = first.Split(' ');
        return new ReceivedRequest(words[0], words[1], headers, body.ToArray());
    }

    private async Task Copy(NetworkStream stream, MemoryStream body, int length)
    {
        // One read may return less than was asked for, hence ReadExactlyAsync. If the client stops
        // early it throws an EndOfStreamException, which Serve catches as an IOException, and the
        // request isn't recorded.
        byte[] buffer = new byte[length];
        await stream.ReadExactlyAsync(buffer, end.Token).ConfigureAwait(false);
        body.Write(buffer);
    }

    /// <summary>
    /// Reads single bytes so that nothing beyond the line feed is taken from the body that may
    /// follow. A line broken off by the end of the connection is dropped and gives null.
    /// </summary>
    private async Task<string?> ReadLine(NetworkStream stream)
    {
        var line = new StringBuilder();
        byte[] one = new byte[1];
        while (await stream.ReadAsync(one, end.Token).ConfigureAwait(false) == 1)
        {
            if (one[0] == '\n')
                return line.ToString().TrimEnd('\r');
            line.Append((char)one[0]);
        }
        return null;
    }
}
