/*
 * Plays visits of one player against a StatisticsServer and checks which requests and messages
 * arrive, in which order and with which session numbers. StatisticsRun starts the game at a chosen
 * time, so an absence is just a later start on the same device. Because the server answers in real
 * time while the game has its own clock, the tests use Await and Deliver to let answers in before
 * they compare. Other tests take the servers away or change their addresses, and then look at the
 * queues, the log and the stored preferences.
 */
using System.Text.Json.Nodes;
using Clickhouse;
using ObrelEngine;
using ObrelEngine.Utils;
using Quarn.Game.Tests.Content;
using Quarn.Testing;
using Statistics;
using UniversalStatistics;
using static Quarn.Game.Tests.Analytics.StatisticsRun;

namespace Quarn.Game.Tests.Analytics;

/// <summary>What the servers hear of a player who comes, plays and returns.</summary>
public sealed class SessionTests
{
    [Fact]
    public void ThreeVisitsMakeTwoSessionsAndNothingIsSentBeforeConsent()
    {
        using var run = new StatisticsRun(withServers: true);
        run.Start();
        run.Game.Click("Accept");
        run.Device.AwaitCheck();
        run.Game.Wait(5);
        // Accepting the terms is not enough: until Continue is clicked, the version file is the
        // only thing asked for. Distinct allows for repeated checks.
        Assert.Equal([LoadVersionTask.COMMON_VERSION_INFO_FILE_NAME], run.Device.Requests.Distinct());

        run.Game.Click("Continue");
        run.Game.WaitFor("Play");
        run.Await(() => run.Server.Events.Count > 0);
        var start = User.RegistrationTimestamp;
        // Registration happens after Continue and not at the launch, so at least the five seconds
        // waited above lie before it.
        Assert.InRange(start, FirstStart + 5, FirstStart + 40);
        // The whole body is compared, so the names and order of the columns are fixed here. The
        // opening message has duration 0 in ip1 and 1 in ip2 for an active session.
        Assert.Equal(
            $$"""events=[{"eid":"session","cmid":1,"t":{{start}},"reg":{{start}},"pr":"test","pl":"android","c":"DE","v":"{{VersionModel.buildVersion}}","lc":1,"d":"{{Device.Model}}","sid":1,"cs":"menu","ps":"","sp5":"","ip1":0,"ip2":1}]&did={{Device.UniqueId}}""",
            Assert.Single(run.Server.Batches).Body);

        run.Game.Click("Play");
        run.Game.Do(run.Game.Player.Swallow(3));
        // Read before Settings opens, because the later frame rate message must name this screen
        // as the previous one, in ps.
        var playing = Installation.Service<ICurrentScreenData>().CurrentScreen;
        run.Game.Click("Settings");
        // Each round is one second of play at 20 frames per second. Waiting for the collector in
        // each round keeps the game's clock from running ahead of a server that needs real time to
        // confirm.
        for (var second = 0; second < 310; second++)
        {
            run.Host.Step(20, seconds: 0.05f);
            run.Await(() => ClickhouseManager.Model.sendingEvents.Count == 0);
        }

        // The samples at the end of this run are the next one's postback.
        run.Host.Step(200);
        var end = User.LastSessionEndTimestamp;
        // The end of the session is kept up to date during play; nobody has quit here, and it is
        // at most three seconds old.
        Assert.InRange(TimeUtils.GetCurrentTime() - end, 0, 3);
        Assert.Contains(playing, (string[])["play", "build"]);
        Assert.Equal(["session 1 1 menu ", $"fps 2 1 options {playing} full"], Columns(run.Server.Events, "eid", "cmid", "sid", "cs", "ps", "sp1"));
        Assert.InRange((int)run.Server.Events[1]["ip1"]!, 19, 20);
        Assert.InRange((float)run.Server.Events[1]["fp1"]!, 20, 30);
        run.AssertNothingReported();

        // Two minutes away is less than five, so the session goes on: message 3 still has session
        // 1, and no session message comes with it.
        run.Play(end + 120);
        run.Deliver();
        run.Game.Wait(3);
        Assert.Equal(["fps 3 1 postback"], Columns(run.Server.Events.Skip(2), "eid", "cmid", "sid", "sp1"));
        Assert.True(User.LastSessionEndTimestamp > end + 120);
        end = User.LastSessionEndTimestamp;

        // One second more than five minutes ends the session. Only now is the old one closed, by a
        // message that carries its last end as time and end minus start as duration, with 0 in
        // ip2. The new session 2 follows with duration 0 and 1 in ip2. Message 4 is skipped
        // unchecked.
        run.Play(end + 301);
        run.Deliver();
        Assert.Equal(
            [$"session 5 1 {end} {end - start} 0", $"session 6 2 {User.LastSessionStartTimestmp} 0 1"],
            Columns(run.Server.Events.Skip(4), "eid", "cmid", "sid", "t", "ip1", "ip2"));
        Assert.Equal(start, User.RegistrationTimestamp);
        // Three starts need one request, since the country is kept with the player.
        Assert.Single(run.Server.CountryRequests);
        run.AssertNothingReported();
    }

