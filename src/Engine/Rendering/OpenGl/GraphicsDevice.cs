using System.Runtime.InteropServices;
using SDL;
using Silk.NET.OpenGL;
using static SDL.SDL3;

namespace Quarn.Engine;

/// <summary>A window with an OpenGL 3.3 context and the engine's own frame. Belongs to the thread that made it.</summary>
internal sealed unsafe class GraphicsDevice : IDisposable
{
    private const int Samples = 4;

    private static readonly string[] SoftwareDrivers = ["llvmpipe", "softpipe", "SwiftShader", "Software", "Basic Render", "GDI Generic"];

    private readonly SDL_Window* window;
    private readonly SDL_GLContextState* context;

    // The driver calls it as long as the context lives.
    private readonly DebugProc reportMessage = ReportMessage;

    private GraphicsDevice(string title, int width, int height, bool visible)
    {
        IsVisible = visible;
        Sdl.Start(SDL_InitFlags.SDL_INIT_VIDEO);
        try
        {
            Sdl.Check(SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3));
            Sdl.Check(SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3));
            Sdl.Check(SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE));

            // The window only ever gets a copy of the finished frame.
            Sdl.Check(SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 0));
            var look = visible
                ? SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY
                : SDL_WindowFlags.SDL_WINDOW_HIDDEN;
            window = Sdl.Check(SDL_CreateWindow(title, width, height, SDL_WindowFlags.SDL_WINDOW_OPENGL | look));
            context = Sdl.Check(SDL_GL_CreateContext(window));
            Sdl.Check(SDL_GL_MakeCurrent(window, context));
            Gl = GL.GetApi(name => SDL_GL_GetProcAddress(name));
            ReportProblems();

            string driver = Gl.GetStringS(StringName.Renderer);
            IsSoftwareRendered = visible && SoftwareDrivers.Any(known => driver.Contains(known, StringComparison.OrdinalIgnoreCase));
            Frame = new FrameBuffer(Gl, Samples);
            Frame.Resize(width, height);
        }
        catch
        {
            Dispose();
            throw;
        }
        Graphics.Use(this);
    }

    public GL Gl { get; } = null!;

    public FrameBuffer Frame { get; } = null!;

    /// <summary>Somebody watches, so no frame may be late.</summary>
    public bool IsVisible { get; }

    /// <summary>The processor draws while somebody watches.</summary>
    public bool IsSoftwareRendered { get; }

    public SDL_Window* Window => window;

    /// <summary>The picture goes to a window, or wherever the driver that the environment names puts it.</summary>
    public static GraphicsDevice ForWindow(string title, int width, int height) => new(title, width, height, visible: true);

    /// <summary>Needs no display.</summary>
    public static GraphicsDevice Offscreen(int width, int height)
    {
        Sdl.Check(SDL_SetHintWithPriority(SDL_HINT_VIDEO_DRIVER, "offscreen"u8, SDL_HintPriority.SDL_HINT_OVERRIDE));
        Sdl.Check(SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1"u8));
        try
        {
            return new("", width, height, visible: false);
        }
        finally
        {
            SDL_ResetHint(SDL_HINT_VIDEO_DRIVER);
            SDL_ResetHint(SDL_HINT_NO_SIGNAL_HANDLERS);
        }
    }

    /// <summary>Shows the finished frame; waits for the screen if it synchronises.</summary>
    public void Present()
    {
        Frame.CopyToWindow();
        Sdl.Check(SDL_GL_SwapWindow(window));
    }

    public void Dispose()
    {
        Graphics.Use(null);
        if (context != null)
        {
            Frame?.Dispose();
            Gl?.Dispose();
            SDL_GL_DestroyContext(context);
        }
        if (window != null)
            SDL_DestroyWindow(window);
        Sdl.Stop(SDL_InitFlags.SDL_INIT_VIDEO);
    }

    private void ReportProblems()
    {
        // Newer than 3.3, but nearly every driver has it, and it names the faulty call.
        if (!SDL_GL_ExtensionSupported("GL_KHR_debug"u8))
            return;
        Gl.Enable(EnableCap.DebugOutput);
        Gl.Enable(EnableCap.DebugOutputSynchronous);
        Gl.DebugMessageCallback(reportMessage, null);
    }

    private static void ReportMessage(GLEnum source, GLEnum type, int id, GLEnum severity, int length, nint message, nint userParam)
    {
        string text = $"OpenGL: {Marshal.PtrToStringUTF8(message, length)}";
        if (type is GLEnum.DebugTypeError or GLEnum.DebugTypeUndefinedBehavior)
            EngineConsole.Error(text);
        else if (severity is GLEnum.DebugSeverityHigh or GLEnum.DebugSeverityMedium)
            EngineConsole.Warn(text);
    }
}
