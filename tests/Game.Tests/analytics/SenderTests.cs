/*
 * Checks that what happens in the game reaches the statistics hub as named events and the
 * collector's queue as messages with the right columns. The tests start a StatisticsRun without
 * servers, so messages stay in Waiting and can be read there. They call the senders directly, or
 * play until a sender acts by itself. Listen shows events as the hub raises them, and Columns
 * picks values out of the queued messages. The ad tests go through WithAdNetwork, which puts the
 * nested AdNetwork in place before the ads controller is created.
 */
using Ads;
using AdsContent;
using AdsGameLogic;
using Quarn.Game.Tests.Content;
using Quarn.Game.Tests.Level;
using SharedModel;
using Statistics;
using UniversalGameStatistics;
using UniversalStatistics;
using static Quarn.Game.Tests.Analytics.StatisticsRun;
using GameFacade = UniversalGameStatistics.UniversalGameStatistics;

namespace Quarn.Game.Tests.Analytics;

/// <summary>What happens in the game becomes events with the parameters that the servers expect.</summary>
public sealed class SenderTests
{
    /// <summary>
    /// The id under which Give and Money find the resource whose balance a ticket event carries.
    /// </summary>
    private const int Ticket = 4;

    [Fact]
    public void EachEventHasItsReadableKeysAndItsColumns()
    {
        using var run = Playing();
        var game = Installation.Service<GameFacade>();
        (Action Send, string Readable, string Columns)[] cases =
        [
            (() => Events.SendPurchase("a", "b", "c", "d"), "purchase order_id=a item_id=b category=c resource_name=d", "sp1=a sp2=b sp3=c sp4=d"),
            (() => Events.SendSession(7, 8, 1), "session timestamp=7 duration=8 active=1", "ip1=8 ip2=1"),
            (() => Events.SendPush(1, "a"), "push time_to_open=1 push_id=a", "ip1=1 sp1=a"),
            (() => Installation.Service<ErrorStatisticsSender>().HandleExceptionReceived(new ExceptionArgs("KEY", "a")), "error error_id=a", "sp3=a"),
            (() => Events.SendAdmon(2, 1, "a", "b", null), "admon quantity=2 completion_flag=1 format=a reward_type=b reward_name=", "ip1=2 ip2=1 sp1=a sp3=b sp4="),
            (() => Events.SendTicket(1, "a", "b"), "ticket balance=1 reward_type=a reward_name=b", "ip1=1 sp3=a sp4=b"),
            (() => Events.SendIapProcessing("a", "b", "c", 2), "iap_processing item_id=a currency=b status=c amount=2", "sp1=a sp2=b sp3=c fp1=2.0"),
            (() => Events.SendIap(1, "a", "b", "c", "d", 2), "iap payments=1 item_id=a currency=b validation_token=c order_id=d amount=2", "ip1=1 sp1=a sp2=b sp3=c sp4=d fp1=2.0"),
            (() => Events.SendFps(1, 3, "a", 2), "fps min_fps=1 max_fps=3 type=a avg_fps=2", "ip1=1 ip2=3 sp1=a fp1=2.0"),
            (() => Events.SendSubscription("a", "b"), "subscription status=a sub_period_end=b", "sp1=a sp2=b"),
            (() => game.SendResource(-1, 2, "a", "b"), "resource amount=-1 initial_balance=2 name=a causing_event_id=b", "ip1=-1 ip2=2 sp1=a sp2=b"),
            (Events.SendSubClaim, "sub_claim", ""),
            (game.SendTutor, "tutor", ""),
        ];
        // Listening begins only after the start, so the last entry is the event that the current
        // case has just sent.
        var raised = Listen();
        foreach (var (send, readable, columns) in cases)
        {
            send();
            var (name, args) = raised[^1];
            // The order of the parameters counts too. A null value prints as nothing, so the null
            // reward name of admon gives "reward_name=".
            Assert.Equal(readable, string.Join(' ', args.eventParams!.Select(pair => $"{pair.Key}={pair.Value}").Prepend(name)));
            // The common columns end with sp5, so everything up to and including it is dropped and
            // only the event's own columns remain: two for subscription, none for sub_claim.
            Assert.Equal(columns, string.Join(' ', Waiting[^1].SkipWhile(pair => pair.Key != "sp5").Skip(1).Select(pair => $"{pair.Key}={pair.Value}")));
        }
    }

