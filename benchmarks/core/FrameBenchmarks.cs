/*
 * Times one step of a headless host over a chain of three contexts, Eternal above Permanent above
 * Level. The setup builds the host first and then the contexts from the root down, since each
 * takes its parent in the constructor. The cleanup disposes the root context before the host.
 */
using BenchmarkDotNet.Attributes;
using ObrelEngine.Infrastructure;
using ObrelEngine.Utils;

namespace Quarn.Benchmarks.Core;

public class FrameBenchmarks
{
    private HeadlessHost host = null!;
    private Context eternal = null!;

    [GlobalSetup]
    public void Start()
    {
        host = new HeadlessHost(new HostOptions { GameAssemblies = [typeof(Context).Assembly] });
        eternal = new Context("Eternal", null);
        eternal.shared.Add<EngineUpdateEventController>();
        eternal.shared.Add<EngineEventController>();
        var permanent = new Context("Permanent", eternal);
        permanent.shared.Add<EngineUpdateEventController>();
        permanent.shared.Add<InputManager>();
        var level = new Context("Level", permanent);
        level.shared.Add<EngineUpdateEventController>();
        var timers = level.shared.Get<EngineTimerManager>();
        // Repeatable, because one-shot timers would run out during a long measurement and the
        // later steps would have less to do.
        for (var i = 0; i < 100; i++)
            timers.SetTimer(1 + i, true).SetRepeatable(true);
    }

    [GlobalCleanup]
    public void End()
    {
        eternal.Dispose();
        host.Dispose();
    }

    [Benchmark(Description = "a frame with three contexts, 100 timers and two pointers")]
    public void Step() => host.Step();
}
