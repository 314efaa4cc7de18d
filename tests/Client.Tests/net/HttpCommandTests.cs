/*
 * Checks the HTTP tasks against a loopback server while the playground's host supplies game time
 * in chosen steps. Typically a test queues statuses, Run starts a task and steps the host until it
 * completes, and Answer serves each request from the queue, echoing the path as the body. Game
 * time and real waiting are thus separate: tiny steps while the server works, big ones while a
 * delay or timeout has to pass.
 */
using System.Text;
using HttpNetwork;
using ObrelEngine.Infrastructure;
using Quarn.Client.Tests.Core;
using Quarn.Testing;

namespace Quarn.Client.Tests.Net;

public sealed class HttpCommandTests : IDisposable
{
    // So short that no timeout runs out while a busy machine's server takes its time.
    private const float Frame = 0.0001f;

    /// <summary>
    /// Null stands for a request left unanswered. Answer throws on an empty queue, so a test that
    /// reaches this server must enqueue a status first.
    /// </summary>
    private readonly Queue<int?> statuses = [];
    private readonly LoopbackServer server;
    private readonly Playground playground = new();
    private readonly Reports reports = new();

    public HttpCommandTests() => server = new LoopbackServer(Answer);

    public void Dispose()
    {
        reports.Dispose();
        playground.Dispose();
        server.Dispose();
    }

    /// <param name="answers">One status for each request, 0 for none; the last one goes on.</param>
    /// <param name="seconds">That pass at least between first and last attempt.</param>
    [Theory]
    [InlineData("200", 1, 0, 200)]
    [InlineData("404", 1, 0, 404)]
    [InlineData("500", 1, 0, 500)]
    [InlineData("503 503 200", 3, 6, 200)]
    [InlineData("503", 6, 15, 503)]
    [InlineData("0 200", 2, 5, 200)]
    public void ACommandIsTriedAgainOnlyIfThatMayHelp(string answers, int attempts, float seconds, int code)
    {
        foreach (var answer in answers.Split(' ').Select(int.Parse))
            statuses.Enqueue(answer == 0 ? null : answer);
        var begin = Time.RealSinceStart;
        HttpDownloadTask current = null!;
        using var task = new WatchedCommand(server.Address + "/command", attempt => current = attempt) { commandName = "ping" };
        // StartPost sets current during Start, before Run first asks timeFlies. Steps are large
        // during a retry delay and, in the case that begins with 0, during the first attempt,
        // which gets no answer and has to time out.
        Run(task, timeFlies: () => current.IsDelayed || (answers[0] == '0' && current.attempt == 0));

        // Unanswered requests count too. Of the error codes tried here only 503 is repeated, up to
        // 6 attempts in all.
        Assert.Equal((attempts, code), (server.Requests.Count, task.responseCode));
        // The upper bound leaves room for coarse steps: 6 seconds may become 13 at most.
        Assert.InRange(Time.RealSinceStart - begin, seconds, seconds * 2 + 1);
        if (code == 200)
            Assert.Equal("/command", task.responseText);
        else
            Assert.StartsWith($"{server.Address}/command ping {code}:", task.responseText);
        Assert.Empty(reports.All);
    }

    [Fact]
    public void AnyAnswerIsASuccessIfTheCallerSaysSo()
    {
        statuses.Enqueue(503);
        // With the flag set, 503 is neither retried nor replaced by an error text; the body comes
        // through.
        using var task = Run(new HttpCommandTask(server.Address + "/any", null, 0) { ignoreResponceErrors = true });
        Assert.Equal((503, "/any", 1), (task.responseCode, task.responseText, server.Requests.Count));
    }

    [Theory]
    [InlineData("")]
    [InlineData("relative/path")]
    [InlineData("file:///etc/hosts")]
    public void WithoutAServerACommandEndsAtOnce(string url)
    {
        var done = 0;
        var task = new HttpCommandTask(url, null, 0) { alwaysRetry = true };
        task.Completed += _ => done++;
        // No frame is stepped, so completion has to happen inside Start, and alwaysRetry must not
        // hold it up.
        task.Start();
        Assert.Equal((1, 0), (done, task.responseCode));
        Assert.StartsWith(url, task.responseText);
    }

