using System.Diagnostics;
using System.Globalization;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Quarn.Engine;

/// <summary>Runs the game in a window. One host at a time lives in a process.</summary>
public sealed unsafe class WindowHost : IDisposable
{
    private const int RestMilliseconds = 100;

    private readonly WindowClock clock = new();
    private readonly SlowFrames slowFrames = new();
    private readonly EngineSession session;
    private readonly GraphicsDevice graphics;
    private readonly SdlEvents events;
    private readonly PosixSignalRegistration[] signals = [];
    private readonly SlowFrames lateFrames = new();
    private int swapInterval = 1;
    private bool distrustsRefreshRate;

    /// <exception cref="GraphicsException">This machine cannot show the game.</exception>
    public WindowHost(HostOptions options)
    {
        var setting = new ApplicationSetting(
            options.DataFolder ?? UserDataFolder,
            options.StreamingAssetsFolder ?? options.ContentFolder ?? AppContext.BaseDirectory,
            CultureInfo.CurrentCulture,
            WebBrowser.Open);
        session = new EngineSession(options, clock, Input, setting);
        Application.FollowNetwork();
        JitWarmUp.Start([typeof(Jitter2.World).Assembly, typeof(WindowHost).Assembly, .. options.GameAssemblies]);
        try
        {
            graphics = DesktopWindow.Open(options);
            events = new SdlEvents(graphics.Window, Input);
            int width, height;
            Sdl.Check(SDL_GetWindowSizeInPixels(graphics.Window, &width, &height));
            Screen.Resize(width, height);
            AudioOutput.OpenDevice();

            // A system that shuts down asks politely: the game still saves.
            signals = Array.ConvertAll([PosixSignal.SIGTERM, PosixSignal.SIGINT, PosixSignal.SIGHUP], signal => PosixSignalRegistration.Create(signal, QuitInstead));
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    /// <summary>Where the player's saves and settings lie unless the options name another folder.</summary>
    public static string UserDataFolder =>
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), Application.ProductName);

    /// <summary>The input queue. The devices write into it, and a script may, too.</summary>
    public InputQueue Input { get; } = new();

    /// <summary>Runs until the game quits, or for a number of frames; returns the exit code.</summary>
    /// <exception cref="GraphicsException">The driver refuses a shader or a framebuffer. Disposing the host still saves.</exception>
    public int Run(int? frames = null, Action? afterEachFrame = null)
    {
        for (int left = frames ?? int.MaxValue; left > 0 && Application.IsPlaying;)
        {
            long start = Stopwatch.GetTimestamp();
            events.Read(Application.IsMinimised ? RestMilliseconds : 0);
            session.RunFrame(clock.NextFrame(), draws: true);
            clock.Rest(Application.IsMinimised);
            AudioOutput.Rest(Application.IsMinimised);
            if (Application.IsMinimised)
                continue;

            graphics.Present();
            afterEachFrame?.Invoke();
            KeepPace(graphics, start);
            WaitForNextFrame(start);
            if (frames != null)
                left--;
        }
        return session.End();
    }

    /// <summary>Saves the last frame as PNG. Needs <see cref="HostOptions.Draw"/>.</summary>
    public void SaveScreenshot(string path) => graphics.Frame.SavePng(path);

    public void Dispose()
    {
        foreach (var signal in signals)
            signal.Dispose();
        events?.Dispose();
        session.Dispose();
        graphics?.Dispose();
    }

    // Multisampling doubles the cost of software rendering, so it stays only as long as the frame rate holds.
    private void KeepPace(GraphicsDevice device, long start)
    {
        if (device is not { IsSoftwareRendered: true, Frame.Samples: > 1 }
            || !slowFrames.ArePersistent(Stopwatch.GetElapsedTime(start).TotalSeconds, Application.TargetFrameRate))
            return;
        device.Frame.StopMultisampling();
        EngineConsole.Write($"Frames are too slow on {device.DriverName}, which uses no graphics card: edges are no longer smoothed.");
    }

    private static void QuitInstead(PosixSignalContext signal)
    {
        signal.Cancel = true;
        MainThread.Post(static () => Application.Quit());
    }

    // Where the screen synchronises, presenting has taken this time already.
    private void WaitForNextFrame(long start)
    {
        if (Application.TargetFrameRate <= 0)
            return;
        double taken = Stopwatch.GetElapsedTime(start).TotalSeconds;
        double rest = FollowScreen(taken) - taken;
        if (rest > 0.001)
            SDL_DelayPrecise((ulong)(rest * 1e9));
    }

    // Shows each frame for the same number of refreshes, or movement would jerk. Returns how long that takes, for drivers that don't wait for the screen.
    private double FollowScreen(double frameSeconds)
    {
        // On X11 SDL knows only the rate at the start: on a screen that has gone from 120 Hz to 60, two refreshes would make 30 frames a second.
        // A window without the focus may be covered, and then its frames come late on any screen.
        bool hasFocus = (SDL_GetWindowFlags(graphics.Window) & SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS) != 0;
        distrustsRefreshRate |= hasFocus && swapInterval > 1 && lateFrames.ArePersistent(frameSeconds, Application.TargetFrameRate);
        var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(graphics.Window));
        double refreshRate = mode == null || distrustsRefreshRate ? 0 : mode->refresh_rate;
        int refreshes = RefreshesPerFrame(refreshRate, Application.TargetFrameRate);
        if (swapInterval != refreshes)
            SDL_GL_SetSwapInterval(swapInterval = refreshes);
        return Math.Min(refreshes / refreshRate, 1.0 / Application.TargetFrameRate);
    }

    /// <summary>As many as the frame rate allows: 2 at 144 Hz, so 60 frames a second become 72. Screens of 120 Hz may have 119.88.</summary>
    internal static int RefreshesPerFrame(double refreshRate, int frameRate) => Math.Max((int)(refreshRate / frameRate + 0.1), 1);
}
