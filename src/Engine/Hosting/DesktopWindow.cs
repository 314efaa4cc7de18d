using System.Drawing;
using SDL;
using static SDL.SDL3;

namespace Quarn.Engine;

/// <summary>Opens the game's window: its place on the screen, its minimum size and its icon.</summary>
internal static unsafe class DesktopWindow
{
    /// <exception cref="GraphicsException">There is no display, or no OpenGL 3.3.</exception>
    public static GraphicsDevice Open(HostOptions options)
    {
        StartVideo();
        try
        {
            Rectangle? usable = UsableBounds();
            Size size = usable == null ? new(options.Width, options.Height) : WindowLayout.Fit(options, usable.Value, WindowBorders.Guessed).Size;
            var graphics = GraphicsDevice.ForWindow(Application.ProductName, size.Width, size.Height, keepsPicture: options.Draw);
            SDL_GL_SetSwapInterval(1);
            if (usable != null)
                Arrange(graphics.Window, options, usable.Value);
            if (options.Icon != null && Resources.Load<Texture>(options.Icon) is { } icon)
                SetIcon(graphics.Window, icon);
            return graphics;
        }
        finally
        {
            Sdl.Stop(SDL_InitFlags.SDL_INIT_VIDEO);
        }
    }

    private static void StartVideo()
    {
        // Otherwise SDL keeps the screen on for as long as the game runs, even minimised. On some X11 desktops SDL_EnableScreenSaver would not undo that.
        SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1"u8);
        try
        {
            Sdl.Start(SDL_InitFlags.SDL_INIT_VIDEO);
        }
        catch (SdlException)
        {
            throw new GraphicsException($"{Application.ProductName} finds no display: to run without one, set SDL_VIDEO_DRIVER=offscreen or pass --headless.");
        }
    }

    /// <summary>The primary screen without its task bars; null where there is no real screen.</summary>
    private static Rectangle? UsableBounds()
    {
        SDL_Rect bounds;
        return SDL_GetCurrentVideoDriver() != "offscreen" && SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &bounds)
            ? new Rectangle(bounds.x, bounds.y, bounds.w, bounds.h)
            : null;
    }

    // Results are not checked: a window manager may refuse any of this, and the game plays all the same.
    private static void Arrange(SDL_Window* window, HostOptions options, Rectangle usable)
    {
        int top, left, bottom, right;
        bool knowsBorders = SDL_GetWindowBordersSize(window, &top, &left, &bottom, &right) && top > 0;
        var place = WindowLayout.Fit(options, usable, knowsBorders ? new(top, left, bottom, right) : WindowBorders.Guessed);
        SDL_SetWindowMinimumSize(window, Math.Min(options.MinimumSize.Width, place.Width), Math.Min(options.MinimumSize.Height, place.Height));
        SDL_SetWindowSize(window, place.Width, place.Height);
        SDL_SetWindowPosition(window, place.X, place.Y);
        SDL_SyncWindow(window);
    }

    private static void SetIcon(SDL_Window* window, Texture icon)
    {
        fixed (byte* pixels = icon.Pixels.ToArray())
        {
            SDL_Surface* surface = SDL_CreateSurfaceFrom(icon.Width, icon.Height, SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888, (nint)pixels, icon.Width * 4);

            // Textures begin with their lowest row.
            SDL_FlipSurface(surface, SDL_FlipMode.SDL_FLIP_VERTICAL);
            SDL_SetWindowIcon(window, surface);
            SDL_DestroySurface(surface);
        }
    }
}
