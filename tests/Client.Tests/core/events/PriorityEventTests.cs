/*
 * Checks order, changes during a raise, nesting, failures and limits of PriorityEvent with and
 * without an argument. A theory gets a kind from Kinds, Make turns it into a Raised adapter, and
 * the script talks to Plain or WithArgument through that. The facts use PriorityEvent directly,
 * because arguments, leak checks and queues do not fit the adapter. Handlers write to calls, and
 * exceptions that the event catches turn up in reports.
 */
namespace Quarn.Client.Tests.Core;

/// <summary>Both kinds of ordered events follow the same rules, so each script runs against both.</summary>
public sealed class PriorityEventTests : IDisposable
{
    private readonly Reports reports = new();
    private readonly List<string> calls = [];

    public void Dispose() => reports.Dispose();

    /// <summary>
    /// The theories take strings because Raised is private and may not appear in the signature of a
    /// public method.
    /// </summary>
    public static TheoryData<string> Kinds => ["plain", "with argument"];

    [Theory]
    [MemberData(nameof(Kinds))]
    public void HandlersRunBySortValueAndThenInOrderOfSubscription(string kind)
    {
        var raised = Make(kind);
        // Subscribed out of order on purpose. The three handlers at 5 must keep their order of
        // subscription, which an unstable sort could lose.
        foreach (var (name, sort) in new[] { ("5a", 5), ("-1", -1), ("10", 10), ("5b", 5), ("0", 0), ("5c", 5) })
            raised.Subscribe(() => calls.Add(name), sort);

        raised.Invoke();

        Assert.Equal(["-1", "0", "5a", "5b", "5c", "10"], calls);
    }

    [Theory]
    [MemberData(nameof(Kinds))]
    public void ChangesDuringARaiseCountAtOnce(string kind)
    {
        var raised = Make(kind);
        // Assigned only after the first handler has captured it, but before the first raise, so
        // the handler never meets the null.
        IDisposable disposed = null!;
        Action removed = () => calls.Add("removed");
        raised.Subscribe(
            () =>
            {
                calls.Add("first");
                disposed.Dispose();
                raised.Unsubscribe(removed);
                // Sort value -5 lies before the handler now running, yet the new one still gets
                // its turn in this raise, ahead of "last". In the second raise it runs first, so
                // the count is already 2 here and nothing more is subscribed. That raise also
                // repeats Dispose and Unsubscribe for handlers already gone, which must do no
                // harm.
                if (calls.Count == 1)
                    raised.Subscribe(() => calls.Add("new, sorted before"), -5);
            });
        raised.Subscribe(removed, 1);
        disposed = raised.Subscribe(() => calls.Add("disposed"), 2);
        raised.Subscribe(() => calls.Add("last"), 3);

        raised.Invoke();
        Assert.Equal(["first", "new, sorted before", "last"], calls);

        calls.Clear();
        raised.Invoke();
        Assert.Equal(["new, sorted before", "first", "last"], calls);
    }

    [Theory]
    [MemberData(nameof(Kinds))]
    public void AFailingHandlerIsReportedAndTheOthersRun(string kind)
    {
        var raised = Make(kind);
        raised.Subscribe(() => throw new InvalidOperationException("broken"));
        raised.Subscribe(() => calls.Add("other"));

        // Must return normally: the exception goes to the reports instead of the caller.
        raised.Invoke();

        Assert.Equal(["other"], calls);
        Assert.Equal("broken", Assert.Single(reports.All).exc!.Message);
        Assert.Equal([ExcMap.SAFE_INVOKE_ERROR], reports.Keys);
    }

    [Theory]
    [MemberData(nameof(Kinds))]
    public void ANestedRaiseReachesEverybodyAndEndsTheOuterOne(string kind)
    {
        var raised = Make(kind);
        raised.Subscribe(
            () =>
            {
                calls.Add("raiser");
                // The inner raise calls both handlers and leaves the outer one nothing to do.
                // After it returns, the outer handler adds its own "raiser ends", and "other" is
                // not called a second time.
                if (calls.Count == 1)
                    raised.Invoke();
                calls.Add("raiser ends");
            });
        raised.Subscribe(() => calls.Add("other"), 1);

        raised.Invoke();

        Assert.Equal(["raiser", "raiser", "raiser ends", "other", "raiser ends"], calls);
    }

    [Theory]
    [MemberData(nameof(Kinds))]
    public void AHandlerThatAlwaysRaisesItsEventIsStopped(string kind)
    {
        var raised = Make(kind);
        raised.Subscribe(
            () =>
            {
                calls.Add("");
                raised.Invoke();
                // Were the limit one of depth alone, this second raise would double the calls at
                // each level. Exactly 64 calls in total show that no more handlers run once the
                // limit is hit, and the outermost raise still returns normally.
                raised.Invoke();
            });

        raised.Invoke();
        Assert.Equal(64, calls.Count);
        Assert.All(reports.All, report => Assert.IsType<OverflowException>(report.exc));

        // The event works again afterwards.
        raised.Dispose();
        calls.Clear();
        raised.Subscribe(() => calls.Add("again"));
        raised.Invoke();
        Assert.Equal(["again"], calls);
    }

    [Theory]
    [MemberData(nameof(Kinds))]
    public void AnEventThatKeepsGrowingOverflowsAtItsRaiser(string kind)
    {
        var raised = Make(kind);
        Action grow = null!;
        // Each call adds one more subscriber to the running raise, so without a limit it would not
        // end. The original handler and 256 added ones run. Then the exception reaches the caller
        // of Invoke, unlike one thrown inside a handler, which is only reported.
        grow = () =>
        {
            calls.Add("");
            raised.Subscribe(grow);
        };
        raised.Subscribe(grow);

        Assert.Throws<OverflowException>(raised.Invoke);
        Assert.Equal(1 + 256, calls.Count);
    }

