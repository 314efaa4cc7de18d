using BenchmarkDotNet.Columns;
using BenchmarkDotNet.Configs;
using BenchmarkDotNet.Diagnosers;
using BenchmarkDotNet.Jobs;
using BenchmarkDotNet.Running;
using BenchmarkDotNet.Toolchains.InProcess.Emit;

namespace Quarn.Benchmarks;

/// <summary>Runs a class of BenchmarkDotNet methods and prints their time and memory.</summary>
public static class Measurement
{
    public static int Run<T>(string[] args)
    {
        // In this process: a build for each method would take longer than the measurement.
        var config = ManualConfig.Create(DefaultConfig.Instance)
            .AddJob(Job.ShortRun.WithToolchain(InProcessEmitToolchain.Instance))
            .AddDiagnoser(MemoryDiagnoser.Default)
            .HideColumns(Column.Error, Column.StdDev, Column.Job);
        config.ArtifactsPath = Path.Combine(Path.GetTempPath(), "quarn-benchmarks");
        return BenchmarkRunner.Run<T>(config, args).HasCriticalValidationErrors ? 1 : 0;
    }
}
