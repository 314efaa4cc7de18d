using System.Diagnostics;
using System.Globalization;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Quarn.Engine;

/// <summary>Runs the game in a window. One host at a time lives in a process.</summary>
public sealed unsafe class WindowHost : IDisposable
{
    private const int NoGraphicsExitCode = 3;
    private const int RestMilliseconds = 100;

    // A title bar and borders, which SDL cannot tell before the window is there.
    private const int WindowFrame = 40;

    private readonly WindowClock clock = new();
    private readonly SlowFrames slowFrames = new();
    private readonly EngineSession session;
    private readonly GraphicsDevice? graphics;
    private readonly SdlEvents? events;
    private readonly PosixSignalRegistration[] signals = [];

    public WindowHost(HostOptions options)
    {
        string userFolder = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create);
        var setting = new ApplicationSetting(
            options.DataFolder ?? Path.Combine(userFolder, Application.ProductName),
            options.StreamingAssetsFolder ?? options.ContentFolder ?? AppContext.BaseDirectory,
            CultureInfo.CurrentCulture,
            WebBrowser.Open);
        session = new EngineSession(options, clock, Input, setting);
        Application.FollowNetwork();
        try
        {
            graphics = OpenWindow(options);
            if (graphics == null)
                return;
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

    /// <summary>The devices write here, and a script may, too.</summary>
    public InputQueue Input { get; } = new();

    /// <summary>Runs until the game quits, or for a number of frames; answers the exit code.</summary>
    public int Run(int? frames = null, Action? afterEachFrame = null)
    {
        if (graphics == null || events == null)
            return NoGraphicsExitCode;

        for (int left = frames ?? int.MaxValue; left > 0 && Application.IsPlaying;)
        {
            long start = Stopwatch.GetTimestamp();
            events.Read(Application.IsMinimised ? RestMilliseconds : 0);
            session.RunFrame(clock.NextFrame(), draws: true);
            clock.Rest(Application.IsMinimised);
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

    /// <summary>Saves the last frame as PNG.</summary>
    public void SaveScreenshot(string path) => graphics?.Frame.SavePng(path);

    public void Dispose()
    {
        foreach (var signal in signals)
            signal.Dispose();
        events?.Dispose();
        session.Dispose();
        graphics?.Dispose();
    }

    // Smooth edges double what a processor needs for a picture. It keeps them only as long as it keeps the frame rate.
    private void KeepPace(GraphicsDevice device, long start)
    {
        if (device is not { IsSoftwareRendered: true, Frame.Samples: > 1 }
            || !slowFrames.ArePersistent(Stopwatch.GetElapsedTime(start).TotalSeconds, Application.TargetFrameRate))
            return;
        device.Frame.StopMultisampling();
        EngineConsole.Write("Frames are too slow: edges are no longer smoothed.");
    }

    private static void QuitInstead(PosixSignalContext signal)
    {
        signal.Cancel = true;
        MainThread.Post(static () => Application.Quit());
    }

    private static GraphicsDevice? OpenWindow(HostOptions options)
    {
        // Only the window's own button closes it: a key press in the heat of a fight must not.
        SDL_SetHint(SDL_HINT_WINDOWS_CLOSE_ON_ALT_F4, "0"u8);
        try
        {
            var (width, height) = FittingSize(options.Width, options.Height);
            var graphics = GraphicsDevice.ForWindow(Application.ProductName, width, height);
            SDL_GL_SetSwapInterval(1);
            return graphics;
        }
        catch (SdlException failure)
        {
            EngineConsole.Error($"No picture: {failure.Message}");
            SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, Application.ProductName,
                $"{Application.ProductName} needs a graphics driver with OpenGL 3.3.\n\n{failure.Message}", null);
            return null;
        }
    }

    /// <summary>The wished size, or the largest of the same shape that the screen has room for.</summary>
    private static (int Width, int Height) FittingSize(int width, int height)
    {
        Sdl.Start(SDL_InitFlags.SDL_INIT_VIDEO);
        try
        {
            SDL_Rect room;
            if (SDL_GetCurrentVideoDriver() == "offscreen" || !SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &room))
                return (width, height);
            float scale = Math.Min(1, Math.Min((float)room.w / width, (float)(room.h - WindowFrame) / height));
            return ((int)(width * scale), (int)(height * scale));
        }
        finally
        {
            Sdl.Stop(SDL_InitFlags.SDL_INIT_VIDEO);
        }
    }

    // Where the screen synchronises, presenting has taken this time already.
    private static void WaitForNextFrame(long start)
    {
        if (Application.TargetFrameRate <= 0)
            return;
        double rest = 1.0 / Application.TargetFrameRate - Stopwatch.GetElapsedTime(start).TotalSeconds;
        if (rest > 0.001)
            SDL_DelayPrecise((ulong)(rest * 1e9));
    }
}
