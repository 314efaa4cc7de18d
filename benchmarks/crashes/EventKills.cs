/*
 * The parent process runs the collector and starts this program again as the game, so that a kill
 * takes a whole process. Run tells the two apart by the arguments: Play is the child,
 * KillRepeatedly and RunOne are the parent. The runs of one share use the same data folder, so
 * each start can deliver what the last kill left, and a last run without a kill waits for the
 * queues to empty. The child tells its numbers on its output, and the parent compares them with
 * what the collector received. Losses and invalid bodies fail the run; doubles are only reported.
 */
using System.Diagnostics;
using System.Globalization;
using Clickhouse;
using Quarn.Benchmarks.Analytics;
using Quarn.Testing;

namespace Quarn.Benchmarks.Crashes;

/// <summary>
/// Kills the whole game while it sends numbered events to a collector that often fails. Every number that the game has
/// told, after the frame of its event, must arrive in the end.
/// </summary>
internal static class EventKills
{
    private const string Topic = "event-kills";
    /// <summary>
    /// Keeps the numbers of different runs apart: run 3 begins at 300,000.
    /// </summary>
    private const int NumbersOfOneRun = 100_000;
    private const int LongestLifeMilliseconds = 150;
    private const int LongestDelivery = 30_000;

    private static readonly TimeSpan LongestRun = TimeSpan.FromMinutes(2);

    private enum Kill
    {
        Never,

        /// <summary>Mostly between queueing and the arrival of the first batch.</summary>
        SoonAfterFirstEvent,

        /// <summary>When the server has read a batch, and before it answers.</summary>
        BeforeAnswer,

        /// <summary>Anywhere, also between an answer and its being stored.</summary>
        SoonAfterAnswer,
    }

    /// <param name="arguments">The number of kills, and of processes at a time.</param>
    public static int Run(string[] arguments)
    {
        // The child's command line, as KillRepeatedly builds it, without the topic in front.
        if (arguments is [("send" or "finish") and var role, var folder, var address, var first])
            return Play(folder, address, KillLoop.NumberOf(first), untilKilled: role == "send");

        var (kills, tallies, seconds) = KillLoop.Distribute(arguments, KillRepeatedly);
        var (losses, invalid) = (tallies.Sum(tally => tally.Losses), tallies.Sum(tally => tally.Invalid));
        Console.WriteLine($"kills: {kills}, events told: {tallies.Sum(tally => tally.Told)}, losses: {losses}, "
            + $"doubles: {tallies.Sum(tally => tally.Doubles)}, invalid bodies: {invalid}, {seconds:F0} s");
        return losses + invalid == 0 ? 0 : 1;
    }

    private static int Play(string folder, string address, int next, bool untilKilled)
    {
        using var game = new StatisticsGame(folder, address);
        Background.RunsInDelivery = false;
        var random = new Random(next);
        do
        {
            // At most two in a second: a silent server holds up the next batch for 70 s, and only 150 can wait.
            int count = untilKilled ? random.Next(3) : 1;
            for (int i = 0; i < count; i++)
                game.Statistics.SendPush(next + i, "a;b&c+d%e");
            // The frame must end before its numbers are told. Told earlier, a number would count
            // as a loss when the kill falls inside the frame.
            game.Host.Step(1, seconds: 1);
            for (int i = 0; i < count; i++)
                KillLoop.Tell(next++);
            WebTraffic.WaitForAnswer(TimeSpan.FromMilliseconds(2));
        }
        while (untilKilled);

        // Only the "finish" role gets here, after a single pass with one event.
        return game.Host.StepUntil(() => ClickhouseManager.Model is { waitingEvents: [], sendingEvents: [] }, LongestDelivery) ? 0 : 1;
    }

    private static Tally KillRepeatedly(string folder, int kills, Random random)
    {
        var collector = new StatisticsServer();
        using var server = new LoopbackServer(collector.Collect);
        var told = new List<int>();
        for (int run = 0; run <= kills; run++)
        {
            // Next(1, 4) gives 1 to 3, so Never, which is 0, is left to the extra run after the
            // last kill.
            var kill = run == kills ? Kill.Never : (Kill)random.Next(1, 4);
            string[] arguments = [Topic, kill == Kill.Never ? "finish" : "send", folder, server.Address, (run * NumbersOfOneRun).ToString(CultureInfo.InvariantCulture)];
            told.AddRange(RunOne(arguments, collector, kill, random));
        }

        var arrived = collector.Events.Where(message => (string?)message["eid"] == "push").Select(message => (int)message["ip1"]!).ToList();
        // A number that arrived without being told is no loss: the kill may fall between sending
        // and telling.
        var lost = told.Except(arrived).ToList();
        if (lost.Count > 0)
            Console.WriteLine("lost: " + string.Join(", ", lost));
        foreach (string fault in collector.Faults.Take(1))
            Console.WriteLine("invalid: " + fault);
        // Doubles are the surplus over the distinct numbers: 5, 6, 6 gives 3 - 2 = 1.
        return new Tally(told.Count, lost.Count, arrived.Count - arrived.Distinct().Count(), collector.Faults.Count);
    }

    private static List<int> RunOne(string[] arguments, StatisticsServer collector, Kill kill, Random random)
    {
        // Random is not thread-safe, so the answers draw from one of their own, under a lock,
        // while this method goes on using the other.
        var (answers, requestsToLive, requests) = (new Random(random.Next()), random.Next(1, 4), 0);
        var due = new TaskCompletionSource();
        var dead = new TaskCompletionSource();
        collector.CollectorAnswer = () =>
        {
            // True for one request of the run, the first, second or third. For BeforeAnswer it is
            // then held until the game is dead.
            if (Interlocked.Increment(ref requests) == requestsToLive)
            {
                due.TrySetResult();
                if (kill == Kill.BeforeAnswer)
                    dead.Task.Wait(LongestRun);
            }

            // About half of the answers are Ok while kills go on. The last run gets nothing else,
            // so that it can deliver everything.
            lock (answers)
                return kill == Kill.Never ? StatisticsServer.Ok : answers.Next(4) switch { 0 => null, 1 => new ServerAnswer(503), _ => StatisticsServer.Ok };
        };

        using var game = Process.Start(new ProcessStartInfo(Environment.ProcessPath!, arguments) { RedirectStandardOutput = true })!;
        // Ends a game that hangs, and with it the reads of its output, which would otherwise wait
        // forever.
        using var watch = new Timer(_ => game.Kill(), null, LongestRun, Timeout.InfiniteTimeSpan);
        var lines = KillLoop.ReadUntilTold(game, count: 1);
        // Reads on in the background, so that a full pipe cannot block the game before its kill.
        var rest = game.StandardOutput.ReadToEndAsync();
        if (kill != Kill.Never)
        {
            if (kill != Kill.SoonAfterFirstEvent && !due.Task.Wait(LongestRun))
                throw new InvalidOperationException("The game has stopped posting its events.");
            if (kill != Kill.BeforeAnswer)
                Thread.Sleep(random.Next(LongestLifeMilliseconds));
            game.Kill();
        }

        game.WaitForExit();
        // Lets a held request go on, but only after the exit, so that its answer cannot reach the
        // game.
        dead.SetResult();
        return KillLoop.ToldIn(lines, rest.Result);
    }

    private readonly record struct Tally(int Told, int Losses, int Doubles, int Invalid);
}
