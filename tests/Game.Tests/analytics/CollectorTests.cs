/*
 * Drives the game against a loopback statistics server and follows events through two lists,
 * waitingEvents and sendingEvents, with their stored copies under WAITING_KEY and SENDING_KEY, to
 * the messages that the server receives. A test sets the server's reply through CollectorAnswer,
 * sends events, lets frames pass and compares columns of what arrived or still waits. Calling
 * run.Play a second time restarts the game, so that whatever it still knows comes from the disk.
 * Some tests skip the hub and fill a list, a stored string or the manager's queue directly.
 */
using System.Text.Json.Nodes;
using Clickhouse;
using ObrelEngine.Infrastructure.FileSystem;
using Quarn.Game.Tests.Content;
using Quarn.Testing;
using Statistics;
using static Clickhouse.ClickhouseEventSessionSaver;
using static Quarn.Game.Tests.Analytics.StatisticsRun;

namespace Quarn.Game.Tests.Analytics;

/// <summary>The road from the hub through the queue and the disk to the collector.</summary>
public sealed class CollectorTests
{
    /// <summary>
    /// Looked up at each use, so a test that restarts the game does not hold on to a model from
    /// before.
    /// </summary>
    private static StatisticsModel Model => ClickhouseManager.Model;

    /// <summary>
    /// Each fault must keep both pushes until the server recovers, with or without a restart in
    /// between. "OK" and "ok " come with status 200 and "503" comes with the body "ok", yet all
    /// three count as failures: status and exact text must both be right.
    /// </summary>
    [Theory]
    [InlineData("refuses", false)]
    [InlineData("is silent", false)]
    [InlineData("cuts its answer", true)]
    [InlineData("OK", false)]
    [InlineData("ok ", true)]
    [InlineData("<html>Sign in</html>", false)]
    [InlineData("503", true)]
    public void WhatAFailingServerHasMissedArrivesWithTheNextEvent(string fault, bool restart)
    {
        using var run = Playing(withServers: true);
        var address = Model.StatisticsUrl;
        // The last arm answers with the fault's own name as the body. "refuses" would land there
        // too, but its requests go to another address.
        run.Server.CollectorAnswer = () => fault switch
        {
            "is silent" => null,
            "cuts its answer" => StatisticsServer.Ok with { CutAfter = 1 },
            "503" => new ServerAnswer(503, "ok"),
            _ => new ServerAnswer(200, fault),
        };
        if (fault == "refuses")
        {
            // Disposed at the end of this block, which leaves an address where nobody listens any
            // more.
            using var gone = new LoopbackServer(_ => null);
            Model.StatisticsUrl = gone.Address;
        }

        Events.SendPush(1, "");
        Events.SendPush(2, "");
        run.AwaitInLargeSteps(() => run.Lines.Exists(line => line.Contains("[ClickHouse Logs] Sending failed: ")));
        run.AssertNothingReported();
        Assert.Single(run.Server.Events);

        // The server has to be well again before the restart or the next push, since either can
        // set off a request.
        run.Server.CollectorAnswer = () => StatisticsServer.Ok;
        Model.StatisticsUrl = address;
        if (restart)
            run.Play(User.LastSessionEndTimestamp + 1);
        Events.SendPush(3, "");
        // An event still in the waiting list is held up by the pause after the failure. After a
        // restart, or with an empty list, there is no such pause to skip.
        if (Model.waitingEvents.Count > 0 && !restart)
            run.SkipPause();
        run.Deliver();

        // An attempt that the client has given up may still reach the server.
        Assert.Equal(["1", "2", "3"], Pushes(run, "ip1").Distinct());
        // A key left behind after delivery would bring the same events back at the next start.
        Assert.False(Preferences.HasKey(WAITING_KEY) || Preferences.HasKey(SENDING_KEY));
    }

    /// <summary>
    /// Each list has its own limit. The 151 pushes are one more than the waiting list takes, so one
    /// is given up, and the full sending list must not grow beyond its 1500.
    /// </summary>
    [Fact]
    public void WhereTheServerIsNeverReachedEventsDoNotPileUp()
    {
        using var run = Playing(withServers: true);
        run.Server.CollectorAnswer = () => new ServerAnswer(200, "blocked");
        Model.sendingEvents.AddRange(Enumerable.Repeat("{}", 1500));
        for (var i = 0; i < 151; i++)
            Events.SendPush(i, "");
        Assert.Equal((1500, 150), (Model.sendingEvents.Count, Model.waitingEvents.Count));
    }

