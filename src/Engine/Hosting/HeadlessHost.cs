using System.Globalization;

namespace Quarn.Engine;

/// <summary>Runs the same game without a window, on the calling thread, and moves only when told.</summary>
public sealed class HeadlessHost : IDisposable
{
    // That of a usual frame: if the game's clock outran the servers, requests would time out on a busy machine.
    private static readonly TimeSpan LongestWait = TimeSpan.FromSeconds(1 / 60.0);

    private readonly ManualClock clock;
    private readonly string? temporaryFolder;
    private readonly List<string> openedUrls = [];
    private readonly List<(float Strength, float Seconds)> rumbles = [];
    private readonly EngineSession session;
    private readonly GraphicsDevice? graphics;

    public HeadlessHost(HostOptions options)
    {
        clock = new ManualClock(options.StartTime ?? new DateTime(2026, 1, 1, 12, 0, 0, DateTimeKind.Utc));
        if (options.DataFolder == null)
            temporaryFolder = Directory.CreateTempSubdirectory("quarn-").FullName;

        var setting = new ApplicationSetting(
            options.DataFolder ?? temporaryFolder!,
            options.StreamingAssetsFolder ?? options.ContentFolder ?? AppContext.BaseDirectory,
            options.DeviceCulture ?? CultureInfo.GetCultureInfo("en-US"), // the same on each machine
            OpenAddress);
        try
        {
            session = new EngineSession(options, clock, Input, setting);
            Background.RunsInDelivery = true;
            IsNetworkReachable = true;
            Engine.Input.Motors = Rumble;
            if (options.Draw)
                graphics = GraphicsDevice.Offscreen(options.Width, options.Height);
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    public InputQueue Input { get; } = new();

    public IReadOnlyList<string> OpenedUrls => openedUrls;

    /// <summary>The gamepad rumbles that the game has requested.</summary>
    public IReadOnlyList<(float Strength, float Seconds)> Rumbles => rumbles;

    /// <summary>The network state that the game sees. It starts as true, whatever the machine has; requests are sent in any case.</summary>
    public bool IsNetworkReachable
    {
        get => Application.IsNetworkReachable;
        set => Application.IsNetworkReachable = value;
    }

    /// <summary>Whether frames are rendered. Turn it off to save time while no picture is needed.</summary>
    public bool IsDrawing { get; set; } = true;

    /// <summary>The game has called <see cref="Application.Quit"/>: it takes no more steps.</summary>
    public bool HasQuit => !Application.IsPlaying;

    /// <summary>Runs a number of frames. If the host draws, only the last of them is rendered.</summary>
    public void Step(int frames = 1, float seconds = 1 / 60f)
    {
        if (!(seconds > 0))
            throw new ArgumentOutOfRangeException(nameof(seconds), seconds, "Time moves on in every frame.");
        for (int left = frames; left > 0 && !HasQuit; left--)
        {
            if (!Application.IsMinimised)
                clock.Advance(seconds);
            session.RunFrame(seconds, draws: IsDrawing && left == 1);
        }
    }

    /// <summary>Lets real time pass without a frame, as when a machine sleeps. A window gives a frame 0.1 s at most, however long it took.</summary>
    public void Hang(double seconds) => clock.Advance(seconds);

    /// <summary>Steps until the condition holds; returns whether it did.</summary>
    public bool StepUntil(Func<bool> condition, int maxFrames, float seconds = 1 / 60f)
    {
        for (int i = 0; i < maxFrames && !condition(); i++)
        {
            Step(1, seconds);

            // Frames here take no time, but servers do.
            WebTraffic.WaitForAnswer(LongestWait);
        }
        return condition();
    }

    /// <summary>Saves the last frame as PNG.</summary>
    public void SaveScreenshot(string path)
    {
        if (graphics == null)
            throw new InvalidOperationException("This host makes no picture: set Draw in its options.");
        graphics.Frame.SavePng(path);
    }

    /// <summary>Shuts down normally and returns the exit code. The last picture stays available.</summary>
    public int Quit() => session.End();

    public void Dispose()
    {
        session?.Dispose();
        graphics?.Dispose();
        if (temporaryFolder != null && Directory.Exists(temporaryFolder))
            Directory.Delete(temporaryFolder, recursive: true);
    }

    private bool Rumble(float strength, float seconds)
    {
        rumbles.Add((strength, seconds));
        return true;
    }

    private bool OpenAddress(string address)
    {
        openedUrls.Add(address);
        return true;
    }
}
