/*
 * Checks web requests against a real server on the loopback address: answers, errors, headers,
 * bodies, forms, and when results become visible. A request is sent, its exchange runs in the
 * background, and its result shows only once Background delivers it; Done goes through these steps
 * in order. The server's list of received requests shows what really went over the wire. Traffic
 * and background work are static, so Dispose resets them after each test.
 */
using System.Diagnostics;
using Quarn.Testing;

namespace Quarn.Engine.Tests.Web;

public sealed class WebRequestTests : IDisposable
{
    /// <summary>
    /// The path picks the answer. A null answer leaves the client waiting, and any path not listed
    /// sends the request's body back, which the upload tests rely on.
    /// </summary>
    private readonly LoopbackServer server = new(request => request.Path switch
    {
        "/text" => new ServerAnswer(200, "grün") { Headers = { ["Set-Cookie"] = "id=1", ["X-Kind"] = "test" } },
        "/missing" => new ServerAnswer(404, "no such level"),
        "/cut" => new ServerAnswer(200, new byte[100_000], CutAfter: 50_000),
        "/too-long" => new ServerAnswer(200, new byte[BundleFile.GreatestLength + 1]),
        "/silence" => null,
        "/to-file" => new ServerAnswer(302) { Headers = { ["Location"] = "file:///etc/hosts" } },
        _ => new ServerAnswer(200, request.Body),
    });

    public void Dispose()
    {
        server.Dispose();
        WebTraffic.ResetStatics();
        Background.ResetStatics();
    }

    /// <summary>
    /// An error status keeps its body, while a body that breaks off or is one byte too long is
    /// dropped whole. The status stays 200 there, so only Error tells that something failed.
    /// </summary>
    [Theory]
    [InlineData("/text", 200, "grün", false)]
    [InlineData("/missing", 404, "no such level", true)]
    [InlineData("/cut", 200, "", true)]
    [InlineData("/too-long", 200, "", true)]
    public void AnAnswerTellsStatusBodyAndError(string path, int status, string text, bool isError)
    {
        using var request = Done(WebRequest.Get(server.Address + path));
        Assert.Equal((status, text, isError), (request.Status, request.Text, request.Error != ""));
    }

    [Theory]
    [InlineData("http://127.0.0.1:1/nobody")]
    [InlineData("/etc/hosts")]
    [InlineData("file:///etc/hosts")]
    [InlineData("http://")]
    [InlineData("")]
    public void AnAddressWithoutServerIsAnErrorAndNoException(string address)
    {
        using var request = Done(WebRequest.Get(address));
        // Nothing answered, so the status stays 0. A malformed address is reported in the same way
        // as a refused connection, and callers need no try.
        Assert.Equal((0, 0), (request.Status, request.Body.Length));
        Assert.NotEqual("", request.Error);
    }

    [Fact]
    public void ARedirectionNeverLeadsToAFile()
    {
        using var request = Done(WebRequest.Get(server.Address + "/to-file"));
        Assert.Equal("", request.Text);
    }

