/*
 * Times raising an event on one bus that is filled with 300 handlers before the timing starts, and
 * raising an event type that has none.
 */
using BenchmarkDotNet.Attributes;

namespace Quarn.Benchmarks.Core;

public class EventBenchmarks
{
    private readonly GlobalEventsController bus = new();
    private int calls;

    [GlobalSetup]
    public void Subscribe()
    {
        // The second argument runs through 0 to 6, so 42 or 43 handlers share each value.
        for (var i = 0; i < 300; i++)
            bus.Subscribe<Subscribed>(() => calls++, i % 7);
    }

    [Benchmark(Description = "raise an event with 300 subscribers")]
    public void RaiseSubscribed() => bus.Invoke<Subscribed>();

    [Benchmark(Description = "raise an event that nobody subscribed")]
    public void RaiseUnknown() => bus.Invoke<Unknown>();

    private sealed class Subscribed : GlobalEvent;

    private sealed class Unknown : GlobalEvent;
}