    [Fact]
    public void CompletedAdsAreCountedAndThoseOfTheFirstDayHaveMilestones()
    {
        using var run = WithAdNetwork(out var network);
        var sender = Installation.Service<AdsStatisticsSender>();
        (sender.rewardType, sender.rewardName) = ("shop", "gems");
        network.ShowAd(AdUnit.Rewarded);
        network.ShowAd(AdUnit.Interstitial);
        // The rewarded ad leaves two admon messages, 0 0 before it is completed and 1 1 after,
        // while the interstitial leaves only the completed one. A milestone comes before the admon
        // that reaches it. It shows its name alone because Columns leaves out keys that a message
        // lacks. The last line ends in a space because sp4 is there but empty: an interstitial
        // carries no reward name, although the sender still has "gems".
        Assert.Equal(
            ["admon 0 0 Rewarded shop gems", "first_day_admons_1", "admon 1 1 Rewarded shop gems", "first_day_admons_2", "admon 2 1 Interstitial shop "],
            Columns(Waiting, "eid", "ip1", "ip2", "sp1", "sp3", "sp4"));

        var milestones = new List<string>();
        // The index is read at the moment of the event, so "3 first_day_admons_3" also shows that
        // the ad was counted before its milestone was raised.
        Hub.EventRequested += (name, _, _) => milestones.AddRange(name == "admon" ? [] : [$"{User.AdsIndex} {name}"]);
        // Two ads are counted already, so the loop passes 3 to 20 and meets the milestones 3, 5,
        // 7, 10 and 15, with none after that.
        while (User.AdsIndex < 20)
            network.ShowAd(AdUnit.Interstitial);
        Assert.Equal(((int[])[3, 5, 7, 10, 15]).Select(count => $"{count} first_day_admons_{count}"), milestones);
        run.AssertNothingReported();

        (sender.rewardType, sender.rewardName) = ("level_reward_multiply", "");
        // An empty reward name is reported for this reward type, yet the ad still counts: the
        // index goes from 20 to 21.
        network.ShowAd(AdUnit.Rewarded);
        Assert.Equal(("WRONG ads reward name. Check logs!", 21), (Assert.Single(run.Device.Reports).title, User.AdsIndex));
    }

    [Theory]
    [InlineData(86_400, true)]
    [InlineData(86_401, false)]
    public void TheFirstDayEndsAfter24Hours(int seconds, bool hasMilestone)
    {
        using var run = WithAdNetwork(out _);
        // 86,400 seconds are exactly 24 hours and still belong to the first day; one second more
        // does not. Start and Await are used instead of Play because Await's tiny steps hardly
        // move the clock away from that border.
        run.Start(User.RegistrationTimestamp + seconds);
        run.Await(GameRun.IsPlaying);
        var raised = Listen();
        Installation.Service<AdsStatisticsSender>().Send(new AdmonStatisticsArgs { completionFlag = 1 });
        // The milestone is raised ahead of its admon, so the first event decides; after the first
        // day that is the admon itself.
        Assert.Equal(hasMilestone, raised[0].Name == "first_day_admons_1");
    }

    [Fact]
    public void ATicketEventTellsTheBalanceAndNeedsItsSettings()
    {
        using var run = Playing();
        var sender = Installation.Service<AdsStatisticsSender>();
        (sender.rewardType, sender.rewardName) = ("shop", "gems");
        run.Game.Give(Ticket, 3);
        sender.SendTickets();
        // Without its settings the second call queues no message and leaves one report instead, so
        // one ticket line remains below.
        Installation.Permanent.content!.GetMap<CommonAdsSettingsEntry>().Clear();
        sender.SendTickets();

        Assert.Equal([$"ticket {run.Game.Money(Ticket)} shop gems"], Columns(Waiting, "eid", "ip1", "sp3", "sp4"));
        Assert.Equal(ExcMap.CONTENT_MISSING_DATA, Assert.Single(run.Device.Reports).key);
    }

