/*
 * Times how classes are found by base type or by attribute. Run first takes the cold answers once
 * with a stopwatch, then hands over to the benchmark, which repeats one question to a scanner of
 * its own.
 */
using System.Diagnostics;
using BenchmarkDotNet.Attributes;
using ObrelEngine.Utils;

namespace Quarn.Benchmarks.Core;

public class TypeBenchmarks
{
    private readonly CachedAssemblyScanner scanner = new();

    /// <summary>Begins with what happens only once in a process, as at the start of the game.</summary>
    public static int Run(string[] args)
    {
        var names = 0;
        var start = Stopwatch.GetTimestamp();
        // Takes only headings of exactly three words, "classes of X", where X is a type in the
        // assembly of Context. GetType gives null for other names, and those are skipped.
        foreach (var heading in TypeTable.Sections.Keys)
            if (heading.Split(' ') is ["classes", "of", var name] && typeof(Context).Assembly.GetType(name) is { } asked)
                names += TypeTable.GetClasses(asked).Count;
        names += TypeTable.GetMarkedClasses(typeof(DeveloperSettingsAttribute)).Count;
        var cold = Stopwatch.GetElapsedTime(start);

        var result = Measurement.Run<TypeBenchmarks>(args);
        Console.WriteLine($"first answers, {names} classes in all: {cold.TotalMilliseconds:0.0} ms");
        return result;
    }

    [Benchmark(Description = "a later answer for the largest family")]
    public int AskAgain() => scanner.GetTypesMapByNameSafe<IContextInstance>().Count;
}