    [Theory]
    [InlineData(300, 1)]
    [InlineData(301, 2)]
    public void ASessionOutlastsAnAbsenceOfFiveMinutes(int absence, int session)
    {
        using var run = Playing(withServers: true);
        // The end is read before Start closes the running game. An absence of exactly 300 seconds
        // keeps session 1, and 301 begins session 2.
        run.Start(User.LastSessionEndTimestamp + absence);

        // The game loads within one second of its clock.
        run.Await(GameRun.IsPlaying);
        // HasSession is not waited for: the country is known from the first run, so no server has
        // to answer first.
        Assert.Equal((true, session), (HasSession, User.SessionIndex));
    }

    [Theory]
    [InlineData(200, "error")]
    [InlineData(200, "<html>Sign in</html>")]
    [InlineData(404, "DE")]
    public void ACountryThatIsNotToldHoldsUpNoSessionAndIsAskedForAgain(int status, string answer)
    {
        using var run = new StatisticsRun(withServers: true);
        run.Server.CountryAnswer = () => new ServerAnswer(status, answer);
        run.Play();
        run.Await(() => HasSession);
        run.Deliver();
        // The line begins with a space because the column c is there but empty: the answer was
        // refused, and the session began without a country.
        Assert.Equal([" 1"], Columns(run.Server.Events, "c", "sid"));

        run.Server.CountryAnswer = () => new ServerAnswer(200, "FR");
        run.SkipPause();
        run.Await(() => User.Geo == "FR");
        // The session index is still 1, so a country that comes late is taken into the running
        // session and begins no new one.
        Assert.Equal((1, 2), (User.SessionIndex, User.CommandIndex));
        run.AssertNothingReported();
    }

    [Fact]
    public void VersionInformationThatComesLateAndOftenAsksForTheCountryOnce()
    {
        using var run = new StatisticsRun(withServers: true);
        using var answering = new ManualResetEventSlim();
        // Holds the answer back until the test sets the event, so the request stays open while
        // more version checks run. The minute is a limit that keeps a failing test from hanging.
        run.Server.CountryAnswer = () => answering.Wait(TimeSpan.FromMinutes(1)) ? new ServerAnswer(200, "DE") : null;
        run.Device.Serve(Installation.Naming(Installation.Packaged));
        run.Play();
        run.Device.AwaitCheck();
        Assert.False(HasSession);

        run.Device.ServeStatistics();
        CheckVersion();
        CheckVersion();
        // An open request holds the session back, unlike a refused answer, and the two checks
        // meanwhile must not ask a second time.
        Assert.False(HasSession);
        answering.Set();
        run.Await(() => HasSession);
        CheckVersion();
        run.Deliver();
        Assert.Equal(["session DE"], Columns(run.Server.Events, "eid", "c"));
        Assert.Single(run.Server.CountryRequests);

        void CheckVersion()
        {
            var checker = Installation.Service<OnlineChecker>();
            checker.Update(false);
            // Waiting for the end of the check makes the calls run one after another instead of
            // overlapping.
            run.Await(() => !checker.IsChecking);
        }
    }

