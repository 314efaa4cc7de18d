/*
 * Checks what the hub does between a request to send an event and its delivery to subscribers:
 * whether the event passes, under which name, and with which number. Most tests run without a
 * server and read the messages left in the waiting list, the events caught by Listen, or the
 * reports on the device. A second run.Play is a restart that keeps the stored keys and the
 * counter. The nested generators and their scanner serve one test, which registers them through a
 * context of its own.
 */
using BramselCommon;
using ObrelEngine.Utils;
using Purchasing;
using Quarn.Game.Tests.Content;
using Statistics;
using StatisticsModule;
using static Quarn.Game.Tests.Analytics.StatisticsRun;
using Facade = UniversalStatistics.UniversalStatistics;

namespace Quarn.Game.Tests.Analytics;

/// <summary>Which events the hub lets through, and under which name and number.</summary>
public sealed class HubTests
{
    /// <summary>
    /// Its value is 34, which the stored keys, report titles and JSON patches below spell out as a
    /// literal.
    /// </summary>
    private const int Tutor = UniversalGameStatistics.UniversalGameStatistics.TUTOR;

    /// <summary>
    /// The first run lets two events through, numbered 1 and 2; the repeat and the unknown 999 use
    /// up no number. After the restart both keys still block, so "3" becomes number 3, and once the
    /// keys are dropped the plain event passes again as number 4.
    /// </summary>
    [Fact]
    public void DroppedEventsTakeNoNumberAndNumberAndOnceOnlyKeysOutliveARestart()
    {
        using var run = Playing();
        Hub.SendEvent(Tutor, impossibleToSendTwice: true);
        Hub.SendEvent(Tutor, impossibleToSendTwice: true);
        Hub.SendEvent(999, impossibleToSendTwice: true);
        Hub.SendEvent(Tutor, "tutor_3", impossibleToSendTwice: true);
        // An event without a name of its own is remembered by its id, a named one by its name. The
        // unknown 999 leaves no key.
        Assert.Equal(";34;tutor_3", Preferences.GetString("reported_statistics"));
        var report = Assert.Single(run.Device.Reports);
        Assert.Equal(ExcMap.RUNTIME_WARNING, report.key);
        Assert.StartsWith($"GetName 999 Not contained in {string.Join(',', Installation.Permanent.content!.GetMap<StatEventsEntry>().Keys)}", report.title);

        run.Play();
        Hub.SendEvent(Tutor, impossibleToSendTwice: true);
        Hub.SendEvent(Tutor, "tutor_3", impossibleToSendTwice: true);
        // "3" is part of both stored keys, so it passes only if keys are compared whole.
        Hub.SendEvent(Tutor, "3", impossibleToSendTwice: true);
        Hub.DropSavedEvents();
        Hub.SendEvent(Tutor, impossibleToSendTwice: true);
        Assert.Equal(["tutor 1", "tutor_3 2", "3 3", "tutor 4"], Columns(Waiting, "eid", "cmid"));
    }

    [Fact]
    public void WithoutItsTableTheHubDropsAllAndWarnsOnlyOfOnceOnlyEvents()
    {
        using var run = Playing();
        Installation.Permanent.content!.tables.Remove(typeof(StatEventsEntry));
        Events.SendSubClaim();
        Hub.SendEvent(Tutor, impossibleToSendTwice: true);

        Assert.Equal("Try SendEvent 34 Not initialized", Assert.Single(run.Device.Reports).title);
        // The failed event is not marked as sent, so it has not used up its one chance.
        Assert.Equal((0, 0, false), (Waiting.Count, User.CommandIndex, Hub.WasSent(Tutor)));
    }

    [Fact]
    public void ASubscriberThatThrowsConcernsNobodyElse()
    {
        using var run = Playing();
        Hub.EventRequested += (_, _, _) => throw new InvalidOperationException();
        Hub.IapEventRequested += _ => throw new InvalidOperationException();
        // Subscribed after the handler that throws, as is the one for purchases below. In a plain
        // delegate call the exception would keep both from being reached.
        var raised = Listen();
        IProductHolder? bought = null;
        Hub.IapEventRequested += product => bought = product;

        var gems = new StubProductHolder("gems", "$1", 1, "Gems");
        Events.SendSubClaim();
        Installation.Service<StatisticsSender>().SendPurchase(gems);
        // The purchase goes out through IapEventRequested and so is missing from the raised
        // events, but it takes a number like the other.
        Assert.Equal((1, 2, gems), (raised.Count, User.CommandIndex, bought));
        Assert.Equal([ExcMap.SAFE_INVOKE_ERROR, ExcMap.SAFE_INVOKE_ERROR], run.Device.Reports.Select(report => report.key));
    }

