using SDL;
using Silk.NET.OpenGL;
using static SDL.SDL3;

namespace Quarn.Engine;

/// <summary>A window with an OpenGL 3.3 context and the engine's own framebuffer. Belongs to the thread that made it.</summary>
internal sealed unsafe class GraphicsDevice : IDisposable
{
    private const int Samples = 4;

    private static readonly string[] SoftwareDrivers = ["llvmpipe", "softpipe", "SwiftShader", "Software", "Basic Render", "GDI Generic"];

    private readonly SDL_Window* window;
    private readonly SDL_GLContextState* context;
    private readonly DriverMessages? messages;
    private readonly bool hasStartedVideo;
    private bool isDisposed;

    private GraphicsDevice(string title, int width, int height, bool visible, bool keepsPicture)
    {
        IsVisible = visible;
        try
        {
            Sdl.Start(SDL_InitFlags.SDL_INIT_VIDEO);
            hasStartedVideo = true;
            Sdl.Check(SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3));
            Sdl.Check(SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3));
            Sdl.Check(SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE));

            // Only a window that is drawn into directly needs depth and stencil of its own.
            Sdl.Check(SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, keepsPicture ? 0 : 24));
            Sdl.Check(SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, keepsPicture ? 0 : 8));
            var look = visible
                ? SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY
                : SDL_WindowFlags.SDL_WINDOW_HIDDEN;
            window = Sdl.Check(SDL_CreateWindow(title, width, height, SDL_WindowFlags.SDL_WINDOW_OPENGL | look));
            context = Sdl.Check(SDL_GL_CreateContext(window));
            Sdl.Check(SDL_GL_MakeCurrent(window, context));
            Gl = GL.GetApi(name => SDL_GL_GetProcAddress(name));
            messages = new DriverMessages(Gl);

            DriverName = Gl.GetStringS(StringName.Renderer);
            IsSoftwareRendered = visible && SoftwareDrivers.Any(known => DriverName.Contains(known, StringComparison.OrdinalIgnoreCase));
            Graphics.Use(this);
            Frame = new FrameBuffer(Gl, Math.Min(Samples, Gl.GetInteger(GLEnum.MaxSamples)), keepsPicture);
            Frame.Resize(width, height);
        }
        catch (Exception failure)
        {
            Dispose();
            throw failure as GraphicsException ?? new($"{Application.ProductName} needs a graphics driver with OpenGL 3.3 ({failure.Message}).");
        }
    }

    public GL Gl { get; } = null!;

    public FrameBuffer Frame { get; } = null!;

    public string DriverName { get; } = "";

    /// <summary>True for a window that a player sees, where no frame may be late.</summary>
    public bool IsVisible { get; }

    /// <summary>True when a visible window is rendered in software.</summary>
    public bool IsSoftwareRendered { get; }

    public SDL_Window* Window => window;

    /// <summary>Creates a device that renders into a visible window, through the video driver that the environment names.</summary>
    /// <param name="keepsPicture">Whether the last frame can be saved, which costs a copy in each frame.</param>
    public static GraphicsDevice ForWindow(string title, int width, int height, bool keepsPicture) => new(title, width, height, visible: true, keepsPicture);

    /// <summary>
    /// Creates a device that renders offscreen. It needs no display where EGL exists; Windows and macOS get a hidden window of their own driver.
    /// </summary>
    public static GraphicsDevice Offscreen(int width, int height)
    {
        Sdl.Check(SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1"u8));
        Sdl.Check(SDL_SetHintWithPriority(SDL_HINT_VIDEO_DRIVER, "offscreen"u8, SDL_HintPriority.SDL_HINT_OVERRIDE));
        try
        {
            return Hidden();
        }
        catch (GraphicsException)
        {
            SDL_ResetHint(SDL_HINT_VIDEO_DRIVER);
            return Hidden();
        }
        finally
        {
            SDL_ResetHint(SDL_HINT_VIDEO_DRIVER);
            SDL_ResetHint(SDL_HINT_NO_SIGNAL_HANDLERS);
        }

        GraphicsDevice Hidden() => new("", width, height, visible: false, keepsPicture: true);
    }

    /// <summary>Shows the finished frame by swapping buffers; with vsync it waits for the screen.</summary>
    public void Present()
    {
        Frame.CopyToWindow();

        // Swapping does nothing with the offscreen driver: a software renderer would queue dozens of frames, and then stall for all of them.
        if (IsSoftwareRendered)
            Gl.Finish();
        Sdl.Check(SDL_GL_SwapWindow(window));
    }

    public void Dispose()
    {
        if (isDisposed)
            return;
        isDisposed = true;
        Graphics.Use(null);
        if (context != null)
        {
            Frame?.Dispose();
            Gl?.Dispose();
            SDL_GL_DestroyContext(context);
        }
        if (window != null)
            SDL_DestroyWindow(window);
        if (hasStartedVideo)
            Sdl.Stop(SDL_InitFlags.SDL_INIT_VIDEO);
        GC.KeepAlive(messages);
    }
}