    [Fact]
    public void TheOfflineModeAsksTheBuiltInHost()
    {
        using var run = new StatisticsRun(withServers: true);
        run.Device.Serve(null);
        run.Start();
        run.Game.Click("Accept");
        // The configuration belongs to the running game, so it is changed after Start, and before
        // Continue lets the country be asked for.
        var addresses = ProjectConfigs.Get<ServerConfig>()!.GetData()!;
        addresses.apiURL = addresses.contentURL;
        Installation.Service<OnlineModel>().mode = OnlineModel.Mode.Offline;
        run.Game.Click("Continue");
        run.Await(() => GameRun.IsPlaying() && HasSession);
        Assert.Equal("DE", User.Geo);
    }

    [Fact]
    public void AddressesThatOthersCanReadCountAsEmpty()
    {
        using var run = new StatisticsRun(withServers: false);
        // The handler changes the address while the game starts, so the statistics modules find it
        // already in place.
        run.Device.Starting += () => ProjectConfigs.Get<ServerConfig>()!.GetData()!.statisticsURL = "http://collector.invalid/events";
        run.Play();
        for (var i = 0; i < 2; i++)
            Installation.Service<VersionModel>().SetVersionInfo(new ContentVersionInfo { api_url = "http://api.invalid/public/api.php" });
        Events.SendSubClaim();

        // One line for the statistics address and one for the other, although the latter is given
        // twice: a repeated address is not logged again.
        Assert.Equal(2, run.Lines.Count(line => line.Contains("neither https")));
        // The message is kept in the waiting queue, and none moves on to be sent.
        Assert.Equal((1, 0), (Waiting.Count, ClickhouseManager.Model.sendingEvents.Count));
        run.AssertNothingReported();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheShippedGameSendsAndReportsNothing(bool release)
    {
        using var run = new StatisticsRun(withServers: false);
        // RELEASE is static and shared with other tests, so the finally block must put it back
        // even when an assertion fails.
        var before = CompileConstants.RELEASE;
        CompileConstants.RELEASE = release;
        try
        {
            run.Play();
            run.Game.Click("Play");
            run.Game.Do(run.Game.Player.Swallow(3));
            run.Game.LoseBase();
            run.Game.GoOn();
            // One frame for each second of the interval, each slightly longer than a second, so
            // the sum passes the interval: 100 frames would make 101 seconds.
            run.Host.Step(Installation.Permanent.content!.Get<UniversalStatisticsSettingsEntry>(1)!.FpsEventInterval, seconds: 1.01f);
            run.Host.Quit();
        }
        finally
        {
            CompileConstants.RELEASE = before;
        }

        run.AssertNothingReported();
        Assert.DoesNotContain(run.Lines, line => line.Contains("Sending") || line.Contains("HttpTask"));
        var preferences = JsonNode.Parse(File.ReadAllText(Path.Combine(run.Device.Data, "preferences.json")))!.AsObject();
        Assert.False(preferences.ContainsKey("clickhouse_sending_events"));
        // The preference is a string that itself holds JSON, hence the second parse, and it must
        // be a single message to parse as one object. Session and registration are 0, because
        // without servers no session has begun.
        Assert.Equal(["fps 0 0"], Columns([JsonNode.Parse((string)preferences["clickhouse_waiting_events"]!)!.AsObject()], "eid", "sid", "reg"));
    }

    [Fact]
    public void TheLoadersRunInTheOrderThatTheyRelyOn()
    {
        using var run = Playing();
        // The order is compared, not just the set. Full names are needed since FacebookLoader and
        // UniversalStatisticsLoader each occur in two namespaces.
        Assert.Equal(
            [
                "Statistics.StatisticsLoader", "IDFA.IdfaLoader", "GameSettingsCommon.GameSettingsLoader", "QuarnStatistics.QuarnStatisticsDeatails",
                "FirebaseModule.FacebookLoader", "FacebookModule.FacebookLoader", "Clickhouse.ClickhouseLoader", "AppsFlyerPlugin.AppsflyerLoader",
                "UniversalStatistics.UniversalStatisticsLoader", "UniversalGameStatistics.UniversalGameStatisticsLoader",
                "QuarnStatistics.QuarnStatisticsLoader", "UniversalGameStatistics.UniversalStatisticsLoader",
            ],
            AssemblyScannerUtils.CreateInstances<IPluginLoader>(Context.root.assemblyScanner).Select(loader => loader.GetType().FullName));
    }
}
