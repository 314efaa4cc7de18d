using System.Diagnostics;

namespace Quarn.Benchmarks;

/// <summary>For work whose slowest runs matter as much as the usual ones, such as a frame.</summary>
internal static class Timings
{
    /// <summary>Runs the step as often to warm up as to measure, and prints its times and its garbage.</summary>
    public static void Measure(string what, int count, Action step)
    {
        for (int i = 0; i < count; i++)
            step();
        var milliseconds = new List<double>(count);
        long bytes = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < count; i++)
        {
            long start = Stopwatch.GetTimestamp();
            step();
            milliseconds.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }

        bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
        Print($"{what} ({bytes / count} bytes)", milliseconds);
    }

    public static void Print(string what, List<double> milliseconds)
    {
        milliseconds.StableSort(static (a, b) => a.CompareTo(b));
        Console.WriteLine($"{what}: median {milliseconds[milliseconds.Count / 2]:0.000} ms, 99 % below {milliseconds[milliseconds.Count * 99 / 100]:0.000} ms, least {milliseconds[0]:0.000} ms");
    }
}
