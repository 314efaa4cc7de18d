using System.Diagnostics;
using System.Globalization;

namespace Quarn.Benchmarks.Crashes;

/// <summary>
/// Kills a process that saves a growing number, again and again. What the next one finds must be whole, and never less than
/// the last number that was told as saved.
/// </summary>
internal static class KillLoop
{
    /// <summary>Told in place of a number that cannot be trusted.</summary>
    public const int Damaged = -1;

    // A game prints lines of its own.
    private const string Mark = "told ";
    private const string RecoveryMark = "recovering";
    private const double LongestLifeMilliseconds = 50;

    private static readonly TimeSpan LongestStart = TimeSpan.FromMinutes(1);

    /// <param name="arguments">The number of kills, and of processes at a time.</param>
    /// <param name="writeUntilKilled">Takes the data folder. Tells what it finds there, then each number that it has saved.</param>
    /// <param name="afterKill">Looks at a killed writer's folder, and hears whether the kill came before its first number. On any thread.</param>
    public static int Run(string topic, string[] arguments, Action<string> writeUntilKilled, Action<string, bool>? afterKill = null)
    {
        if (arguments is ["write", var folder])
        {
            writeUntilKilled(folder);
            return 1;
        }

        var (kills, tallies, seconds) = Distribute(arguments, (data, share, random) => KillRepeatedly(topic, data, share, random, afterKill));
        int losses = tallies.Sum(tally => tally.Losses);
        Console.WriteLine($"kills: {kills}, saves told: {tallies.Sum(tally => tally.Saves)}, losses: {losses}, "
            + $"previous copy answered: {tallies.Sum(tally => tally.FromPrevious)}, {seconds:F0} s");
        return losses == 0 ? 0 : 1;
    }

    /// <summary>Shares the kills among the processes that may run at a time. Each share has a data folder of its own.</summary>
    public static (int Kills, T[] Tallies, double Seconds) Distribute<T>(string[] arguments, Func<string, int, Random, T> killRepeatedly)
    {
        int kills = NumberOf(arguments.ElementAtOrDefault(0) ?? "1000");

        // On a crowded core a writer is killed long before its last steps.
        int writers = arguments.Length > 1 ? NumberOf(arguments[1]) : Math.Min(4, Environment.ProcessorCount);
        var tallies = new T[writers];
        string root = Directory.CreateTempSubdirectory("quarn-kills-").FullName;
        var clock = Stopwatch.StartNew();
        Parallel.For(0, writers, new ParallelOptions { MaxDegreeOfParallelism = writers }, writer => tallies[writer] = killRepeatedly(
            Path.Combine(root, $"{writer}"), kills / writers + (writer < kills % writers ? 1 : 0), new Random(writer)));
        Directory.Delete(root, recursive: true);
        return (kills, tallies, clock.Elapsed.TotalSeconds);
    }

    public static void Tell(int number) => Console.WriteLine(Mark + number.ToString(CultureInfo.InvariantCulture));

    /// <summary>Tells that the writer begins to finish what the last one left. One writer in three is killed from here on.</summary>
    public static void TellRecovering() => Console.WriteLine(RecoveryMark);

    /// <summary>Reads the output of a process until it has told so many numbers.</summary>
    public static List<string> ReadUntilTold(Process writer, int count, bool orRecovering = false)
    {
        List<string> lines = [];
        while (lines.Count(IsTold) < count && !(orRecovering && lines.Contains(RecoveryMark)))
            lines.Add(writer.StandardOutput.ReadLine() ?? throw new InvalidOperationException("The writer never saved:\n" + string.Join('\n', lines)));
        return lines;
    }

    /// <param name="rest">The output after these lines. Its last line may be cut; what stands before that was told in full.</param>
    public static List<int> ToldIn(List<string> lines, string rest) =>
        [.. lines.Concat(rest.Split('\n')[..^1]).Where(IsTold).Select(line => NumberOf(line[Mark.Length..]))];

    public static int NumberOf(string text) => int.Parse(text, CultureInfo.InvariantCulture);

    private static Tally KillRepeatedly(string topic, string folder, int kills, Random random, Action<string, bool>? afterKill)
    {
        var tally = new Tally();
        int lastSaved = 0;

        // One more start reads what the last kill has left.
        for (int killed = 0; killed <= kills; killed++)
        {
            if (killed > 0 && !File.Exists(Path.Combine(folder, "saves", SaveSystem.SaveSystemController.IDENTIFIER)))
                tally.FromPrevious++;
            var told = KillOne(topic, folder, random, mayBeEarly: killed < kills && random.Next(3) == 0);
            if (killed < kills)
                afterKill?.Invoke(folder, told.Count == 0);
            if (told.Count == 0)
                continue;
            if (told[0] < lastSaved)
            {
                tally.Losses++;
                Console.WriteLine($"lost: told {lastSaved}, found {told[0]}");
            }

            tally.Saves += told.Count - 1;
            lastSaved = told[^1];
        }
        return tally;
    }

    private static List<int> KillOne(string topic, string folder, Random random, bool mayBeEarly)
    {
        using var writer = Process.Start(new ProcessStartInfo(Environment.ProcessPath!, [topic, "write", folder]) { RedirectStandardOutput = true })!;
        using var watch = new Timer(_ => writer.Kill(), null, LongestStart, Timeout.InfiniteTimeSpan);
        var lines = ReadUntilTold(writer, count: 2, orRecovering: mayBeEarly);
        Thread.Sleep(TimeSpan.FromMilliseconds(random.NextDouble() * LongestLifeMilliseconds));
        writer.Kill();

        string rest = writer.StandardOutput.ReadToEnd();
        writer.WaitForExit();
        return ToldIn(lines, rest);
    }

    private static bool IsTold(string line) => line.StartsWith(Mark, StringComparison.Ordinal);

    private record struct Tally(long Saves, int Losses, int FromPrevious);
}