    /// <summary>
    /// The counter moves on only after the subscribers have run. The inner event therefore also
    /// reads 1, then both advance the counter to 2, and the next event gets 3.
    /// </summary>
    [Fact]
    public void AnEventSentInsideAnotherSharesItsNumber()
    {
        using var run = Playing();
        Hub.EventRequested += (_, args, _) =>
        {
            // The inner error raises this handler again; without the check it would send errors
            // without end.
            if (args.code == Facade.SUB_CLAIM)
                Events.SendError("inner");
        };
        Events.SendSubClaim();
        Events.SendError("next");
        Assert.Equal(["1", "1 inner", "3 next"], Columns(Waiting, "cmid", "sp3"));
    }

    [Fact]
    public void AGalleryHasNoHubAndItsSendersStayQuiet()
    {
        using var run = new StatisticsRun(withServers: false);
        Context? permanent = null;
        run.Device.Starting += () => Scenes.FindFirst<Executor>()!.InPlaceOfLevels = context => permanent = context;
        run.Start();
        run.Device.StepUntil(() => permanent is not null);

        Events.SendIap(1, "gems", "EUR", "token", "order", 1);
        Installation.Service<StatisticsSender>().SendPurchase(new StubProductHolder("gems", "$1", 1, "Gems"));
        Installation.Service<UniversalGameStatistics.AdsStatisticsSender>().SendTickets();
        // allowLazy is off so that the question itself does not create the controller.
        Assert.Null(permanent!.GetSharedObject<StatisticsController>(allowLazy: false));
        run.AssertNothingReported();
    }

    /// <summary>
    /// For the tutor event the values 0, 1, 3, 2, 2, 9 send each variant once, as soon as it is
    /// reached: 0 at once, 2 and 3 together at 3, and 5 at 9. For push only the exact value counts,
    /// and it may repeat, so both 2s send. 999 has no variants and stays silent.
    /// </summary>
    [Fact]
    public void GeneratorsSendTheVariantsThatAValueHasReached()
    {
        using var run = Playing(patch: """
            {"generated_events": {
              "1": {"id": 1, "statistic_event_id": 34, "data": "0"}, "2": {"id": 2, "statistic_event_id": 34, "data": "2"},
              "3": {"id": 3, "statistic_event_id": 34, "data": "3"}, "4": {"id": 4, "statistic_event_id": 34, "data": "5"},
              "5": {"id": 5, "statistic_event_id": 6, "data": "2"}}}
            """);
        Assert.False(StatisticsEventGeneratorManager.TryGet(Tutor, out _));
        var context = new Context("Generators", Installation.Permanent, scanner: new GeneratorScanner());
        context.shared.Add<EventsGeneratorSharedObject>();
        var raised = Listen();

        foreach (var eventId in (int[])[Tutor, Facade.PUSH, 999])
        {
            Assert.True(StatisticsEventGeneratorManager.TryGet(eventId, out var generator));
            foreach (var value in (int[])[0, 1, 3, 2, 2, 9])
                generator.TryGenerateAndSend(new GenerateEventArgs(value));
        }

        Assert.Equal(["tutor_0", "tutor_2", "tutor_3", "tutor_5", "push_2", "push_2"], raised.Select(sent => sent.Name));
        // All three generators fit this type, as the milestone one derives from it; the one for
        // the tutor event is returned.
        Assert.Equal(Tutor, StatisticsEventGeneratorManager.Get<ExactGenerator>()!.EventId);
        context.Dispose();
        Assert.Null(StatisticsEventGeneratorManager.Get<ExactGenerator>());
        run.AssertNothingReported();
    }

    private class ExactGenerator : SingleIntValueEventGenerator
    {
        protected override void OnInitialize()
        {
            // A push variant with data "2" becomes the entry from 2 to "push_2". The generator is
            // marked as initialized only once the table is full.
            foreach (var variant in Entry!.GeneratedEvents)
                eventsByValue[int.Parse(variant.Data!)] = GenerateEventName(Entry, variant.Data);
            initialized = true;
        }
    }

    /// <summary>
    /// Differs from its base in two ways: a value also releases the variants below it, and each
    /// goes out only once.
    /// </summary>
    private sealed class MilestoneGenerator : ExactGenerator
    {
        protected override bool impossibleToSendTwice_ => true;

        protected override SingleIntEventGenerationType generationType_ => SingleIntEventGenerationType.AnyHigher;
    }

    private sealed class GeneratorScanner : IAssemblyScanner
    {
        public bool Enabled => true;

        public bool TrySetEditorNextCall(bool enabled) => false;

        public Dictionary<string, Type> GetAllTypesWithAttribute<T>() where T : Attribute => [];

        /// <summary>
        /// The keys are event ids as text. 999 has a generator but no row in the events table.
        /// </summary>
        public Dictionary<string, Type> GetTypesMapByNameSafe<T>() =>
            new() { ["34"] = typeof(MilestoneGenerator), ["6"] = typeof(ExactGenerator), ["999"] = typeof(ExactGenerator) };

        public void GetMethodsWithAttribute<T>(ScannerArgs args) where T : Attribute
        {
        }
    }
}
