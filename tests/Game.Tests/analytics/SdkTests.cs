/*
 * Runs the game with one recorder in place of all three outside SDKs and checks which events each
 * gets, in which form, and what happens when an SDK is late, missing or failing. The constructor
 * hooks the recorder's Install to the start of the game and turns STANDALONE off; Dispose puts the
 * static flags back. Most tests start through PlayWithReadySdks, while those about the start
 * itself call run.Play and decide when, or whether, the SDKs answer. The Flags patch decides which
 * event goes to which SDK.
 */
using System.Globalization;
using AppsFlyerPlugin;
using FacebookModule;
using FirebaseModule;
using Quarn.Game.Tests.Content;
using Statistics;
using StatisticsModule;
using static Quarn.Game.Tests.Analytics.StatisticsRun;
using Facade = UniversalStatistics.UniversalStatistics;

namespace Quarn.Game.Tests.Analytics;

/// <summary>The game on a phone that has all three outside SDKs.</summary>
public sealed class SdkTests : IDisposable
{
    /// <summary>
    /// Only 1 lets an event through; 0 and 2 both hold it back. Event 6 is push, 8 error, 11
    /// ticket, 17 iap_processing and 55 sub_claim. Where clickhouse is not named, the event still
    /// goes to the collector.
    /// </summary>
    private const string Flags = """
        {"stat_events": {
          "6": {"appsflyer": 1, "firebase": 0, "facebook": 1, "clickhouse": 2}, "8": {"appsflyer": 0, "firebase": 1, "facebook": 2},
          "11": {"appsflyer": 0, "firebase": 0, "facebook": 1}, "17": {"appsflyer": 1, "firebase": 1, "facebook": 1},
          "55": {"appsflyer": 0, "firebase": 0, "facebook": 0}}}
        """;

    private readonly StatisticsRun run = new(withServers: false);
    private readonly RecordingSdks sdks = new();
    /// <summary>
    /// Read before a test changes the flag, which is static and would otherwise carry over into
    /// other tests.
    /// </summary>
    private readonly bool wasRelease = CompileConstants.RELEASE;

    public SdkTests()
    {
        CompileConstants.STANDALONE = false;
        run.Device.Starting += sdks.Install;
    }

    public void Dispose()
    {
        // The game ends first, while the flags it ran with still hold.
        run.Dispose();
        (CompileConstants.STANDALONE, CompileConstants.RELEASE, CompileConstants.ANDROID) = (true, wasRelease, false);
    }

    /// <summary>
    /// The permanent part is loaded twice, yet each SDK is started only once. The event sent before
    /// consent reaches neither an SDK nor the waiting list.
    /// </summary>
    [Theory]
    [InlineData(false, "test-id")]
    [InlineData(true, "release-id")]
    public void TheSdksStartOnceWithTheGameAndGetNoEventBeforeConsent(bool release, string appId)
    {
        CompileConstants.RELEASE = release;
        run.Start(patch: Flags);
        run.Game.WaitFor("Accept");
        MakeReady();
        Scenes.FindFirst<Executor>()!.LoadPermanent();
        run.Host.Step(2);
        run.Game.WaitFor("Accept");
        Events.SendIapProcessing("gems", "EUR", "start", 1);
        run.Host.StepUntilPlaying();

        string[] debugMode = release ? [] : ["debug mode"];
        Assert.Equal(["check", "social", .. debugMode, $"customer {Device.UniqueId}", $"attribution {RecordingSdks.AppKey} {appId}", "start", "activate"], sdks.Calls);
        Assert.Equal(0, sdks.Attribution.Count + sdks.Analytics.Count + sdks.Social.Count + Waiting.Count);
        Assert.DoesNotContain(run.Lines, line => line.Contains(RecordingSdks.AppKey));
        run.AssertNothingReported();

        // Only now: this package cannot be read on Android.
        CompileConstants.ANDROID = true;
        new AppsFlyerManager().Init(Context.root);
        // The last call is the start, so the one before it is looked at. On Android there is no
        // app id, and the null leaves only the blank at the end.
        Assert.Equal($"attribution {RecordingSdks.AppKey} ", sdks.Calls[^2]);
    }

