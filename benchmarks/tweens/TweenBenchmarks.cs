/*
 * Times a frame in which 500 nodes each move and grow, with the two tweens running alone or joined
 * in a sequence, as InSequences says. Start builds everything once for each value, and Frame only
 * steps the host.
 */
using System.Numerics;
using BenchmarkDotNet.Attributes;
using Quarn.Engine;

namespace Quarn.Benchmarks.Tweens;

/// <summary>A frame with 1,000 running tweens, alone or in pairs on sequences.</summary>
[MemoryDiagnoser]
public class TweenBenchmarks
{
    private HeadlessHost host = null!;

    [Params(false, true)]
    public bool InSequences { get; set; }

    [GlobalSetup]
    public void Start()
    {
        host = new HeadlessHost(new HostOptions { GameAssemblies = [] });
        for (int i = 0; i < 500; i++)
        {
            Transform node = new SceneObject("Node").Transform;
            Tween move = node.MoveTo(new Vector3(10), 1), grow = node.ScaleTo(3, 2).With(Ease.InOutSine);
            // Endless loops keep the tweens running however many frames the benchmark takes.
            if (InSequences)
                new Sequence().Append(move).Join(grow).Loops(-1, yoyo: true);
            else
                (_, _) = (move.Loops(-1, yoyo: true), grow.Loops(-1, yoyo: true));
        }

        // Leaves the first frames out of the measurement.
        host.Step(10);
    }

    [GlobalCleanup]
    public void End() => host.Dispose();

    [Benchmark]
    public void Frame() => host.Step();
}
