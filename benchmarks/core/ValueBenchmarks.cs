/*
 * Times three small operations on fixed inputs: reading a colour, writing a remaining time and
 * multiplying two ReliableFloat values.
 */
using BenchmarkDotNet.Attributes;

namespace Quarn.Benchmarks.Core;

public class ValueBenchmarks
{
    private ReliableFloat price = 12.5f;
    private ReliableFloat factor = -1.25f;
    /// <summary>
    /// One day, one hour, one minute and one second: 86,400 + 3,600 + 60 + 1, so no unit is zero.
    /// </summary>
    private int seconds = 90_061;

    [Benchmark(Description = "a colour that was read before")]
    public Color ReadColour() => ColorUtils.HexToColor("#FF800040");

    [Benchmark(Description = "the text of a remaining time")]
    public string WriteTimeLeft() => TimeUtils.GetTimeLeft(seconds, withSeconds: true);

    [Benchmark(Description = "a fixed-point product")]
    public ReliableFloat Multiply() => price * factor;
}