    [Theory]
    [MemberData(nameof(Kinds))]
    public void ManySubscribersAndALateChangeStillReachEverybody(string kind)
    {
        var raised = Make(kind);
        // 600 is well above the 256 that may join during a raise: subscribers present beforehand
        // do not count towards that limit. The handler at 1 adds "late" at 2 and writes nothing
        // itself, hence 601.
        for (var i = 0; i < 600; i++)
            raised.Subscribe(() => calls.Add(""));
        raised.Subscribe(() => raised.Subscribe(() => calls.Add("late"), 2), 1);

        raised.Invoke();

        Assert.Equal(601, calls.Count);
    }

    [Fact]
    public void AHandlerReachedAfterANestedRaiseNeverGetsTheOuterArgument()
    {
        var changed = new PriorityEvent<int>();
        var seen = new List<(string, int)>();
        changed.Subscribe(
            value =>
            {
                seen.Add(("first", value));
                // The inner raise delivers 2 to both handlers and ends the outer one. Otherwise
                // "second" would get 1 after 2 and be left with the outdated value.
                if (value == 1)
                    changed.Invoke(2);
            });
        changed.Subscribe(value => seen.Add(("second", value)));

        changed.Invoke(1);

        Assert.Equal([("first", 1), ("first", 2), ("second", 2)], seen);
    }

    [Fact]
    public void LeakedSubscriptionsAreReportedByTheNameOfTheirHandler()
    {
        var raised = new PriorityEvent { holder = new WeakReference<object>(this) };
        // A method group is used because the title of the report contains the handler's type and
        // name. The second subscription is disposed at once, so exactly one is left to report.
        raised.Subscribe(Dispose);
        raised.Subscribe(Dispose, 1).Dispose();

        raised.CheckSubscriptions();

        var report = Assert.Single(reports.All);
        Assert.Equal($"Invalid subscription left: {typeof(PriorityEventTests).FullName}.Dispose();", report.title);
        Assert.Same(this, report.context);
    }

    [Fact]
    public void EndingOneSubscriptionWithAnArgumentEndsAllOfItsHandler()
    {
        var (raised, count) = (new PriorityEvent<int>(), 0);
        Action<int> handler = _ => count++;
        raised.Subscribe(handler);
        // Unsubscribe takes the subscription but removes the first one of the same handler too.
        // Dispose on a subscription ends that one alone, as the leak test above relies on.
        raised.Unsubscribe(raised.Subscribe(handler));
        raised.Invoke(1);
        Assert.Equal(0, count);
    }

    [Fact]
    public void AnEventWithAQueueHandsItsCallsOver()
    {
        using var queue = new ObrelEngine.Infrastructure.TaskQueue();
        // While the queue is disabled, the raise is held back and no handler runs.
        queue.Settings.enabled = false;
        var raised = new PriorityEvent { queue = queue };
        raised.Subscribe(() => calls.Add("first"));
        raised.Subscribe(() => calls.Add("second"), 1);

        raised.Invoke();
        // Subscribed after the raise but before the queue runs: "late" still gets the call, behind
        // the two that were there at the raise, while the fresh-only handler is left out.
        raised.Subscribe(() => calls.Add("late"));
        raised.Subscribe(() => calls.Add("fresh only"), 0, false, true);
        Assert.Empty(calls);

        queue.Settings.enabled = true;
        queue.Update();
        Assert.Equal(["first", "second", "late"], calls);
    }

    private static Raised Make(string kind) => kind == "plain" ? new Plain() : new WithArgument();

    /// <summary>
    /// Gives both kinds of event one shape. Scripts have to call through this type, because the
    /// default sort value is declared here and not repeated on the overrides.
    /// </summary>
    private abstract class Raised
    {
        public abstract IDisposable Subscribe(Action handler, int sort = 0);

        public abstract void Unsubscribe(Action handler);

        public abstract void Invoke();

        public abstract void Dispose();
    }

    private sealed class Plain : Raised
    {
        private readonly PriorityEvent raised = new();

        public override IDisposable Subscribe(Action handler, int sort) => raised.Subscribe(handler, sort);

        public override void Unsubscribe(Action handler) => raised.Unsubscribe(handler);

        public override void Invoke() => raised.Invoke();

        public override void Dispose() => raised.Dispose();
    }

    private sealed class WithArgument : Raised
    {
        private readonly PriorityEvent<int> raised = new();
        /// <summary>
        /// Maps each handler to the wrapper that was really subscribed. Unsubscribe needs that same
        /// delegate, as a new lambda would not be equal to it.
        /// </summary>
        private readonly Dictionary<Action, Action<int>> handlers = [];

        /// <summary>
        /// Subscribing a handler again replaces its entry, so Unsubscribe then finds the latest
        /// wrapper only.
        /// </summary>
        public override IDisposable Subscribe(Action handler, int sort) =>
            raised.Subscribe(handlers[handler] = _ => handler(), sort);

        /// <summary>
        /// The entry stays in the map, so a repeated Unsubscribe still finds it. A handler that was
        /// never subscribed throws KeyNotFoundException.
        /// </summary>
        public override void Unsubscribe(Action handler) => raised.Unsubscribe(handlers[handler]);

        public override void Invoke() => raised.Invoke(0);

        public override void Dispose() => raised.Dispose();
    }
}
