/*
 * Runs four measurements in turn under one headless host: lines into memory, lines from several
 * threads at once, lines with the console added, and error reports. Each sets up its own log
 * targets and disposes the log at its end, so that none writes to the targets of the one before.
 * Only the threaded one decides the exit code, by whether all its lines arrived whole; the others
 * just print their figures.
 */
using System.Diagnostics;
using System.Text;
using ExceptionsModule;

namespace Quarn.Benchmarks.Core;

/// <summary>What log lines and error reports cost. The console's output goes to a file meanwhile.</summary>
internal static class LogMeasurement
{
    private const string Format = "The pit of {0} has swallowed {1} on its way to the next plot, and it has grown by that";
    private const string Thing = "a little stone";
    private const int Threads = 4;

    public static int Run(string[] args)
    {
        using var host = new HeadlessHost(new HostOptions { GameAssemblies = [typeof(Context).Assembly] });
        MeasureMemorySink();
        var allArrived = MeasureThreads();
        MeasureConsoleSink();
        MeasureReports();
        return allArrived ? 0 : 1;
    }

    private static void MeasureMemorySink()
    {
        Log.InitTargets(LogTargetType.WriteOnFocusFile);
        Console.WriteLine("lines into the memory sink: " + WriteLines(3_000_000));
        Log.Dispose();
    }

    private static bool MeasureThreads()
    {
        const int linesEach = 250_000;

        // Large enough never to be cut, so that every line can be counted.
        var sink = new LogTargetFile("threads", flushOnWrite: false, loop: false, maxSize: 256);
        Log.AddTarget(sink);
        var names = Enumerable.Range(0, Threads).Select(number => $"thread {number}").ToArray();
        var start = Stopwatch.GetTimestamp();
        Parallel.ForEach(names, name => Write(linesEach, name));
        var seconds = Stopwatch.GetElapsedTime(start).TotalSeconds;

        // Each thread writes its own name, so there are four possible texts. A line mixed from two
        // threads matches none of them and is not counted.
        var expected = names.Select(name => "[Info]: " + string.Format(Format, name, Thing)).ToHashSet();
        // A line end of \r\n leaves an empty piece between the two characters, which the length
        // test drops. That test also keeps the slice in range; the slice cuts off the date, which
        // the expected texts lack.
        var whole = Encoding.UTF8.GetString(sink.GetBytes()!).Split(['\r', '\n'])
            .Count(line => line.Length > BsdTimeUtils.DateLength && expected.Contains(line[BsdTimeUtils.DateLength..]));
        Log.Dispose();
        Console.WriteLine($"from {Threads} threads: {Threads * linesEach / seconds:N0} a second, {whole:N0} of {Threads * linesEach:N0} arrived whole");
        return whole == Threads * linesEach;
    }

    private static void MeasureConsoleSink()
    {
        // Kept until the block has ended, because a line printed inside it would go to the file.
        string result;
        using (new ConsoleInFile())
        {
            Log.InitTargets(LogTargetType.WriteOnFocusFile, LogTargetType.FullConsoleSync);
            result = WriteLines(200_000);
            Log.Dispose();
        }

        Console.WriteLine("with the console sink: " + result);
    }

    private static void MeasureReports()
    {
        var content = new global::Content();
        content.Add(new OrderedDictionary<int, ExceptionsEntry>
        {
            [1] = new() { Id = 1, Title = ExcMap.RUNTIME_WARNING, Type = ExceptionType.Warning },
        });

        var milliseconds = new List<double>();
        using (new ConsoleInFile())
        {
            Log.InitTargets(LogTargetType.WriteOnFocusFile, LogTargetType.FullConsoleSync);
            using var context = new Context("Permanent", null, content);
            context.shared.Add<ExceptionsManager>();
            // Makes 1001 reports. The first is printed apart, as it bears the cost of the start,
            // and the other 1000 go into the timings.
            for (var i = 0; i <= 1000; i++)
            {
                var start = Stopwatch.GetTimestamp();
                Exc.Report(ExcMap.RUNTIME_WARNING, "The pit is too small");
                milliseconds.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            }
        }

        Log.Dispose();
        Timings.Print($"a warning without an exception, after a first one of {milliseconds[0]:0.0} ms", milliseconds[1..]);
    }

    /// <summary>Writes as many lines to warm up as to measure.</summary>
    private static string WriteLines(int count)
    {
        Write(count, "level 1");
        // Counts this thread only: what a sink allocates on another thread is not in the figure.
        var bytes = GC.GetAllocatedBytesForCurrentThread();
        var start = Stopwatch.GetTimestamp();
        Write(count, "level 1");
        var seconds = Stopwatch.GetElapsedTime(start).TotalSeconds;
        bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
        // The division of the bytes drops the fraction, so 150,000 bytes over 200,000 lines show
        // as 0 each.
        return $"{count / seconds:N0} a second, {bytes / count} bytes each";
    }

    private static void Write(int count, string name)
    {
        for (var i = 0; i < count; i++)
            Log.Info(Format, name, Thing);
    }

    /// <summary>Each line reaches the system at once, as it does when a shell redirects the output.</summary>
    private sealed class ConsoleInFile : IDisposable
    {
        /// <summary>
        /// Field initializers run before the constructor's body, so this holds the real console and
        /// not the file.
        /// </summary>
        private readonly TextWriter console = Console.Out;
        private readonly StreamWriter file = new(Path.Combine(Application.DataPath, "console.txt")) { AutoFlush = true };

        public ConsoleInFile() => Console.SetOut(file);

        public void Dispose()
        {
            // The real console returns first, so that nothing is written to a closed file.
            Console.SetOut(console);
            file.Dispose();
        }
    }
}
