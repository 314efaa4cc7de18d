using BenchmarkDotNet.Columns;
using BenchmarkDotNet.Configs;
using BenchmarkDotNet.Diagnosers;
using BenchmarkDotNet.Jobs;
using BenchmarkDotNet.Running;
using BenchmarkDotNet.Toolchains.InProcess.Emit;
using Quarn.Benchmarks.Core;

// dotnet run -c Release --project benchmarks -- --filter '*'
Type[] topics =
[
    typeof(EventBenchmarks),
    typeof(ServiceBenchmarks),
];

// In this process: a build for each benchmark would take longer than the measurement.
var config = ManualConfig.Create(DefaultConfig.Instance)
    .AddJob(Job.ShortRun.WithToolchain(InProcessEmitToolchain.Instance))
    .AddDiagnoser(MemoryDiagnoser.Default)
    .HideColumns(Column.Error, Column.StdDev, Column.Job);
config.ArtifactsPath = Path.Combine(Path.GetTempPath(), "quarn-benchmarks");
BenchmarkSwitcher.FromTypes(topics).Run(args, config);
