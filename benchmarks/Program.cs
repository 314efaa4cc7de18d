/*
 * Starts one benchmark by name: the first argument picks a topic from a sorted table, and the
 * arguments after it go to that topic's method. What the method returns becomes the exit code of
 * the process. Some topics, such as save-kills and balance, start this same executable again with
 * their own name as first argument, so renaming such a key here also means changing the string in
 * its class.
 */
using Quarn.Benchmarks;
using Quarn.Benchmarks.Analytics;
using Quarn.Benchmarks.Audio;
using Quarn.Benchmarks.Balance;
using Quarn.Benchmarks.Battle;
using Quarn.Benchmarks.Core;
using Quarn.Benchmarks.Crashes;
using Quarn.Benchmarks.Deploy;
using Quarn.Benchmarks.Devtools;
using Quarn.Benchmarks.Interface;
using Quarn.Benchmarks.Level;
using Quarn.Benchmarks.Model;
using Quarn.Benchmarks.Motion;
using Quarn.Benchmarks.Objects;
using Quarn.Benchmarks.Rendering;
using Quarn.Benchmarks.Serialization;
using Quarn.Benchmarks.Shopping;
using Quarn.Benchmarks.Text;
using Quarn.Benchmarks.Tweens;

// dotnet run -c Release --project benchmarks -- <topic> [arguments]
// Two styles: BenchmarkDotNet repeats what takes microseconds; whole frames need a running host and their 99th percentile, so they are timed by hand.
var topics = new SortedDictionary<string, Func<string[], int>>(StringComparer.Ordinal)
{
    ["balance"] = BalanceMeasurement.Run,
    ["battle"] = BattleMeasurement.Run,
    ["conditions"] = ConditionsMeasurement.Run,
    ["content"] = ContentBuildMeasurement.Run,
    ["debug-menu"] = DebugMenuMeasurement.Run,
    ["deploy"] = DeployBenchmarks.Run,
    ["event-kills"] = EventKills.Run,
    ["events"] = Measurement.Run<EventBenchmarks>,
    ["figures"] = FigureMeasurement.Run,
    ["frame"] = Measurement.Run<FrameBenchmarks>,
    ["game-kills"] = GameKills.Run,
    ["interface"] = Measurement.Run<InterfaceBenchmarks>,
    ["level"] = LevelMeasurement.Run,
    ["log"] = LogMeasurement.Run,
    ["mixer"] = MixerMeasurement.Run,
    ["navigation"] = NavigationMeasurement.Run,
    ["objects"] = Measurement.Run<ObjectBenchmarks>,
    ["physics"] = PhysicsMeasurement.Run,
    ["picture"] = PictureMeasurement.Run,
    ["save-kills"] = SaveKills.Run,
    ["scatter"] = ScatterMeasurement.Run,
    ["services"] = Measurement.Run<ServiceBenchmarks>,
    ["shop"] = ShopMeasurement.Run,
    ["shop-kills"] = ShopKills.Run,
    ["state"] = StateMeasurement.Run,
    ["statistics"] = StatisticsMeasurement.Run,
    ["tables"] = Measurement.Run<TableReadingBenchmarks>,
    ["text"] = TextMeasurement.Run,
    ["trees"] = TreeMeasurement.Run,
    ["tweens"] = Measurement.Run<TweenBenchmarks>,
    ["types"] = TypeBenchmarks.Run,
    ["values"] = Measurement.Run<ValueBenchmarks>,
};

// The lookup is ordinal, so "Frame" does not find "frame". For "balance 1,2 hunter" the topic gets
// ["1,2", "hunter"]; with the topic alone it gets an empty array, not null.
if (args.Length > 0 && topics.TryGetValue(args[0], out var run))
    return run(args[1..]);

Console.Error.WriteLine("Topics: " + string.Join(", ", topics.Keys));
// Tells a wrong call from a failed run, for which Measurement.Run and SaveKills return 1.
return 2;