    [Fact]
    public void HeadersGoWhereTheyBelongAndCookiesNowhere()
    {
        using var first = Done(WebRequest.Get(server.Address + "/text"));
        // Names of headers are looked up without regard to case.
        Assert.Equal("test", first.Headers["x-kind"]);

        using var request = WebRequest.Upload(server.Address + "/echo", [1, 0, 255]);
        request.SetHeader("Content-Type", "application/json");
        // Setting the same name again in other letters replaces the value, so only the second one
        // reaches the server.
        request.SetHeader("X-Custom", "ü or not");
        request.SetHeader("x-custom", "second");
        Done(request);

        var received = server.Requests.Last();
        Assert.Equal(("POST", "application/json", "second"), (received.Method, received.Headers["Content-Type"], received.Headers["X-Custom"]));
        // The first answer set a cookie, and this request goes to the same server without it.
        Assert.DoesNotContain("Cookie", received.Headers.Keys);
        Assert.Equal([1, 0, 255], request.Body);
        // A line break in a value would begin another header, so it is refused as soon as it is
        // set.
        Assert.Throws<ArgumentException>(() => WebRequest.Get(server.Address).SetHeader("X-Custom", "a\r\nHost: other"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ALargeBodyArrivesWholeAndIsCounted(bool chunked)
    {
        // The cast wraps i * 7 into a byte, so neighbouring bytes differ and the content is
        // compared, not just the length.
        byte[] body = Enumerable.Range(0, 300_000).Select(i => (byte)(i * 7)).ToArray();
        using var request = WebRequest.Upload(server.Address + "/echo", body);
        request.Chunked = chunked;
        Done(request);

        Assert.Equal(body, request.Body);
        // Both counters hold bytes of the body alone, without headers or the framing of chunks.
        Assert.Equal((body.Length, body.Length, 1, 1), (request.BytesSent, request.BytesReceived, request.UploadProgress, request.DownloadProgress));
        Assert.Equal(chunked, server.Requests.Last().Headers.ContainsKey("Transfer-Encoding"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AFormKeepsItsFieldsAsTheyWereAdded(bool withFile)
    {
        byte[] log = [0, 13, 10, 45, 45, 255];
        var form = new WebForm();
        form.Add("b", "1 + 1 = 2 & ü");
        form.Add("a", -5);
        form.Add("b", "line\r\nbreak");
        if (withFile)
            form.AddFile("b", log, "log \"1\".zip");
        Done(WebRequest.Post(server.Address + "/form", form));

        var received = server.Requests.Last();
        var fields = received.Form();
        // A name may occur twice: both values of b are kept, in the order of adding and with a's
        // between them.
        Assert.Equal(["b=1 + 1 = 2 & ü", "a=-5", "b=line\r\nbreak"], fields.Take(3).Select(field => $"{field.Name}={field.Text}"));
        // Only the part before the semicolon is compared, since parameters such as the multipart
        // boundary follow it.
        Assert.Equal(withFile ? "multipart/form-data" : "application/x-www-form-urlencoded", received.Headers["Content-Type"].Split(';')[0]);
        // The file comes after the three fields. Quotes in its name travel as %22, and its content
        // is compared as hex, byte for byte.
        if (withFile)
            Assert.Equal(("b", "log %221%22.zip", Convert.ToHexString(log)), (fields[3].Name, fields[3].FileName, Convert.ToHexString(fields[3].Content)));
    }

    [Fact]
    public void ANameCannotAddHeadersToAForm()
    {
        var form = new WebForm();
        form.Add("x\"\r\nContent-Type: text/html\r\n\r\n<b>", "value");
        form.AddFile("file", [], "f");
        Done(WebRequest.Post(server.Address + "/form", form));
        // The quote and the line breaks arrive escaped, so the name stays one name and the form
        // has just the two fields that were added.
        Assert.Equal(["x%22%0D%0AContent-Type: text/html%0D%0A%0D%0A<b>", "file"], server.Requests.Last().Form().Select(field => field.Name));
    }

    [Fact]
    public void NothingIsVisibleBeforeDeliveryNorAfterDisposal()
    {
        // Sent by hand and not through Done, because the test has to look between the answer's
        // arrival and its delivery.
        var request = WebRequest.Get(server.Address + "/text");
        request.Send();
        WaitForAnswer();
        Assert.Equal((false, 0, ""), (request.IsDone, request.Status, request.Text));
        Background.Deliver();
        Assert.Equal((true, 200, "grün"), (request.IsDone, request.Status, request.Text));

        var aborted = WebRequest.Get(server.Address + "/silence");
        aborted.Send();
        aborted.Dispose();
        // The server never answers this path, so the wait ends only because disposing gave up the
        // exchange. The delivery after it must not mark the request as done.
        WaitForAnswer();
        Background.Deliver();
        Assert.False(aborted.IsDone);
    }

    [Fact]
    public void AHeadlessGameWaitsForServersThoughItsFramesTakeNoTime()
    {
        using var slow = new LoopbackServer(_ =>
        {
            // Headless frames could use up the 5000 allowed ones well within this tenth of a
            // second, so the host has to wait in real time while a request is open.
            Thread.Sleep(100);
            return new ServerAnswer(200, "late");
        });
        using var host = TestHost.Start();
        using var request = WebRequest.Get(slow.Address);
        request.Send();
        Assert.True(host.StepUntil(() => request.IsDone, maxFrames: 5000));
        Assert.Equal("late", request.Text);
    }

    /// <summary>
    /// Sends the request, waits for the exchange and delivers the result on this thread. It returns
    /// the same request, so a call can wrap its creation.
    /// </summary>
    private static WebRequest Done(WebRequest request)
    {
        request.Send();
        WaitForAnswer();
        Background.Deliver();
        Assert.True(request.IsDone);
        return request;
    }

    /// <summary>
    /// The wait also returns when its 20 seconds run out, so the time is measured to make that a
    /// failure with a clear message.
    /// </summary>
    private static void WaitForAnswer()
    {
        var limit = Stopwatch.StartNew();
        WebTraffic.WaitForAnswer(TimeSpan.FromSeconds(20));
        Assert.True(limit.Elapsed.TotalSeconds < 20, "The exchange never ended.");
    }
}
