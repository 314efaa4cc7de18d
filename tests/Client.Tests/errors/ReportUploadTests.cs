/*
 * Sends crash and log reports to a loopback server and checks what arrives, how often, and when
 * nothing may be sent. Start writes the signing key and server address into a bundle, opens a
 * playground on that folder and adds the reporting services. The tests then move the game on frame
 * by frame, because uploads and timeouts depend on its frames. Await uses tiny frames to wait for
 * the network without using up game time, while Step lets intervals pass.
 */
using System.IO.Compression;
using System.Numerics;
using System.Text;
using ExceptionsModule;
using Quarn.Client.Tests.Core;
using Quarn.Testing;

namespace Quarn.Client.Tests.Errors;

public sealed class ReportUploadTests : IDisposable
{
    private const string Key = "12ab34cd";

    private readonly string folder = Directory.CreateTempSubdirectory("quarn-reports-").FullName;
    private readonly LoopbackServer server;
    /// <summary>
    /// Read anew for each request, so a test can change it midway; 0 makes the server give no
    /// answer.
    /// </summary>
    private int status = 200;
    private Playground? playground;

    public ReportUploadTests() => server = new LoopbackServer(_ => status == 0 ? null : new ServerAnswer(status));

    public void Dispose()
    {
        // The game goes first, as it works with the server and the folder; the folder is deleted
        // once both are finished.
        playground?.Dispose();
        server.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void AnErrorInEveryFrameIsUploadedOnceInFifteenSeconds()
    {
        var host = Start(Key);
        LogReporterModel.Set("version", "1.2.3");
        LogReporterModel.Set("locale", "en");
        new SceneObject("Broken").AddComponent<FailsAlways>();
        // One frame raises the first error. The 600 frames after the upload fail as well but stay
        // within the fifteen seconds, so there is still one request.
        host.Step();
        AwaitUpload();
        host.Step(600);

        var request = Assert.Single(server.Requests);
        Assert.Equal("/game/crash_report.php", request.Path);
        var form = request.Form();
        // The order matters to the checks below, which pick the fields by index.
        Assert.Equal(
            ["sig", "ts", "cmd", "version", "locale", "pf", "os", "device", "udid", "error", "error2", "exception_id", "log_file", "log_file"],
            form.Select(field => field.Name));
        // The signature is the MD5 of the command, the time stamp and the key joined in this
        // order, so the key itself is not sent.
        Assert.Equal(ContentStandard.Md5Sum(form[2].Text + form[1].Text + Key), form[0].Text);
        Assert.Matches(@"^\d{18}$", form[1].Text);
        Assert.StartsWith("InvalidOperationException: in every frame", form[9].Text);
        Assert.Contains(nameof(FailsAlways), form[10].Text);
        // The name log_file occurs twice: first as text with the file's name, then as the packed
        // file.
        Assert.Equal(Path.ChangeExtension(form[12].Text, ".gz"), form[13].FileName);
        Assert.StartsWith("Log file\r\n", Unzip(form[13].Content));
        Assert.DoesNotContain(Key, Unzip(form[13].Content));
        Assert.Equal(Log.FileTarget!.FilePath, LastSessionReporterSettings.LastLogsFilename);

        // Together with the earlier frames this exceeds fifteen seconds, so the lasting error is
        // sent once more.
        host.Step(600);
        Assert.True(Await(() => server.Requests.Count == 2));
    }

    /// <summary>"e" is an error, "w" a warning, "p" a player's report, "h" a handled error; capital letters are those that arrive. A digit lets so many seconds pass.</summary>
    [Theory]
    [InlineData("Eewe")]
    [InlineData("WEe")]
    [InlineData("EPp9w9W")]
    [InlineData("hE")]
    [InlineData("dxE")]
    public void NotEveryReportIsUploaded(string reports)
    {
        var host = Start(Key);
        // Takes the reports of "h", which must neither be uploaded nor start the waiting time: in
        // "hE" the error still goes out.
        playground!.permanent.shared.Get<ExceptionsManager>().AddHandler(_ => true, "h");
        var expected = new List<string>();
        foreach (var step in reports)
        {
            if (char.IsDigit(step))
            {
                host.Step(1, step - '0');
                continue;
            }

            // Both cases of p are expected to arrive, as players' reports are not held back. In
            // "EPp9w9W" the warning after 9 seconds is dropped and the one after 18 is sent. An
            // error holds back later warnings, but "WEe" shows that a warning does not hold back
            // an error.
            var key = step is 'P' or 'p' ? ExcMap.USER_REPORT_ISSUE : char.ToLowerInvariant(step).ToString();
            if (char.IsUpper(step) || key == ExcMap.USER_REPORT_ISSUE)
                expected.Add(key);
            Exc.Report(key, key, debug: step == 'd');
            AwaitUpload();
        }

        // Both sides are sorted, so only the set of reports and their number count, not the order
        // of arrival.
        Assert.Equal(expected.Order(), server.Requests.Select(request => request.Form().Find(field => field.Name == "error")!.Text).Order());
    }

    [Theory]
    [InlineData("", null)]
    [InlineData(Key, "")]
    [InlineData(Key, "http://example.com/")]
    [InlineData(Key, "/local/folder")]
    public void WithoutKeyOrSafeServerNothingIsSent(string key, string? address)
    {
        var host = Start(key, address);
        Exc.Report(ExcMap.RUNTIME_ERROR);
        // Gives an unwanted upload some frames to start before the absence of requests is checked.
        host.Step(10);
        Assert.False(LastSessionReporterSettings.IsErrorReportRequired);
        Assert.Empty(server.Requests);
        Assert.Null(ReporterUtils.GetAddress());
    }

    [Theory]
    [InlineData(200, "Log sent successfully!")]
    [InlineData(500, "Unable to send log!\nThe server answered 500")]
    public void ThreeKeysSendTheUncutLogOnce(int answer, string told)
    {
        status = answer;
        var host = Start(Key);
        Context.root.shared.Add<SystemUI.MessageBroadcaster>().MessageAdded += _ => { };
        new SceneObject("Reporter").AddComponent<LogReporterController>();
        // Writes 500,000 characters, so the length checked at the end can be exceeded only if the
        // log was not cut.
        for (var i = 0; i < 500; i++)
            Log.Info(new string('x', 1000));

        // The keys are never released, so the frames after the answer also prove that holding them
        // does not send the log again.
        foreach (var key in new[] { KeyCode.K, KeyCode.T, KeyCode.P })
            host.Input.Key(key, down: true);
        Assert.True(Await(() => EngineConsole.RecentLines().Any(line => line.Text.Contains(told))));
        host.Step(10);

        var form = Assert.Single(server.Requests).Form();
        Assert.Equal(["error", "exception_id", "log", "udid", "log_file", "log_file"], form.TakeLast(6).Select(field => field.Name));
        Assert.True(Unzip(form[^1].Content).Length > 500_000);
    }

    [Fact]
    public void AServerThatNeverAnswersEndsOnlyItsOwnLogReport()
    {
        // The same component reports twice: the first attempt has to time out and free the way for
        // the second.
        var host = Start(Key);
        new SceneObject("Reporter").AddComponent<LogReporterController>();
        foreach (var (answer, told) in ((int, string)[])[(0, "Unable to send log!"), (200, "Log sent successfully!")])
        {
            status = answer;
            LogReporterController.Report();
            // Steps with the usual frame time instead of Await, whose tiny frames would take far
            // longer to reach a timeout.
            Assert.True(host.StepUntil(() => EngineConsole.RecentLines().Any(line => line.Text.Contains(told)), 2000));
        }
    }

    [Fact]
    public void APlainReportGoesOutAndTheCrashFlagIsSavedAtOnce()
    {
        var host = Start(Key);
        ReporterUtils.SendReport(server.Address + "/plain", ReporterUtils.GetForm());
        LastSessionReporterSettings.IsErrorReportRequired = true;
        host.Step();
        // Read while the game is still running, so the flag must have been written without waiting
        // for the end of the session.
        Assert.Contains("IsErrorReportRequiredKey", File.ReadAllText(Path.Combine(Application.PersistentDataPath, "preferences.json")));
        Assert.True(Await(() => server.Requests.Count == 1));
    }

    /// <summary>The third finger may come late, or lie beside its square.</summary>
    [Theory]
    [InlineData(2, 0.5f, true)]
    [InlineData(15, 0.5f, false)]
    [InlineData(2, 0.05f, false)]
    public void ThreeFingersInTheirSquaresSendTheLog(int framesLater, float thirdX, bool sent)
    {
        // Two fingers lie in the corners at one edge of the screen, and the third belongs in the
        // middle of the opposite one. A delay of 2 frames is accepted and 15 is too long; at 0.05
        // of the width the finger misses its square.
        var host = Start(Key);
        new SceneObject("Reporter").AddComponent<LogReporterController>();
        host.Input.Touch(1, TouchPhase.Began, new Vector2(10, Screen.Height - 10));
        host.Input.Touch(2, TouchPhase.Began, new Vector2(Screen.Width - 10, Screen.Height - 10));
        host.Step(framesLater);
        host.Input.Touch(3, TouchPhase.Began, new Vector2(Screen.Width * thirdX, 10));
        host.Step(3);
        // Where nothing should come, 20 frames are enough to wait; a longer limit would only slow
        // the test.
        Assert.Equal(sent, Await(() => !server.Requests.IsEmpty, sent ? 5000 : 20));
    }

    [Fact]
    public void TheGestureViewDrawsSquaresAndFingersOnlyWhileItIsSwitchedOn()
    {
        var host = Start(Key);
        var view = new SceneObject("Gesture").AddComponent<DebugMultitouchView>(view => view.showRects = true);
        // Nothing is drawn before a frame has passed. Afterwards 0 to 2 are the squares and 7 is
        // the finger's own number.
        Assert.Null(Gui.FindButton("0"));
        host.Input.Touch(7, TouchPhase.Began, new Vector2(100, 100));
        host.Step(3);
        Assert.All(["0", "1", "2", "7"], caption => Assert.NotNull(Gui.FindButton(caption)));

        view.showRects = false;
        host.Step(3);
        Assert.Null(Gui.FindButton("0"));
    }

    private static string Unzip(byte[] data)
    {
        // Disposing the reader closes the streams beneath it.
        using var reader = new StreamReader(new GZipStream(new MemoryStream(data), CompressionMode.Decompress));
        return reader.ReadToEnd();
    }

    /// <summary>Lets the upload that is on its way end, if there is one.</summary>
    private void AwaitUpload() => Assert.True(Await(() => !LastSessionReporterSettings.IsErrorReportRequired));

    /// <summary>Hardly any time passes in the game meanwhile: after a timeout an upload would be sent again.</summary>
    private bool Await(Func<bool> condition, int frames = 5000) => playground!.host.StepUntil(condition, frames, 0.0001f);

    private HeadlessHost Start(string key, string? address = null)
    {
        // The block ends before the playground opens the folder, so the bundle is complete by
        // then.
        using (var resources = new AssetBundleWriter(Path.Combine(folder, "resources" + AssetBundle.Extension)))
        {
            resources.Add("signing_key.txt", Encoding.UTF8.GetBytes(key));
            // With three dollar signs only triple braces insert a value, so the braces of the JSON
            // stay as they are. A null address means the loopback server, while an empty one is
            // written as empty.
            resources.Add("servers.asset", Encoding.UTF8.GetBytes(
                $$$"""{"type":"ServerConfig","fields":{"Configs":[{"Server":"Prod","contentURL":"{{{address ?? server.Address + "/game"}}}"}]}}"""));
        }

        playground = new Playground(content: folder);
        var content = new global::Content();
        // The titles are the letters used by the upload test; "d" has no row and is told apart by
        // its debug flag.
        content.Add(new OrderedDictionary<int, ExceptionsEntry>
        {
            [1] = new() { Id = 1, Title = "e" },
            [2] = new() { Id = 2, Title = "w", Type = ExceptionType.Warning },
            [3] = new() { Id = 3, Title = ExcMap.USER_REPORT_ISSUE, Type = ExceptionType.Warning },
            [4] = new() { Id = 4, Title = "h" },
            [5] = new() { Id = 5, Title = "x", Type = ExceptionType.Info },
        });
        playground.permanent.content = content;
        Log.InitTargets(LogTargetType.WriteOnFocusFile, LogTargetType.FullConsoleSync);
        var shared = playground.permanent.shared;
        shared.Add<ExceptionsManager>();
        shared.AddAlias<ExceptionsReporter, IExceptionsReporter>();
        shared.Add<UnhandledErrorReporter>();
        shared.Add<FrameworkExceptionReporter>();
        return playground.host;
    }

    private sealed class FailsAlways : Component
    {
        protected override void Update() => throw new InvalidOperationException("in every frame");
    }
}
