/*
 * Plays the game by script and times the frames around the shop. Play is an iterator in which each
 * yield hands over one frame: without a window a loop steps the host for each of them, and with
 * one the host calls MoveNext after each frame. Time taken before a yield and read after it
 * therefore covers what ran between. Play gets past the first screens, opens the shop again and
 * again, and ends with MeasureStillFrames while it stands open.
 */
using System.Diagnostics;
using Quarn.Game;
using Quarn.Game.Scripting;

namespace Quarn.Benchmarks.Shopping;

/// <summary>
/// The real game in a window, with the test store: the frame in which the shop opens, and frames while it stands open.
/// Without a display: SDL_VIDEO_DRIVER=offscreen. The argument "headless" leaves the drawing out.
/// </summary>
internal sealed class ShopMeasurement(ScriptedPlayer player)
{
    private const int Openings = 20;
    private const int StillFrames = 600;

    public static int Run(string[] arguments)
    {
        CompileConstants.RETAIL = false;
        string folder = Directory.CreateTempSubdirectory("quarn-shop-").FullName;
        var options = GameSetup.Options with { DataFolder = folder, Seed = 7, Width = 720, Height = 1280 };
        if (arguments is ["headless"])
        {
            using var host = new HeadlessHost(options);
            foreach (var _ in new ShopMeasurement(new ScriptedPlayer(host.Input)).Play())
                host.Step();
        }
        else
        {
            using var host = new WindowHost(options);
            // Declared after the host, so it is disposed first.
            using var play = new ShopMeasurement(new ScriptedPlayer(host.Input)).Play().GetEnumerator();
            host.Run(afterEachFrame: () => play.MoveNext());
        }

        // The host is disposed at the end of its branch, before its data folder goes.
        Directory.Delete(folder, recursive: true);
        return 0;
    }

    private static IEnumerable<Frame> MeasureStillFrames()
    {
        // Sized in advance: frames.Add runs before the allocated bytes are read, so a growing list
        // would count as the game's.
        var (frames, bytes) = (new List<double>(StillFrames), new List<long>(StillFrames));
        while (frames.Count < StillFrames)
        {
            (long start, long allocated) = (Stopwatch.GetTimestamp(), GC.GetAllocatedBytesForCurrentThread());
            yield return default;
            frames.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            bytes.Add(GC.GetAllocatedBytesForCurrentThread() - allocated);
        }

        Timings.Print("a frame with the shop open and still", frames);
        Console.WriteLine($"{bytes.Count(count => count == 0)} of these {StillFrames} frames allocate nothing; the others, the clock's ticks, at most {bytes.Max()} bytes");
    }

    private IEnumerable<Frame> Play()
    {
        foreach (Frame frame in player.Click("Accept").Concat(player.Click("Continue")).Concat(ScriptedPlayer.WaitFor("Play")))
            yield return frame;

        // No machine keeps this rate, so multisampling ends before anything is measured.
        Application.TargetFrameRate = int.MaxValue;
        foreach (Frame frame in ScriptedPlayer.Wait(4))
            yield return frame;

        var openings = new List<double>();
        // One round more than Openings, since the first is reported by itself and 20 later ones
        // remain.
        for (int i = 0; i <= Openings; i++)
        {
            // The click's last frame is the one in which the button is released.
            double milliseconds = 0;
            foreach (Frame frame in player.Click("Shop"))
            {
                long start = Stopwatch.GetTimestamp();
                yield return frame;
                // Overwritten in each frame of the click, so only the last one's time is left.
                milliseconds = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            }

            openings.Add(milliseconds);
            // The last round does not close the shop, because the still frames need it open.
            foreach (Frame frame in ScriptedPlayer.Wait(1).Concat(i < Openings ? player.Click("Close") : MeasureStillFrames()))
                yield return frame;
        }

        Console.WriteLine($"the frame of the first opening: {openings[0]:0.0} ms");
        Timings.Print("the frame of a later opening", openings[1..]);
        // The callback ignores the end of this iterator, so a window needs this to leave Run.
        Application.Quit();
    }
}
