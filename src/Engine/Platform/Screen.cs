namespace Quarn.Engine;

/// <summary>The size of the drawing surface in pixels. It may change from frame to frame.</summary>
public static class Screen
{
    public static int Width { get; private set; }

    public static int Height { get; private set; }

    /// <summary>The screen's dots per inch; 0 where unknown, which is everywhere so far.</summary>
    public static float Dpi => 0;

    internal static void Resize(int width, int height) => (Width, Height) = (width, height);

    [ResetsStatics]
    private static void ResetStatics() => (Width, Height) = (0, 0);
}
