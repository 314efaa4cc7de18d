/*
 * Plays the game in a test installation and follows its log lines and failures to the places where
 * they end: the log file, the texts on the screen, the uploads and the list of reports. Each test
 * has an Installation of its own, which Dispose ends. Tests about uploads start through
 * PlayWithServer, because the key and the served paths have to be set before the game starts.
 * Uploads then picks the requests for the report path out of those received.
 */
using ExceptionsModule;
using HttpNetwork;
using Quarn.Game.Tests.Content;
using Quarn.Testing;
using static Quarn.Game.Tests.Content.Installation;

namespace Quarn.Game.Tests.Core;

/// <summary>Where the running game's lines and failures end: in its log file, on the screen and at the server.</summary>
public sealed class ErrorRoadTests : IDisposable
{
    private const string Key = "12ab34cd";
    private const string ReportPath = "crash_report.php";

    private readonly Installation game = new();

    /// <summary>
    /// Evaluated anew at each use, so it shows the requests received up to that moment.
    /// </summary>
    private IEnumerable<ReceivedRequest> Uploads => game.Received.Where(request => request.Path == "/" + ReportPath);

    public void Dispose() => game.Dispose();

    [Fact]
    public void ARunLeavesOneLogFromItsFirstLineToItsLast()
    {
        game.Play();
        game.Host.Quit();

        // Path.Combine skips an empty part, so this is data/Logs under the game's folder on Linux
        // and Logs elsewhere. Single fails if the run spread its lines over two files.
        var lines = File.ReadAllLines(Assert.Single(Directory.GetFiles(Path.Combine(game.Data, OperatingSystem.IsLinux() ? "data" : "", "Logs"))));
        Assert.Equal("Log file", lines[0]);
        // Seconds and milliseconds are left open but the minute is not, so the last line must be
        // written within 12:00 by the log's clock.
        Assert.Matches(@"^2026-01-01T12:00:\d\d\.\d{3}\[Info\]: Disposed Eternal$", lines[^1]);
    }

    [Theory]
    [InlineData(Key, 1)]
    [InlineData("", 0)]
    public void AComponentThatAlwaysFailsIsUploadedOnceIfThereIsAKey(string key, int uploads)
    {
        PlayWithServer(key);
        new SceneObject("Broken").AddComponent<FailsAlways>();
        // 100 steps of 0.05 s make 5 s of play in which the component throws at each update, and
        // still no more than one upload may follow.
        game.Host.Step(100, seconds: 0.05f);
        Assert.True(game.Host.StepUntil(() => !LastSessionReporterSettings.IsErrorReportRequired, 5000, seconds: 0.001f));

        // The count comes first because the loop below would pass without checking anything if
        // there were no upload.
        Assert.Equal(uploads, Uploads.Count());
        foreach (var form in Uploads.Select(upload => upload.Form()))
        {
            string Field(string name) => form.First(field => field.Name == name).Text;
            Assert.Equal(ContentStandard.Md5Sum(Field("cmd") + Field("ts") + Key), Field("sig"));
            Assert.Equal(Packaged, Field("deploy_version"));
            Assert.Contains("in every frame", GzipStringWriter.Unzip(form[^1].Content));
        }
    }

    [Fact]
    public void ThreeKeysSendTheLogAndTheScreenTellsSo()
    {
        PlayWithServer(Key);
        // No key is released and no step is made in between, so the game meets all three held down
        // together.
        foreach (var key in (KeyCode[])[KeyCode.K, KeyCode.T, KeyCode.P])
            game.Host.Input.Key(key, down: true);

        game.StepUntil(() => ShownTexts().Contains("Log sent successfully!"));
        Assert.Single(Uploads);
    }

    /// <summary>Files stand where the folders would be made, which fails as it does on a full disk.</summary>
    [Fact]
    public void WithoutFoldersForLogAndCacheTheGamePlaysAndTellsOfItOnce()
    {
        Directory.CreateDirectory(game.Data);
        // The file "data" blocks the log folder on Linux and the file "Logs" blocks it elsewhere,
        // so the test works with both layouts.
        File.WriteAllText(Path.Combine(game.Data, "data"), "");
        File.WriteAllText(Path.Combine(game.Data, "Logs"), "");
        game.Play();

        // Flushing the log and saving a text are two separate ways to write, yet the last
        // assertion accepts one report of missing space.
        Log.FileTarget!.Flush();
        IOUtils.TrySaveText(Path.Combine(Application.DataPath, "note.txt"), "");
        Assert.True(Permanent.content.GetExceptions()!.FindByTitle(ExcMap.FREE_SPACE_ERROR)!.TryGetMessage(out var message));
        game.StepUntil(() => ShownTexts().Contains(message));

        Assert.Equal(0, game.Host.Quit());
        Assert.Single(game.Reports, report => report.key == ExcMap.FREE_SPACE_ERROR);
    }

    [Fact]
    public void AListenerThatAlwaysThrowsCostsAFewReports()
    {
        game.Play();
        // The listener throws at each report it is told of, so a report of its own failure would
        // reach it again. The range below wants at least one report besides the one made here, and
        // an end to the chain within 30 steps.
        Service<ExceptionsManager>().ExceptionReceived += _ => throw new InvalidOperationException("deaf");
        Exc.Report(ExcMap.RUNTIME_ERROR);
        game.Host.Step(30);

        Assert.InRange(game.Reports.Count, 2, 10);
        Assert.True(GameRun.IsPlaying());
    }

    /// <summary>
    /// Everything is set before Play, so the game has the key and finds the report path served from
    /// its first frame on.
    /// </summary>
    private void PlayWithServer(string key)
    {
        game.BuiltInTexts["signing_key"] = key;
        game.Serve(Naming(Packaged));
        game.Served[ReportPath] = [];
        game.Play();
    }

    private sealed class FailsAlways : Component
    {
        protected override void Update() => throw new InvalidOperationException("in every frame");
    }
}
