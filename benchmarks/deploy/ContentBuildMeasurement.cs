/*
 * Builds the content twice into one temporary output folder, each time in a separate dotnet
 * process, so the second build meets the results of the first. Afterwards it makes the package
 * once more in this process, because only there are the times of the single products at hand, and
 * prints the longest ones. The folder goes away even when a build fails.
 */
using System.Diagnostics;
using Quarn.ContentBuilder;
using Quarn.ContentBuilder.Pipeline;

namespace Quarn.Benchmarks.Deploy;

/// <summary>How long developers wait for the content builder. It is started as the build starts it, so its own start counts.</summary>
public static class ContentBuildMeasurement
{
    private const int SlowestOutputs = 5;

    public static int Run(string[] args)
    {
        var folder = Directory.CreateTempSubdirectory("quarn-content-");
        try
        {
            string output = Path.Combine(folder.FullName, "output");
            Console.WriteLine($"Everything:      {TimeBuild(output):0.00} s (goal: under 60 s)");
            Console.WriteLine($"Nothing changed: {TimeBuild(output):0.00} s (goal: under 1 s)");
        }
        finally
        {
            folder.Delete(recursive: true);
        }

        Console.WriteLine("The slowest outputs:");
        foreach (var product in Package.Make(SourceFiles.Read(Folders.Sources)).Products.OrderByDescending(product => product.Time).Take(SlowestOutputs))
            Console.WriteLine($"{product.Time!.Value.TotalMilliseconds,6:0} ms  {product.Output.Path}");
        return 0;
    }

    private static double TimeBuild(string output)
    {
        long start = Stopwatch.GetTimestamp();
        using var builder = Process.Start(new ProcessStartInfo("dotnet", [typeof(Build).Assembly.Location, "build", "--output", output]) { RedirectStandardOutput = true })!;
        // Reading to the end comes before the wait: a child whose redirected output is not drained
        // can block on a full pipe, and the wait would then never end.
        builder.StandardOutput.ReadToEnd();
        builder.WaitForExit();
        return builder.ExitCode == 0 ? Stopwatch.GetElapsedTime(start).TotalSeconds : throw new InvalidOperationException("The content does not build.");
    }
}
