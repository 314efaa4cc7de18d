/*
 * Tests that saved texts survive a killed process, with one class playing both parent and child.
 * The parent runs several loops side by side, each with its own folder and tally; a loop starts a
 * child, kills it at a random moment and reads the save back. The child saves numbered texts and
 * prints a number only after its save has ended, so the last full line on its output is the least
 * the folder must hold. The next child continues with a higher number, in the same folder.
 */
using System.Diagnostics;
using System.Globalization;

namespace Quarn.Benchmarks;

/// <summary>
/// Kills a process that saves without pause, again and again, and reads what it left.
/// That must never be older than the last text whose end was told, and never half a text.
/// </summary>
internal static class SaveKills
{
    private const string Identifier = "SharedModel.dat";
    private const int TextLength = 100_000;
    private const int Writers = 4;

    public static int Run(string[] arguments)
    {
        // The child's form of the call, as KillOne builds it. It must be tested first, or "write"
        // would be parsed as a number of kills.
        if (arguments is ["write", var folder, var start])
            return WriteUntilKilled(folder, int.Parse(start, CultureInfo.InvariantCulture));

        int kills = arguments.Length > 0 ? int.Parse(arguments[0], CultureInfo.InvariantCulture) : 1000;
        var total = new Tally();
        string root = Directory.CreateTempSubdirectory("quarn-save-kills-").FullName;
        var clock = Stopwatch.StartNew();
        Parallel.For(0, Writers, new ParallelOptions { MaxDegreeOfParallelism = Writers }, writer =>
        {
            // Spreads the remainder over the first writers: 10 kills become 3, 3, 2 and 2. The
            // writer's number is also the seed, so the delays drawn are the same in each run.
            var tally = KillRepeatedly(Path.Combine(root, $"{writer}"), kills / Writers + (writer < kills % Writers ? 1 : 0), new Random(writer));
            lock (total)
                total.Add(tally);
        });
        Directory.Delete(root, recursive: true);

        Console.WriteLine($"kills: {total.Kills}, texts saved: {total.Saved}, losses: {total.Losses}, "
            + $"previous copy answered: {total.FromPrevious}, {clock.Elapsed.TotalSeconds:F0} s");
        // The count is compared too, so a run that made fewer kills than asked for does not pass.
        return total.Losses == 0 && total.Kills == kills ? 0 : 1;
    }

    private static int WriteUntilKilled(string folder, int number)
    {
        DataFolder.Path = folder;
        for (; ; number++)
        {
            var saved = SaveStorage.Save(Identifier, TextOf(number));
            // The save completes with the help of Background.Deliver on this thread, so blocking
            // on the task instead could wait forever.
            while (!saved.IsCompleted)
                Background.Deliver();
            // Throws if the save failed, so its number is never told as saved.
            saved.GetAwaiter().GetResult();
            Console.WriteLine(number);
        }
    }

    private static Tally KillRepeatedly(string folder, int kills, Random random)
    {
        var tally = new Tally();
        var file = new SaveFile(Path.Combine(folder, "saves"), Identifier);
        int next = 1;
        while (tally.Kills < kills)
        {
            int lastTold = KillOne(folder, next, random);
            tally.Kills++;
            // Both ends count: from 6 to a last told 9, four texts were saved.
            tally.Saved += lastTold - next + 1;
            // Looked at before the read, to see the folder as the kill left it.
            if (!File.Exists(Path.Combine(folder, "saves", Identifier)))
                tally.FromPrevious++;

            string text = file.Read() ?? "";
            bool isNumber = int.TryParse(text.Split(' ')[0], NumberStyles.None, CultureInfo.InvariantCulture, out int found);
            // An older number is a lost save; a newer one is fine, since the kill may fall between
            // the end of a save and its line. Comparing the whole text finds one that is cut or
            // mixed from two.
            if (!isNumber || found < lastTold || text != TextOf(found))
            {
                tally.Losses++;
                Console.WriteLine($"lost: told {lastTold}, found {found} in a text of {text.Length} characters");
            }
            // Goes past a text that was saved but not told. If nothing could be parsed, found is 0
            // and lastTold decides.
            next = Math.Max(found, lastTold) + 1;
        }
        return tally;
    }

    private static int KillOne(string folder, int next, Random random)
    {
        var start = new ProcessStartInfo(Environment.ProcessPath!) { RedirectStandardOutput = true };
        foreach (string argument in new[] { "save-kills", "write", folder, next.ToString(CultureInfo.InvariantCulture) })
            start.ArgumentList.Add(argument);

        using var writer = Process.Start(start)!;
        // Waits for the first finished save, so that there is a number to compare with, and the
        // random delay does not include the start of the process.
        string told = writer.StandardOutput.ReadLine() + "\n";
        Thread.Sleep(TimeSpan.FromMilliseconds(random.NextDouble() * 50));
        writer.Kill();
        told += writer.StandardOutput.ReadToEnd();
        writer.WaitForExit();

        // The last line may be cut; what stands before it was told in full.
        string[] lines = told.Split('\n');
        // "5\n6\n7" splits into 5, 6, 7 and "5\n6\n" into 5, 6 and an empty string; the last but
        // one is 6 both times.
        return int.Parse(lines[^2], CultureInfo.InvariantCulture);
    }

    /// <summary>
    /// The number stands at both ends and chooses the letter between them, so neighbouring texts
    /// differ throughout: 27 fills with 'b', 28 with 'c'. The length stays at 100,000 characters.
    /// </summary>
    private static string TextOf(int number) => $"{number} ".PadRight(TextLength - 10, (char)('a' + number % 26)) + $"{number,10}";

    private sealed class Tally
    {
        public int Kills;
        public long Saved;
        public int Losses;
        public int FromPrevious;

        public void Add(Tally other)
        {
            Kills += other.Kills;
            Saved += other.Saved;
            Losses += other.Losses;
            FromPrevious += other.FromPrevious;
        }
    }
}