    [Fact]
    public void EventsAreOnDiskBeforeTheyArePostedAndWhenTheirFrameEnds()
    {
        using var run = Playing(withServers: true);
        // Reads the file itself, because Preferences would also show a value that has not been
        // written yet.
        string? OnDisk(string key) => (string?)JsonNode.Parse(File.ReadAllText(Path.Combine(run.Device.Data, "preferences.json")))![key];

        // With no request under way the event goes straight to the sending list. No frame is run
        // before the check, so the write must happen within the call.
        Events.SendPush(0, "posted");
        Assert.Contains("posted", OnDisk(SENDING_KEY));
        // The first request is still open, so this event stays in the waiting list, which is
        // written only at the end of the frame.
        Events.SendPush(0, "paused");
        run.Host.Step();
        Assert.Contains("paused", OnDisk(WAITING_KEY));

        run.Await(() => Model.sendingEvents.Count == 0);
        Assert.Null(OnDisk(SENDING_KEY));
        // The pause outlasts these 25 seconds but not the 6 that follow, so the second push leaves
        // the waiting list only after the second step.
        run.Host.Step(1, seconds: 25);
        Assert.Single(Model.waitingEvents);
        run.Host.Step(1, seconds: 6);
        Assert.Empty(Model.waitingEvents);
    }

    [Fact]
    public void AnyTextSurvivesTheDiskARestartAndTheWire()
    {
        // Each text holds something that could be taken for syntax on the way: the semicolon parts
        // stored messages, quotes and backslashes belong to JSON, and &, + and % have a meaning in
        // form encoding.
        string[] texts = ["a;b", "x&did=evil", "1+1 %41 100%", "\"quoted\";\\;\\\"", "Привет; мир", "};{", "two\nlines"];
        using var run = Playing(withServers: true);
        // Blocked events are stored but not sent, so what arrives after the restart has been read
        // back from the disk.
        ClickhouseDeveloperSettings.block = true;
        foreach (var text in texts)
            Events.SendPush(0, text);
        Events.SendIapProcessing("", "", "", 1e20f);
        Assert.Empty(Pushes(run, "sp1"));

        run.Play(User.LastSessionEndTimestamp + 1);
        Events.SendSubClaim();
        run.Deliver();
        Assert.Equal(texts, Pushes(run, "sp1"));
        Assert.Equal(1e20f, (float)run.Server.Events.Single(message => (string?)message["eid"] == "iap_processing")["fp1"]!);
    }

    /// <summary>
    /// Semicolons and braces inside a string do not split a message, and after a cut message the
    /// next sound one is found again: "a", a cut one and "b" give a and b. However many pieces are
    /// broken, a list costs one warning. The expected names are parted by | because a semicolon
    /// occurs in one of them.
    /// </summary>
    [Theory]
    [InlineData("""{"n":"a"};{"n":"b;{};c&d"};{"n":"e"}""", "a|b;{};c&d|e", 0)]
    [InlineData("""{"n":"a"};{"n":"cut;{"n":"b"}""", "a|b", 1)]
    [InlineData("""junk;;[1];{n:'lax'};{"n":"a"};{"n":"b"}x;{"n":""", "a", 1)]
    [InlineData("junk", "", 1)]
    public void AStoredListKeepsItsSoundMessages(string stored, string expected, int warnings)
    {
        using var run = new StatisticsRun(withServers: true);
        run.Start();
        // Planted after Start but before the game plays, while the stored lists have yet to be
        // read.
        Preferences.SetString(SENDING_KEY, stored);
        Preferences.SetString(WAITING_KEY, """{"n":"waiting"}""");
        run.Host.StepUntilPlaying();
        run.Await(() => HasSession);
        run.Deliver();

        // The order shows that the restored sending list goes out first, then the waiting list,
        // then the new session's own event.
        Assert.Equal([.. expected.Split('|', StringSplitOptions.RemoveEmptyEntries), "waiting", "session"], Columns(run.Server.Events, "n", "eid"));
        Assert.Equal(warnings, run.Lines.Count(line => line.StartsWith("[Warning]")));
    }