    [Fact]
    public void EachFlagReachesExactlyItsSdk()
    {
        PlayWithReadySdks();
        var sent = new List<string>();
        // The module's own event must fire for what it sends and for nothing else.
        AppsFlyerStatistics.OnEventSent += (name, _) => sent.Add(name);
        Events.SendPush(0, "");
        Events.SendError("");
        Events.SendTicket(0, "", "");
        Events.SendSubClaim();

        Assert.Equal(["push"], sdks.Attribution.Select(call => call.Name));
        Assert.Equal(["push"], sent);
        Assert.Equal(["error"], sdks.Analytics.Select(call => call.Name));
        Assert.Equal(["push", "ticket"], sdks.Social.Select(call => call.Name));
        Assert.Equal(["error", "ticket", "sub_claim"], Columns(Waiting, "eid"));
    }

    [Fact]
    public void EachSdkGetsTheParametersInItsOwnFormWhateverTheCulture()
    {
        PlayWithReadySdks();
        var culture = CultureInfo.CurrentCulture;
        // German writes 1.5 with a comma, so a number formatted by the current culture would show
        // up in the texts below.
        CultureInfo.CurrentCulture = CultureInfo.GetCultureInfo("de-DE");
        // The three sources overlap on purpose. Event parameters win over the common ones, as with
        // geo, and the typed arguments win over the event parameters, as with amount.
        Hub.SendEvent(new StatisticEventArgs
        {
            code = Facade.IAP_PROCESSING,
            eventParams = new() { ["user_id"] = 5, ["geo"] = "own", ["amount"] = "replaced" },
            eventArguments = new UniversalStatistics.IapProcessingStatisticsArgs { amount = 1.5f },
        });
        CultureInfo.CurrentCulture = culture;

        var texts = Assert.Single(sdks.Attribution).Parameters;
        Assert.Equal((Device.UniqueId, "English", "own", "1.5", ""), (texts["af_customer_user_id"], texts["language"], texts["geo"], texts["amount"], texts["status"]));
        var list = Assert.Single(sdks.Analytics).Parameters;
        // The analytics list keeps both values of geo, the common one first, where the
        // dictionaries of the other two hold only the last.
        Assert.Equal([("geo", ""), ("geo", "own"), ("amount", "1.5")], list.Where(pair => pair.Name is "geo" or "amount"));
        var objects = Assert.Single(sdks.Social).Parameters;
        // The social SDK gets the values with their types, not as text; only the missing status
        // becomes an empty string.
        Assert.Equal([5, SystemLanguage.English, 1.5f, ""], (object[])[objects["user_id"], objects["language"], objects["amount"], objects["status"]]);

        // Two names but one value: the pair without a value is left out.
        Installation.Service<FirebaseStatistics>().SendEventDebug("""{"name": "probe", "param": ["a", "b"], "value": ["1"]}""");
        Assert.Equal(("probe", ("a", "1")), (sdks.Analytics[1].Name, Assert.Single(sdks.Analytics[1].Parameters)));
        Installation.Service<FBStatistics>().TrackPurchase("EUR", 2, null, 3, 7);
        Assert.Equal("purchase 2 EUR [user_id, 7] [item_id, ] [revenue_usd, 3]", sdks.Calls[^1]);
    }

    /// <summary>
    /// 150 events can wait, so of 160 the first ten give way and 10 to 159 arrive in order once the
    /// SDK is ready. Analytics keeps no such list, and its events are lost.
    /// </summary>
    [Fact]
    public void WhileTheSdksStartTheNewestSocialEventsWaitAndAnalyticsEventsAreDropped()
    {
        run.Play(patch: Flags);
        for (var i = 0; i < 160; i++)
            Events.SendIapProcessing($"{i}", "", "", 0);
        MakeReady();

        Assert.Equal(Enumerable.Range(10, 150).Select(i => $"{i}"), sdks.Social.Select(call => call.Parameters["item_id"]));
        Assert.Empty(sdks.Analytics);
    }

    [Theory]
    [InlineData(true, true)]
    [InlineData(false, false)]
    public void NoSocialEventWaitsForAnSdkThatWillNeverStart(bool standalone, bool hasSdk)
    {
        CompileConstants.STANDALONE = standalone;
        // Runs after the constructor's Install, as it was subscribed later, and so can take the
        // social SDK away again.
        run.Device.Starting += () => OutsideSdks.Social = hasSdk ? sdks : null;
        run.Play(patch: Flags);
        Events.SendTicket(0, "", "");
        Assert.Equal((0, false), (FBStatistics.WaitingCount, sdks.Calls.Contains("social")));
    }

