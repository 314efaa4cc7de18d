/*
 * Measures the statistics inside the running headless game, in an order that matters because each
 * stage leaves its state to the next. Settled frames are checked for garbage first without and
 * then with a session. A flood of events follows, after which the queues and the preferences file
 * are looked at, and the last timings compare a frame without an event to one with an event.
 */
using Clickhouse;
using ObrelEngine;
using Quarn.Testing;
using UniversalStatistics;

namespace Quarn.Benchmarks.Analytics;

/// <summary>What the statistics cost a frame, and what they keep in a build without a collector.</summary>
internal static class StatisticsMeasurement
{
    private const int Frames = 1200;
    private const int Flood = 100_000;

    public static int Run(string[] arguments)
    {
        using var game = new StatisticsGame(folder: null, collector: "");

        // Each event logs its command; a terminal would decide the times.
        Log.Dispose();
        Log.InitTargets();
        // Has to come before StartSession, as nothing here ends a session again.
        CountAllocatingFrames("without a session", game.Host);
        StartSession(game);
        CountAllocatingFrames("with a session", game.Host);

        void Send() => game.Statistics.SendIap(1, "gems_small", "EUR", "token", "order", 0.99f);
        // Measure runs the step as often to warm up as to measure, so half of Flood gives 100,000
        // events. No frame is stepped between them.
        Timings.Measure("an event beside 150 waiting ones, without the disk", Flood / 2, Send);
        game.Host.Step();
        var model = ClickhouseManager.Model;
        long bytes = new FileInfo(Path.Combine(Application.PersistentDataPath, "preferences.json")).Length;
        Console.WriteLine($"after {Flood} events: {model.waitingEvents.Count} waiting, {model.sendingEvents.Count} sending, "
            + $"{FacebookModule.FBStatistics.WaitingCount} for the social SDK, preferences of {bytes / 1024} KB");

        Timings.Measure("a frame without an event", 300, () => game.Host.Step());
        Timings.Measure("a frame that stores an event", 300, () =>
        {
            Send();
            game.Host.Step();
        });
        return 0;
    }

    /// <summary>
    /// Points the version info at a local server that answers "DE", then steps the game until the
    /// start of the session has been sent. The server lives until this method returns, so it can
    /// answer during those steps.
    /// </summary>
    private static void StartSession(StatisticsGame game)
    {
        using var country = new LoopbackServer(_ => new ServerAnswer(200, "DE"));
        game.Statistics.GetSharedObject<VersionModel>().SetVersionInfo(new ContentVersionInfo { api_url = country.Address });
        if (!game.Host.StepUntil(() => game.Statistics.GetSharedObject<SessionTimeStatisticsSender>().StatSentOnStart, 5000))
            throw new InvalidOperationException("No session has started.");
    }

    private static void CountAllocatingFrames(string what, HeadlessHost host)
    {
        // Lets the game settle before counting; these frames are not looked at.
        host.Step(Frames);
        var allocating = new List<string>();
        for (int frame = 0; frame < Frames; frame++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            host.Step();
            // Counts this thread's allocations only. The label takes 60 frames for a second, so
            // frame 90 reads "1.50 s".
            if (GC.GetAllocatedBytesForCurrentThread() - before is > 0 and var bytes)
                allocating.Add($"{frame / 60f:0.00} s: {bytes}");
        }

        Console.WriteLine($"{what}, {allocating.Count} of {Frames} settled frames allocate bytes. {string.Join(", ", allocating.Take(30))}");
    }
}