    /// <summary>
    /// A higher number means more important. A newcomer to a full queue replaces the oldest of its
    /// equals; without equals, it replaces the last of the least important; if all outrank it, it
    /// is dropped itself. In the third case priority 1 meets times 900 at 60 and 800 at 90, so 90
    /// goes, although position 3 is older still.
    /// </summary>
    [Fact]
    public void AFullQueueGivesUpItsLeastImportantMessage()
    {
        // All others have the usual priority, and times that rise with their position.
        (string Case, int Usual, (int At, int Priority, int Time)[] Others, int Priority, int? Replaced)[] cases =
        [
            ("equals: the oldest", 0, [(70, 0, 5)], 0, 70),
            ("equally old: the first", 0, [(70, 0, 5), (30, 0, 5)], 0, 30),
            ("only equals compete by age", 2, [(3, 3, 1), (60, 1, 900), (90, 1, 800)], 1, 90),
            ("less important: the last", 2, [(4, 1, 1), (97, 1, 2)], 3, 97),
            ("all more important", 2, [], 1, null),
        ];
        using var run = Playing();
        var manager = Installation.Service<ClickhouseManager>();
        foreach (var (name, usual, others, priority, replaced) in cases)
        {
            manager.Reset();
            // The usual times run from 100 to 249, so an entry with time 5 is older than all of
            // them. The 150 entries fill the queue exactly, and the next one forces a choice.
            var queue = Enumerable.Range(0, 150).Select(i => new StatisticEventData(usual, 100 + i)).ToArray();
            foreach (var other in others)
                queue[other.At] = new StatisticEventData(other.Priority, other.Time);
            foreach (var data in queue)
                manager.TryAddToQueue(data, "{}");

            manager.TryAddToQueue(new StatisticEventData(priority, 1000), "new");
            // IndexOf gives -1 for a message that was not stored, which is what a null in the
            // table becomes. The case's name is on both sides only to show up in a failure.
            Assert.Equal((name, replaced ?? -1, 150), (name, Preferences.GetString(WAITING_KEY).Split(';').ToList().IndexOf("new"), Model.waitingEvents.Count));
            // The flag tells of a newcomer that was turned away, not of one that took another's
            // place.
            Assert.Equal(replaced is null, ClickhouseManager.storageOverflowHappened);
        }
    }

    /// <summary>
    /// The 149 restored pushes and ticket 1 fill the queue. The frame rate is less important and is
    /// dropped, ticket 2 takes the place of push 0, and sub_claim, which outranks them all,
    /// replaces the last entry, ticket 1.
    /// </summary>
    [Fact]
    public void RestoredMessagesOutrankFrameRatesAndGiveWayFirstToTheirEquals()
    {
        using var run = Playing();
        for (var i = 0; i < 149; i++)
            Events.SendPush(i, "");
        run.Play();
        Events.SendTicket(1, "", "");
        Events.SendFps(1, 1, "full", 1);
        Events.SendTicket(2, "", "");
        Events.SendSubClaim();

        var waiting = Columns(Waiting, "eid", "ip1");
        Assert.Equal(["ticket 2", "push 1", "push 148", "sub_claim"], [.. waiting[..2], .. waiting[^2..]]);
        Assert.StartsWith($"ticket {TimeUtils.GetCurrentTime()}\npush ", Installation.Service<ClickhouseManager>().GetAllEvents());
    }

    [Fact]
    public void ARestartDuringARequestLosesNothingAndIgnoresItsAnswer()
    {
        using var run = Playing(withServers: true);
        using var answering = new ManualResetEventSlim();
        var arrived = false;
        run.Server.CollectorAnswer = () =>
        {
            arrived = true;
            // The limit keeps a failed test from blocking the server's thread for good.
            answering.Wait(TimeSpan.FromMinutes(1));
            return new ServerAnswer(200, "ok");
        };
        Events.SendPush(1, "");
        Events.SendPush(2, "");
        run.Await(() => arrived);
        run.Lines.Clear();

        // The root, on whose frames the request runs, stays.
        var before = Hub;
        Scenes.FindFirst<Executor>()!.LoadPermanent();
        // The handler that is already running keeps its own reply; this one serves only later
        // requests.
        run.Server.CollectorAnswer = () => StatisticsServer.Ok;
        answering.Set();
        run.Host.StepUntilPlaying();
        // Gives the late answer time to come in, without which the check for log lines would prove
        // little.
        run.Host.Step(60);
        Assert.NotSame(before, Hub);
        Assert.DoesNotContain(run.Lines, line => line.Contains("[ClickHouse Logs]"));

        Events.SendPush(3, "");
        run.Deliver();
        Assert.Equal(["1", "2", "3"], Pushes(run, "ip1"));
        run.AssertNothingReported();
    }

