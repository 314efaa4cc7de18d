using System.Drawing;

namespace Quarn.Engine;

/// <summary>The thickness of a window's title bar and borders.</summary>
internal readonly record struct WindowBorders(int Top, int Left, int Bottom, int Right)
{
    /// <summary>An estimate, used until the window manager has reported the real borders; some never do.</summary>
    public static readonly WindowBorders Guessed = new(40, 0, 0, 0);
}

/// <summary>Decides where on the screen a window opens, and how large.</summary>
internal static class WindowLayout
{
    /// <summary>The window's client area: centred, and scaled down until its borders, too, lie within the usable part of the screen.</summary>
    public static Rectangle Fit(HostOptions options, Rectangle usable, WindowBorders borders)
    {
        var (width, height) = usable.Width > usable.Height && options.WideSize is { } wide ? wide : (options.Width, options.Height);
        var room = Rectangle.FromLTRB(usable.Left + borders.Left, usable.Top + borders.Top, usable.Right - borders.Right, usable.Bottom - borders.Bottom);
        double scale = Math.Min(1, Math.Min((double)room.Width / width, (double)room.Height / height));
        var size = new Size((int)Math.Round(width * scale), (int)Math.Round(height * scale));
        return new Rectangle(room.Location + (room.Size - size) / 2, size);
    }
}
