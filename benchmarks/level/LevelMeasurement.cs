/*
 * Plays the real game in a window by a script and prints timings on the way. Play is an iterator
 * which the host advances once after each frame, so each "yield return" means waiting one frame.
 * It clicks through to the start window, loads the second level and lets GoRound steer the pit
 * while frame times, physics steps and allocated bytes are gathered in lists. Quitting the
 * application at the end of Play ends the host's run.
 */
using System.Diagnostics;
using System.Numerics;
using Quarn.Game;
using Quarn.Game.Scripting;
using ObjectsInteractionsModule;

namespace Quarn.Benchmarks.Level;

/// <summary>
/// The real game in a window: its start, and the second level with the pit going round through the things.
/// The argument "upright" takes 720x1280 in place of 1600x900. Without a display: SDL_VIDEO_DRIVER=offscreen.
/// </summary>
internal sealed class LevelMeasurement(ScriptedPlayer player, InputQueue input)
{
    private const float WarmUpSeconds = 5;
    private const float MeasuredSeconds = 30;
    /// <summary>
    /// The lists get this capacity at once, because a list growing during the measurement would add
    /// to the bytes being counted. Over 30 seconds it is enough for about 3300 frames a second.
    /// </summary>
    private const int MostFrames = 100_000;

    /// <summary>
    /// Corners of the pit's way, as x and z on the floor. Steer visits them in this order and then
    /// starts again with the first.
    /// </summary>
    private static readonly Vector2[] Round = [new(-12, -8), new(-12, 3), new(12, 3), new(12, -8), new(5, -16), new(-5, -16)];

    private readonly List<double> frames = new(MostFrames);
    private readonly List<double> steps = new(MostFrames);
    private readonly List<long> bytes = new(MostFrames);
    private long stepStart;
    private int corner;

    public static int Run(string[] arguments)
    {
        string folder = Directory.CreateTempSubdirectory("quarn-level-").FullName;
        var (width, height) = arguments is ["upright"] ? (720, 1280) : GameSetup.WideSize;
        using (var host = new WindowHost(GameSetup.Options with { DataFolder = folder, Seed = 7, Width = width, Height = height }))
        {
            using var play = new LevelMeasurement(new ScriptedPlayer(host.Input), host.Input).Play().GetEnumerator();
            host.Run(afterEachFrame: () => play.MoveNext());
        }

        // The folder is deleted only after the block above has disposed the host that keeps its
        // data there.
        Directory.Delete(folder, recursive: true);
        return 0;
    }

    private static IEnumerable<Frame> LoadSecondLevel()
    {
        Context.root.TryFindServiceDebug<QuarnLevelsProvider>(out var levels);
        long start = Stopwatch.GetTimestamp();
        levels!.LoadQuarnLevel(1);
        foreach (Frame frame in ScriptedPlayer.WaitUntil(() => Scenes.FindFirst<ResourceItem>()?.Controller != null, "the level"))
            yield return frame;
        Console.WriteLine($"from one level to the next: {Stopwatch.GetElapsedTime(start).TotalMilliseconds:0} ms");
    }

    private IEnumerable<Frame> Play()
    {
        foreach (Frame frame in player.Click("Accept").Concat(player.Click("Continue")).Concat(ScriptedPlayer.WaitFor("Play")))
            yield return frame;
        Console.WriteLine($"from the process's start to the start window, consent included: {(DateTime.Now - Process.GetCurrentProcess().StartTime).TotalSeconds:0.00} s");

        // No machine keeps this rate, so multisampling ends, and its shaders are compiled anew, before anything is measured.
        Application.TargetFrameRate = int.MaxValue;
        foreach (Frame frame in LoadSecondLevel().Concat(ScriptedPlayer.Wait(4)).Concat(player.Click("Play")).Concat(GoRound()))
            yield return frame;
        Timings.Print("whole frame", frames);
        Timings.Print("physics step with floor cut and triggers", steps);
        // Sorting is for the median, which is the middle element, or the upper of the two middle
        // ones for an even count. The share without allocations is cut to whole per cent: 199 of
        // 200 frames print as 99.
        bytes.StableSort(static (a, b) => a.CompareTo(b));
        Console.WriteLine($"bytes a frame: median {bytes[bytes.Count / 2]}, mean {bytes.Average():0}; {100 * bytes.Count(count => count == 0) / bytes.Count} % of the frames have none");
        Application.Quit();
    }

    private IEnumerable<Frame> GoRound()
    {
        Transform pit = Scenes.FindFirst<PlayerQuarn>()!.Transform;
        double start = Time.UnscaledElapsed;
        double longest = 0;
        // Steering stands in the loop's last part, so it runs after the frame's time has been
        // taken and is not measured.
        for (; Time.UnscaledElapsed < start + WarmUpSeconds; Steer(pit))
        {
            long before = Stopwatch.GetTimestamp();
            // Control goes to the host here and returns after the next frame, so the time between
            // is that of a whole frame.
            yield return default;
            longest = Math.Max(longest, Stopwatch.GetElapsedTime(before).TotalMilliseconds);
        }

        Console.WriteLine($"the longest frame while the run's first things are swallowed: {longest:0.0} ms");

        // Steps of a stage run in the order of adding, so each of these stands at the end of its stage.
        FrameLoop.Add(FrameStage.Pointer, () => stepStart = Stopwatch.GetTimestamp());
        FrameLoop.Add(FrameStage.Triggers, EndStep);
        // Both loops count from the same start: warm-up ends after 5 seconds and measuring after
        // 35. The two steps above are added between them, so no physics step of the warm-up gets
        // into the list.
        for (; Time.UnscaledElapsed < start + WarmUpSeconds + MeasuredSeconds; Steer(pit))
        {
            (long before, long allocated) = (Stopwatch.GetTimestamp(), GC.GetAllocatedBytesForCurrentThread());
            yield return default;
            frames.Add(Stopwatch.GetElapsedTime(before).TotalMilliseconds);
            bytes.Add(GC.GetAllocatedBytesForCurrentThread() - allocated);
        }
    }

    private void EndStep()
    {
        steps.Add(Stopwatch.GetElapsedTime(stepStart).TotalMilliseconds);
        // The clock starts anew, so that if the stage runs again before the next Pointer stage,
        // that run is measured from the end of this one.
        stepStart = Stopwatch.GetTimestamp();
    }

    private void Steer(Transform pit)
    {
        // Height is left out, as the round lies on the floor. Within half a unit of the corner the
        // next one becomes the goal, after index 5 again index 0, but the stick turns to it only
        // on the next call.
        Vector2 way = Round[corner] - new Vector2(pit.Position.X, pit.Position.Z);
        if (way.Length() < 0.5f)
            corner = (corner + 1) % Round.Length;
        // Normalising pushes the stick fully at any distance, so the pit does not slow down near a
        // corner.
        input.Stick(Vector2.Normalize(way));
    }
}