    [Fact]
    public void ThePaymentsIntoAPlotBecomeOneEventAfterThreeQuietSecondsOfPlay()
    {
        using var run = Playing();
        var game = run.Game;
        game.JumpTo(1);
        game.Click("Play");
        // The sender is added before any resource changes, so it sees the gift and the payments
        // from the start.
        Installation.Permanent.shared.Add<MoneyChangeSender>();
        Events.SendPush(0, "");
        Events.SendSubClaim();
        Events.SendPush(0, "");
        game.Give(Playthrough.Moss, 10);
        // The three events sent above fill the first places of the queue and are skipped.
        string[] Changes() => Columns(Waiting.Skip(3), "eid", "ip1", "ip2", "sp1", "sp2");
        Assert.Equal(["resource 10 0 GreenSphere 2"], Changes());

        game.PutPitAt(game.Plot(201).Position);
        game.WaitUntil(() => game.Grade("left") == 1);
        // Ten seconds in the settings window do not count as quiet time, so there is still only
        // the event of the gift. After three more seconds of play the payments arrive as one sum:
        // 8 paid from a balance of 10.
        game.Click("Settings");
        game.Wait(10);
        game.Click("Close");
        Assert.Single(Changes());
        game.Wait(3);
        Assert.Equal("resource -8 10 GreenSphere 2", Assert.Single(Changes().Skip(1)));
    }

    [Fact]
    public void TheFrameRateIsSentForEachIntervalAndTheLastOneAtEveryStart()
    {
        const string patch = """{"universal_statistics_settings": {"1": {"fps_event_interval": 20}}}""";
        using var run = Playing(patch: patch);
        // The frame rate is set by the length of a step: 1/64 of a second makes 64 frames per
        // second. The 5000 steps are only a limit, 78 seconds at that rate.
        void PlayUntilEvent(int count, int fps) => Assert.True(run.Host.StepUntil(() => Waiting.Count == count, 5000, 1f / fps));
        PlayUntilEvent(1, 64);
        // Six seconds at 32 frames and about 14 at 16 fill the interval of 20 seconds. That makes
        // 192 + 224 = 416 frames, an average of about 20.8, which the range below allows for.
        run.Host.Step(6 * 32, 1f / 32);
        PlayUntilEvent(2, 16);
        Assert.Equal("full 16 32", Columns(Waiting, "sp1", "ip1", "ip2")[1]);
        Assert.InRange((float)Waiting[1]["fp1"]!, 20, 22);
        // Seven seconds do not fill the interval, so no full event comes; these samples are sent
        // as a postback at the next start.
        run.Host.Step(7 * 8, 1f / 8);

        // The second run is too short for a sample of its own.
        run.Play(patch: patch);
        run.Play(patch: patch);
        // An interval of 0 turns the event off: neither this start nor the 30 seconds after it add
        // a message, so the two postbacks come from the two starts before.
        run.Play(patch: patch.Replace("20", "0"));
        run.Host.Step(30, seconds: 1);
        Assert.Equal(["postback 8 8", "postback 8 8"], Columns(Waiting.Skip(2), "sp1", "ip1", "ip2"));
    }

    /// <summary>A player who has just registered, in a game whose ads controller is older than the ads sender.</summary>
    private static StatisticsRun WithAdNetwork(out AdNetwork network)
    {
        var run = new StatisticsRun(withServers: false);
        run.Start();
        run.Game.WaitFor("Accept");
        // The order matters: the alias must exist before the next line has the controller created,
        // and that must happen before the game loads on and creates the ads sender.
        network = Installation.Permanent.shared.AddAlias<AdNetwork, IAdPluginController>();
        Installation.Service<AdsGameController>();
        run.Host.StepUntilPlaying();
        // Without servers no session begins by itself and the registration time stays 0. The
        // command supplies it, and the first day is counted from there.
        Installation.Service<ISharedCommandsManager>().Add(new StartSessionCommand("1.0.0"));
        return run;
    }

    private sealed class AdNetwork : AdPluginControllerBase
    {
        public override void LoadInterstitial()
        {
        }

        protected override void OnInitPlugin() => IsInitialized = true;

        protected override bool IsAdLoaded(AdUnit unit) => true;

        /// <summary>
        /// All three callbacks run at once, for interstitials too, so an ad is over when ShowAd
        /// returns and no frames need to be stepped.
        /// </summary>
        protected override void PluginShowAd(AdUnit unit)
        {
            OnOpen(unit);
            OnRewarded(unit);
            OnClosed(unit);
        }
    }
}
