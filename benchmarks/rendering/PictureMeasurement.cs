using System.Diagnostics;
using System.Numerics;
using Quarn.Gallery;

namespace Quarn.Benchmarks.Rendering;

/// <summary>
/// Whole frames of a full level with a HUD over it, as a window shows them. Without a display: SDL_VIDEO_DRIVER=offscreen.
/// With the argument "smooth", edges are smoothed even where the processor draws.
/// </summary>
internal static class PictureMeasurement
{
    private const int WarmUpFrames = 300;
    private const int Frames = 1000;

    public static int Run(string[] arguments)
    {
        string folder = Directory.CreateTempSubdirectory("quarn-picture-").FullName;
        using var host = new WindowHost(new HostOptions { GameAssemblies = [typeof(PictureMeasurement).Assembly], DataFolder = folder, Width = 720, Height = 1280 });

        // A rate that cannot be kept ends the smoothing of edges during the warm-up; without any goal it stays.
        Application.TargetFrameRate = arguments is ["smooth"] ? 0 : int.MaxValue;
        FullLevel.Scatter(new Stage(new Vector2(20, 24)));
        Stage.AddCamera(new Vector3(0, 0, 1), 55);
        AddHud();
        var clock = new SceneObject("Clock").AddComponent<FrameClock>();
        host.Run(WarmUpFrames + Frames);
        Timings.Print("whole frame", clock.Frames);
        Timings.Print("sorting, culling, batches", clock.Fillings);
        Console.WriteLine($"{clock.BytesPerFrame} bytes a frame");
        Directory.Delete(folder, recursive: true);
        return 0;
    }

    /// <summary>60 elements and 600 characters.</summary>
    private static void AddHud()
    {
        var canvas = SceneObject.Create<RectTransform>("Hud");
        canvas.AddComponent<Canvas>();
        for (int i = 0; i < 60; i++)
        {
            var element = SceneObject.Create<RectTransform>("Element", canvas.Transform);
            var place = (RectTransform)element.Transform;
            place.SizeDelta = new Vector2(110, 40);
            place.AnchoredPosition = new Vector2(i % 6 * 118 - 295, 600 - i / 6 * 44);
            if (i % 2 == 0)
                element.AddComponent<Image>().Color = new Color(1, 1, 1, 0.8f);
            else
                element.AddComponent<Label>(label => (label.Text, label.FontSize) = ("twenty characters !!", 11));
        }
    }

    /// <summary>Notes the time between frames, and what the part of the work takes that needs no graphics driver.</summary>
    private sealed class FrameClock : Component
    {
        private readonly DrawList list = new();
        private long lastFrame;
        private long firstBytes;
        private int frame;

        public List<double> Frames { get; } = new(PictureMeasurement.Frames);

        public List<double> Fillings { get; } = new(PictureMeasurement.Frames);

        public long BytesPerFrame { get; private set; }

        protected internal override void Update()
        {
            long now = Stopwatch.GetTimestamp();
            if (++frame > WarmUpFrames)
            {
                Frames.Add(Milliseconds(lastFrame, now));
                BytesPerFrame = (GC.GetAllocatedBytesForCurrentThread() - firstBytes) / (frame - WarmUpFrames);
            }
            else
            {
                firstBytes = GC.GetAllocatedBytesForCurrentThread();
            }

            lastFrame = now;
            if (frame % 10 != 0 || Camera.Main is not { } camera)
                return;
            Light? light = null;
            foreach (var shining in ComponentList<Light>.Running)
                light = shining;
            long start = Stopwatch.GetTimestamp();
            list.Fill(camera.View, new Vector2(Screen.Width, Screen.Height), camera.CullingMask, light, 1024);
            long end = Stopwatch.GetTimestamp();
            if (frame > WarmUpFrames)
                Fillings.Add(Milliseconds(start, end));

            // Not part of the frame.
            lastFrame += Stopwatch.GetTimestamp() - start;
        }

        private static double Milliseconds(long from, long to) => Stopwatch.GetElapsedTime(from, to).TotalMilliseconds;
    }
}
