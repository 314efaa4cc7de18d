/*
 * Measures how hard the levels are by letting scripted players play them in child processes. The
 * parent makes one unfilled LevelResult for each combination of level, player and seed, and its
 * threads take them from a shared queue, each feeding one worker. Runs and answers travel as
 * single lines of JSON over standard input and output; the worker has Referee play the level and
 * fill in the result. When the queue is empty, the parent sorts the results, since they arrive in
 * any order, and prints one row for each level and player.
 */
using System.Collections.Concurrent;
using System.Diagnostics;
using System.Text.Json;
using Quarn.ContentBuilder;
using Quarn.ContentBuilder.Pipeline;
using Quarn.Game.Scripting;

namespace Quarn.Benchmarks.Balance;

/// <summary>
/// Plays levels with each scripted player and several seeds, and prints how they fared.
/// A process holds one game at a time, so the runs are shared among child processes.
/// </summary>
internal static class BalanceMeasurement
{
    /// <summary>A level that is neither won nor lost by then is broken off.</summary>
    public const float LongestLevelSeconds = 300;

    private const string Usage = "balance [levels, as 1,2 or all] [players, as hunter,allrounder or all] [seeds] [frames a second]";
    private const string Worker = "worker";

    /// <summary>Tells a worker's answer from the game's own lines.</summary>
    private const string Mark = "result ";

    private const int MostWorkers = 4;

    /// <summary>By their place in the order of play.</summary>
    private static int[] LevelsAfterTheTutorial =>
    [
        .. new Sources(SourceFiles.Read(Folders.Sources)).Tables.Rows("quarn_levels")
            .Where(level => level.Flag("is_active") && !level.Flag("is_tutorial_level")).Select(level => level.Int("order")),
    ];

    public static int Run(string[] arguments)
    {
        // FeedWorker starts its children with exactly these two arguments after the topic.
        if (arguments is [Worker, var rate])
            return Work(int.Parse(rate));

        int[] levels;
        Tactic[] players;
        int seeds, framesPerSecond;
        try
        {
            // A missing word or "all" makes ListOf return null, and the default list steps in.
            levels = ListOf(arguments.ElementAtOrDefault(0), int.Parse) ?? LevelsAfterTheTutorial;
            players = ListOf(arguments.ElementAtOrDefault(1), word => Enum.Parse<Tactic>(word, ignoreCase: true)) ?? Enum.GetValues<Tactic>();
            seeds = int.Parse(arguments.ElementAtOrDefault(2) ?? "10");
            framesPerSecond = int.Parse(arguments.ElementAtOrDefault(3) ?? "60");
        }
        catch (Exception error) when (error is FormatException or ArgumentException)
        {
            Console.Error.WriteLine(Usage);
            return 2;
        }

        // These results carry only their inputs. Two levels, two players and 10 seeds make 40
        // runs, with seeds from 1 to 10.
        var waiting = new ConcurrentQueue<LevelResult>(
            from level in levels from player in players from seed in Enumerable.Range(1, seeds) select new LevelResult(level, player, seed));
        var results = new ConcurrentBag<LevelResult>();
        // One loop turn for each worker, not for each run: on two processors there are two, on
        // sixteen still four.
        Parallel.For(0, Math.Min(MostWorkers, Environment.ProcessorCount), _ => FeedWorker(waiting, results, framesPerSecond));
        // GroupBy keeps the order in which it meets its keys, so this sort also orders the rows of
        // the table. Single runs are shown only when the second argument names players.
        Print([.. results.OrderBy(result => (result.Level, result.Player, result.Seed))], showsRuns: arguments.Length > 1 && arguments[1] != "all");
        return 0;
    }

    private static T[]? ListOf<T>(string? words, Func<string, T> parse) => words is null or "all" ? null : [.. words.Split(',').Select(parse)];

    /// <summary>
    /// Keeps one child busy until the queue is empty, with one run under way at a time. A run is
    /// written, then lines are skipped until the marked answer comes, so an answer belongs to the
    /// run just sent.
    /// </summary>
    private static void FeedWorker(ConcurrentQueue<LevelResult> waiting, ConcurrentBag<LevelResult> results, int framesPerSecond)
    {
        var start = new ProcessStartInfo(Environment.ProcessPath!, ["balance", Worker, $"{framesPerSecond}"]) { RedirectStandardInput = true, RedirectStandardOutput = true };
        using var worker = Process.Start(start)!;
        while (waiting.TryDequeue(out LevelResult? run))
        {
            worker.StandardInput.WriteLine(JsonSerializer.Serialize(run));
            string line;
            // The game prints to the same output. A null line means that the output has ended
            // before the answer, so the child is gone and its run with it.
            do
                line = worker.StandardOutput.ReadLine() ?? throw new InvalidOperationException($"The game has crashed in {run}.");
            while (!line.StartsWith(Mark, StringComparison.Ordinal));
            // The deserialized copy replaces the queued object, which stays unfilled in this
            // process.
            results.Add(JsonSerializer.Deserialize<LevelResult>(line[Mark.Length..])!);
        }

        // The end of its input is what ends the loop in Work; without it, WaitForExit would never
        // return.
        worker.StandardInput.Close();
        worker.WaitForExit();
    }

    /// <summary>
    /// Plays the levels it reads, one after the other, with a new host for each in Referee.Play.
    /// </summary>
    private static int Work(int framesPerSecond)
    {
        while (Console.ReadLine() is { } line)
        {
            LevelResult result = JsonSerializer.Deserialize<LevelResult>(line)!;
            Referee.Play(result, framesPerSecond);
            // Needs the mark and must stay on one line, as the parent reads line by line.
            Console.WriteLine(Mark + JsonSerializer.Serialize(result));
        }

        return 0;
    }

    /// <param name="showsRuns">Also the course of each single run, for tuning.</param>
    private static void Print(LevelResult[] results, bool showsRuns)
    {
        Console.WriteLine("Means of all runs. Seconds count from the first enemy. Turrets: those that saw the end of their first attack.");
        Console.WriteLine("level        player      won  lost  first attack  earliest defeat  base  by pit  by turrets  turrets  too strong  coins  idle");
        foreach (var runs in results.GroupBy(result => (result.Name, result.Player)))
        {
            // The minimum of no nullable values is null rather than an error, so a group without a
            // defeat shows "-".
            string earliestDefeat = runs.Where(run => run.IsLost).Min(run => (float?)run.Seconds) is { } seconds ? $"{seconds:0} s" : "-";
            string turrets = $"{runs.Sum(run => run.TurretsLasted)}/{runs.Sum(run => run.TurretsTried)}";
            // Wins, defeats, outlasted first attacks, turrets and idle enemies are totals of the
            // group; the other figures are averages.
            Console.WriteLine(
                $"{runs.Key.Name,-12} {runs.Key.Player,-10} {runs.Count(run => run.IsWon),4} {runs.Count(run => run.IsLost),5} {runs.Count(run => run.OutlastsFirstAttack),13} " +
                $"{earliestDefeat,16} {runs.Average(run => run.BaseLeft),5:0} {runs.Average(run => run.KillsByPit),7:0} {runs.Average(run => run.KillsByTurrets),11:0} " +
                $"{turrets,8} {runs.Average(run => run.TooStrong),11:0.0} {runs.Average(run => run.Coins),6:0} {runs.Sum(run => run.IdleEnemies),5}");
            foreach (LevelResult run in showsRuns ? runs.ToArray() : [])
                Console.WriteLine($"  seed {run.Seed}, {run.Seconds:0} s {run.Course}");
        }
    }
}