    [Fact]
    public void ATestersDeviceIdIsSentFromTheNextStartOn()
    {
        using var run = Playing(withServers: true);
        SetDidController.UpdateDid();
        Assert.Matches($@"^\d\d?_{TimeUtils.GetCurrentTime()}$", User.OverridenDid);
        Events.SendSubClaim();
        run.Deliver();
        // The new id is stored already, but this session goes on with the one it started with.
        Assert.Equal(Device.UniqueId, run.Server.Batches.Last().DeviceId);

        run.Play(User.LastSessionEndTimestamp + 1);
        Events.SendSubClaim();
        run.Deliver();
        Assert.Equal(User.OverridenDid, run.Server.Batches.Last().DeviceId);
    }

    [Fact]
    public void TheDevelopersLogShowsEveryStepButNoToken()
    {
        // No frame rates: after a slow server's answers the second start would send one, too.
        using var run = Playing(withServers: true, patch: """{"universal_statistics_settings": {"1": {"fps_event_interval": 0}}}""");
        // Keeps the first purchase on the disk, so that a token restored from there must be masked
        // in the log as well.
        ClickhouseDeveloperSettings.block = true;
        Events.SendIap(1, "gems", "EUR", "secret-of-the-last-run", "order-1", 0.5f);
        run.Start(User.LastSessionEndTimestamp + 1);
        run.Await(GameRun.IsPlaying);
        run.Host.Step();

        StatisticsDeveloperSettings.log = true;
        ClickhouseManager.SwitchClickhouseLogs();
        Events.SendIap(2, "gems", "EUR", "secret;+token", "order-2", 1.5f);
        run.Deliver();

        var log = string.Join('\n', run.Lines);
        Assert.DoesNotContain("secret", log);
        // The server gets both tokens in full; only the log hides them.
        Assert.Equal(["secret-of-the-last-run", "secret;+token"], Columns(run.Server.Events.Skip(1), "sp3"));
        Assert.Matches(@"\[StatisticsLog\]:iap; baseParams:event_name: iap, event_id: 3, .* eventParams: payments: 2, item_id: gems, currency: EUR, validation_token: \*\*\*, order_id: order-2, amount: 1.5", log);
        Assert.Contains("[ClickHouse Logs] Adding new event iap. Params: \n<eid = iap> \n<cmid = 3> \n", log);
        Assert.Contains("\n<sp3 = ***> \n<sp4 = order-2> \n<fp1 = 1.5> ", log);
        Assert.Contains("[ClickHouse Logs] Added straight to queue. Queue size 1", log);
        Assert.Contains("[ClickHouse Logs] Sending 2 events", log);
        // The body writes the semicolon and the plus as JSON escapes, so the second token has to
        // be replaced in that form to match the masked log line.
        var body = run.Server.Batches.Last().Body.Replace("secret-of-the-last-run", "***").Replace(@"secret\u003b\u002btoken", "***");
        Assert.Contains($"[ClickHouse Logs] Sending {body} at {Model.StatisticsUrl}", log);
        Assert.Contains("[ClickHouse Logs] Sending complete", log);
    }

    [Fact]
    public void APackThatIsNotInTheBuildTellsOfItsDownload()
    {
        const string file = "content/later/moss+ember.txt";
        using var run = new StatisticsRun(withServers: true);
        var listPath = Path.Combine(run.Device.Package, AssetsModel.GetFileName());
        var list = JsonNode.Parse(File.ReadAllText(listPath))!;
        // The file is listed and served but not put into the package, so it can only come by
        // download.
        list["assets"]!.AsArray().Add(new JsonObject { ["k"] = 2, ["p"] = file });
        File.WriteAllText(listPath, list.ToJsonString());
        run.Device.Served[file] = [1, 2, 3];

        run.Play(patch: """{"content_pack": {"2": {"id": 2, "level": 4, "sort": 2}}}""");
        run.Await(() => User.CommandIndex == 4);
        run.Deliver();
        var downloads = run.Server.Events.Where(message => (string?)message["eid"] == "file_download");
        Assert.Equal(
            [$"{ContentPackFileStatus.StartBackground} 2 4 {file}", $"{ContentPackFileStatus.Complete} 2 4 {file}"],
            Columns(downloads, "ip1", "ip2", "ip3", "sp1"));
    }

    /// <summary>
    /// Picks the pushes out of all that the server received, in order of arrival, so that session
    /// and other events do not disturb a comparison.
    /// </summary>
    private static string[] Pushes(StatisticsRun run, string key) => Columns(run.Server.Events.Where(message => (string?)message["eid"] == "push"), key);
}
