/*
 * Plays a headless game up to its start window and times the GUI stage there, first with the debug
 * menu closed and then with it open. Two steps added to the frame loop enclose the stage: one at
 * the end of Draw notes time and allocated bytes, and EndPass at the end of Gui adds the
 * differences to the shared fields. MeasurePasses runs the frames and prints what has gathered in
 * them.
 */
using System.Diagnostics;
using Quarn.Game;
using Quarn.Game.Scripting;

namespace Quarn.Benchmarks.Devtools;

/// <summary>The GUI stage of the real game at its start window: with the debug menu closed, while it opens, and on the tab "Common".</summary>
internal sealed class DebugMenuMeasurement(HeadlessHost host)
{
    private const int Frames = 2000;

    private readonly List<double> passes = new(2 * Frames);
    private long passStart, bytesBefore, bytes;

    public static int Run(string[] arguments)
    {
        CompileConstants.RELEASE = false;
        using var host = new HeadlessHost(GameSetup.Options with { Seed = 7 });
        new DebugMenuMeasurement(host).Measure();
        return 0;
    }

    private void Measure()
    {
        var player = new ScriptedPlayer(host.Input);
        var gui = new GuiSteps(host.Input);
        Do(player.Click("Accept").Concat(player.Click("Continue")).Concat(ScriptedPlayer.WaitFor("Play")));

        // Steps of a stage run in the order of adding, so each of these stands at the end of its stage.
        FrameLoop.Add(FrameStage.Draw, () => (bytesBefore, passStart) = (GC.GetAllocatedBytesForCurrentThread(), Stopwatch.GetTimestamp()));
        FrameLoop.Add(FrameStage.Gui, EndPass);
        MeasurePasses("closed menu");

        Do(gui.Press("debug"));
        long start = Stopwatch.GetTimestamp();
        host.StepUntil(() => Gui.FindButton("Common") != null, maxFrames: 100);
        Console.WriteLine($"from the first press to the rows: {Stopwatch.GetElapsedTime(start).TotalMilliseconds:0} ms");

        Do(gui.Type("filter", "money").Concat(gui.Press("Common")));
        host.Step();
        string file = Path.Combine(Application.PersistentDataPath, JsonPrefs.GetFileName());
        // Typing the filter and opening the tab may already have written preferences. With the
        // file deleted only now, finding it after the passes means that the passes wrote it.
        File.Delete(file);
        MeasurePasses("open menu, tab \"Common\"");
        Console.WriteLine(File.Exists(file) ? "the preferences were written meanwhile" : "no file written");
    }

    private void MeasurePasses(string what)
    {
        // The first 2000 frames only warm up. The frame-loop steps record during them too, so the
        // list and the byte sum are reset before the frames that count.
        host.Step(Frames);
        passes.Clear();
        bytes = 0;
        host.Step(Frames);
        Timings.Print($"{what} ({bytes / Frames} bytes)", passes);
    }

    private void EndPass()
    {
        // The time is taken first, so that reading the byte counter and growing the list stay out
        // of it.
        double milliseconds = Stopwatch.GetElapsedTime(passStart).TotalMilliseconds;
        bytes += GC.GetAllocatedBytesForCurrentThread() - bytesBefore;
        passes.Add(milliseconds);
    }

    /// <summary>
    /// The sequences are lazy: each element asked for lets the script do its next input, and one
    /// frame then runs to react to it.
    /// </summary>
    private void Do(IEnumerable<Frame> step)
    {
        foreach (var _ in step)
            host.Step();
    }
}