    [Fact]
    public void ErrorsReachTheCrashReporterAndWarningsDoNot()
    {
        PlayWithReadySdks();
        Exc.Report(ExcMap.RUNTIME_WARNING, "a warning");
        Exc.Report(ExcMap.RUNTIME_ERROR, "for developers", debug: true);
        Exc.Report("A_KEY_WITHOUT_A_ROW", exc: new InvalidOperationException("thrown"));
        Exc.Report(ExcMap.RUNTIME_ERROR, data: "an error");

        // Of four reports the warning and the debug one are held back. A report with an exception
        // passes on the exception, one without passes a message, whose text may span lines, hence
        // (?s). The level is Debug for the call only.
        Assert.Collection(sdks.Crashes, crash => Assert.Equal("Debug exception thrown", crash), crash => Assert.Matches("(?s)^Debug message .*an error", crash));
        Assert.Equal(SdkLogLevel.Info, sdks.LogLevel);
    }

    [Fact]
    public void SdksThatThrowCostTheCollectorNothing()
    {
        PlayWithReadySdks();
        sdks.Throws = true;
        Events.SendIapProcessing("", "", "start", 0);
        Events.SendSubClaim();

        // The numbers run on without a gap, so a throwing SDK disturbs neither the counter nor the
        // collector.
        Assert.Equal(["iap_processing 1", "sub_claim 2"], Columns(Waiting, "eid", "cmid"));

        // One report for each SDK, and one for each time that the crash reporter fails at it.
        Assert.Equal((3, 6, SdkLogLevel.Info), (sdks.Crashes.Count, run.Device.Reports.Count, sdks.LogLevel));
    }

    [Fact]
    public void SdksThatThrowAtTheirStartDoNotStopTheGame()
    {
        // Set before the start, so the very first calls to the SDKs fail already.
        sdks.Throws = true;
        run.Play(patch: Flags);
        Events.SendIapProcessing("", "", "start", 0);
        Assert.Equal((1, 0), (Waiting.Count, sdks.Attribution.Count + sdks.Analytics.Count));
    }

    [Fact]
    public void MissingDependenciesAreOneWarningAndNothingIsSent()
    {
        run.Play(patch: Flags);
        sdks.EndDependencyCheck(DependencyStatus.Unavailable);
        // The answer comes from another thread and is handled only when frames run.
        run.Await(() => run.Device.Reports.Count > 0);
        var report = Assert.Single(run.Device.Reports);
        Assert.Equal((ExcMap.RUNTIME_WARNING, "Could not resolve all Firebase dependencies: Unavailable"), (report.key, report.title));

        Events.SendError("");
        Exc.Report(ExcMap.RUNTIME_ERROR, "an error");
        Assert.Equal(0, sdks.Analytics.Count + sdks.Crashes.Count);
    }

    [Fact]
    public void AnswersForAGameThatHasEndedAreIgnored()
    {
        run.Play();
        // Fetched now, because after the reload the same question could give the new game's
        // manager.
        var core = Installation.Service<FirebaseCoreManager>();
        run.Device.Starting -= sdks.Install;
        Scenes.Load("Awake", SceneLoadMode.Single);
        run.Host.Step(2);
        // Both answers arrive only after the scene has been loaded again, when the game that asked
        // for them has ended.
        sdks.EndDependencyCheck(DependencyStatus.Available);
        sdks.EndSocialStart();
        run.Host.StepUntilPlaying();

        Assert.Equal((false, false), (core.Initialized, sdks.Calls.Contains("activate")));
        run.AssertNothingReported();
    }

    private void PlayWithReadySdks()
    {
        run.Play(patch: Flags);
        MakeReady();
    }

    /// <summary>
    /// Ends both starts in the order the tests rely on. It needs a running game that has already
    /// called the SDKs, and works once per test, since the check cannot be completed twice.
    /// </summary>
    private void MakeReady()
    {
        var core = Installation.Service<FirebaseCoreManager>();
        sdks.EndDependencyCheck(DependencyStatus.Available);
        // The result is already set on another thread, but no frame has run since, so a manager
        // that is ready now would have worked off the main thread.
        Assert.False(core.Initialized, "The check must end on the main thread.");
        sdks.EndSocialStart();
        run.Await(() => core.Initialized);
    }
}