    [Fact]
    public void BytesAndFormsArriveAsTheyWere()
    {
        statuses.Enqueue(200);
        var body = new HttpCommandTask(server.Address + "/bytes", [1, 0, 255], 0);
        body.postHeaders["Content-Type"] = "application/json";
        Run(body).Dispose();
        var form = new WebForm();
        form.Add("name", "grün & rot");
        Run(new HttpWWWFormTask(server.Address + "/form", form, 0)).Dispose();

        var received = server.Requests.ToArray();
        Assert.Equal("application/json", received[0].Headers["Content-Type"]);
        Assert.Equal([1, 0, 255], received[0].Body);
        // The ü becomes its two UTF-8 bytes, the space a plus, and the & is escaped so that it
        // does not split the field.
        Assert.Equal("name=gr%C3%BCn+%26+rot", Encoding.ASCII.GetString(received[1].Body));
    }

    [Fact]
    public void ADownloadDecodesItsBodyOnce()
    {
        var picture = Convert.FromBase64String("iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==");
        using var pictures = new LoopbackServer(_ => new ServerAnswer(200, picture));
        using var download = new WebRequestHttpDownloadTask(pictures.Address + "/dot.png");
        download.StartGet(0, ObrelEngine.Infrastructure.FileSystem.FileType.Texture);
        Assert.True(playground.host.StepUntil(() => download.Completed, 10_000, Frame));

        Assert.Equal(1, download.Texture!.Width);
        // The second read has to return the same object, not a new decoding.
        Assert.Same(download.Texture, download.Texture);
        Assert.Throws<InvalidOperationException>(() => download.AudioClip);
    }

    [Fact]
    public void ATaskThatIsUsedAgainWhileItRunsForgetsTheFirstRequest()
    {
        statuses.Enqueue(200);
        var answers = new List<string?>();
        using var task = new HttpCommandTask(server.Address + "/first", null, 0);
        task.Completed += _ => answers.Add("first");
        task.Start();
        // SetData drops the running request and also the subscriber above: Run completes the same
        // task, yet answers stays empty. The early reuse is reported as one warning.
        task.SetData(server.Address + "/second", null, 0);
        playground.host.Step(10);
        Run(task);
        Assert.Equal("/second", task.responseText);
        Assert.Empty(answers);
        Assert.Equal([ExcMap.RUNTIME_WARNING], reports.Keys);
    }

    /// <param name="paths">A path with "empty" in it answers without a body.</param>
    [Theory]
    [InlineData("", null, 0)]
    [InlineData("/empty", null, 1)]
    [InlineData("/empty1 /a", "/a", 0)]
    [InlineData("/empty1 /empty2", null, 1)]
    public void TheFirstServerThatAnswersIsFound(string paths, string? found, int failures)
    {
        // Even 503 counts as an answer as long as it has a body; an empty body sends the checker
        // on to the next address.
        statuses.Enqueue(503);
        using var checker = new HttpUrlChecker(playground.permanent, silent: true);
        var results = new List<string>();
        var failed = 0;
        checker.UrlReceived += results.Add;
        checker.CheckFailed += () => failed++;

        // Twice: a checker may be used again.
        for (var round = 1; round <= 2; round++)
        {
            checker.CheckUrls(paths.Split(' ').Select(path => path == "" ? "" : server.Address + path).Append(null));
            // For the blank list neither event comes, so this wait can only run out; its limit is
            // kept small.
            playground.host.StepUntil(() => results.Count + failed == round, paths == "" ? 5 : 1000, Frame);
            Assert.Equal((found is null ? 0 : round, failures * round), (results.Count, failed));
        }

        Assert.All(results, result => Assert.Equal(server.Address + found, result));
    }

    /// <param name="timeFlies">Tells when nothing is expected from the server.</param>
    private HttpCommandTask Run(HttpCommandTask task, Func<bool>? timeFlies = null)
    {
        var done = false;
        task.Completed += _ => done = true;
        task.Start();
        // The step size is chosen anew for each frame, because an attempt can pass from waiting
        // for the server into a retry delay.
        for (var frame = 0; frame < 10_000 && !done; frame++)
            playground.host.StepUntil(() => done, 1, timeFlies?.Invoke() == true ? 0.2f : Frame);
        Assert.True(done);
        return task;
    }

    private ServerAnswer? Answer(ReceivedRequest request)
    {
        // The lock covers requests handled on different threads. The last status is peeked, not
        // removed, so a single 503 serves all 6 attempts.
        lock (statuses)
        {
            var status = statuses.Count > 1 ? statuses.Dequeue() : statuses.Peek();
            return status is null ? null : new ServerAnswer(status.Value, request.Path.Contains("empty") ? "" : request.Path);
        }
    }

    private sealed class WatchedCommand(string url, Action<HttpDownloadTask> started) : HttpCommandTask(url, null, 0)
    {
        protected override void StartPost(HttpDownloadTask attempt, float delay)
        {
            base.StartPost(attempt, delay);
            started(attempt);
        }
    }
}
