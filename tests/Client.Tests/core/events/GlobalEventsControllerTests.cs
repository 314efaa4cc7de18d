/*
 * Drives a GlobalEventsController through subscribing, raising, unsubscribing and disposing, and
 * reads the outcome from the entries that handlers leave in calls. The event is chosen by a type
 * argument, for which the private classes at the end serve as markers. xUnit makes a new instance
 * for each test, so bus and calls start out fresh.
 */
namespace Quarn.Client.Tests.Core;

public sealed class GlobalEventsControllerTests : IDisposable
{
    private readonly Reports reports = new();
    private readonly GlobalEventsController bus = new();
    private readonly List<string> calls = [];

    public void Dispose() => reports.Dispose();

    [Fact]
    public void ASubscriptionForTheNextCallWaitsForTheNextRaise()
    {
        // Raise 1 finds calls empty and subscribes "next", which has to wait. Raise 2 gives
        // "always", "next" and uses that subscription up, so raise 3 gives "always" alone.
        bus.Subscribe<Something>(() =>
        {
            if (calls.Count == 0)
                bus.SubscribeNextCall<Something>(() => calls.Add("next"));
            calls.Add("always");
        });

        for (var i = 0; i < 3; i++)
            bus.Invoke<Something>();

        Assert.Equal(["always", "always", "next", "always"], calls);
    }

    [Fact]
    public void FreshOnlySubscriptionsStillWorkAfterANestedRaise()
    {
        var nested = false;
        bus.Subscribe<Something>(() =>
        {
            if (nested)
                return;
            nested = true;
            bus.Invoke<Something>();
            // The last argument makes the subscription fresh-only, so the raise in progress must
            // not reach it. On the second raise the outer handler returns early and adds no other
            // one, hence a single "fresh".
            bus.Subscribe<Something>(() => calls.Add("fresh"), 5, false, true);
        });

        bus.Invoke<Something>();
        Assert.Empty(calls);
        bus.Invoke<Something>();
        Assert.Equal(["fresh"], calls);
    }

    [Fact]
    public void AOneShotHandlerThatRaisesItsOwnEventRunsOnce()
    {
        bus.Subscribe<Something>(
            () =>
            {
                calls.Add("once");
                // The subscription has to count as used up before the handler finishes, or this
                // raise would call the handler again without end.
                bus.Invoke<Something>();
            },
            autoUnsubscribe: true);

        bus.Invoke<Something>();
        bus.Invoke<Something>();

        Assert.Equal(["once"], calls);
    }

    [Fact]
    public void AOneShotHandlerThatThrowsStays()
    {
        // Raise 1 throws, so the subscription is kept. Raise 2 returns normally and ends it, and
        // raise 3 finds nobody. The nested raise must not re-enter the handler: calls would then
        // hold two entries and the exception would not be thrown.
        bus.Subscribe<Something>(
            () =>
            {
                calls.Add("tried");
                bus.Invoke<Something>();
                if (calls.Count == 1)
                    throw new InvalidOperationException();
            },
            autoUnsubscribe: true);

        for (var i = 0; i < 3; i++)
            bus.Invoke<Something>();

        Assert.Equal(["tried", "tried"], calls);
    }

    [Fact]
    public void UnsubscribingEndsEverySubscriptionOfTheHandler()
    {
        Action handler = () => calls.Add("called");
        bus.Subscribe<Something>(handler);
        // The same delegate under another sort value is a second subscription; one Unsubscribe has
        // to remove both.
        bus.Subscribe<Something>(handler, 3);

        bus.Unsubscribe<Something>(handler);
        bus.Invoke<Something>();

        Assert.Empty(calls);
    }

    [Fact]
    public void ADisposedBusIsEmptyAndUsable()
    {
        bus.Subscribe<Something>(() => calls.Add("old"));
        bus.Dispose();
        bus.Invoke<Something>();
        bus.Subscribe<Something>(() => calls.Add("new"));
        bus.Invoke<Something>();

        Assert.Equal(["new"], calls);
    }

    [Fact]
    public void LoggedEventsTellWhetherSomebodyEverListened()
    {
        var lines = new List<string>();
        LogReceiver receive = (text, _, _) => lines.Add(text);
        EngineConsole.Received += receive;

        bus.Invoke<SomethingLogged>();
        // Nobody listens at the second raise either, yet it is logged as handled: the text depends
        // on whether there has ever been a subscriber, not on whether there is one now.
        bus.Subscribe<SomethingLogged>(() => { }).Dispose();
        bus.Invoke<SomethingLogged>();

        // The console event is static and outlives the test, so the receiver is taken off before
        // an assertion can fail.
        EngineConsole.Received -= receive;
        var name = typeof(SomethingLogged).FullName;
        Assert.Equal([$"[Info]: {name} invoked but has no subscribers.", $"[Info]: {name} invoked and handled."], lines);
    }

    [Fact]
    public void RaisingAllocatesNothing()
    {
        for (var i = 0; i < 20; i++)
            bus.Subscribe<Something>(static () => { }, i % 3);
        // One raise ahead of the measurement keeps one-off work after subscribing out of the
        // count. SomethingElse has no subscriber, so that path is measured as well.
        bus.Invoke<Something>();

        Assert.Equal(0, Garbage.Of(() =>
        {
            bus.Invoke<Something>();
            bus.Invoke<SomethingElse>();
        }));
    }

    private sealed class Something : GlobalEvent;

    private sealed class SomethingElse : GlobalEvent;

    private sealed class SomethingLogged : LoggedGlobalEvent;
}
