namespace Quarn.Engine;

/// <summary>The drawing surface, read anew in each frame.</summary>
public static class Screen
{
    public static int Width { get; private set; }

    public static int Height { get; private set; }

    /// <summary>0 where the system does not know it, which is everywhere so far.</summary>
    public static float Dpi => 0;

    internal static void Resize(int width, int height) => (Width, Height) = (width, height);

    [ResetsStatics]
    private static void ResetStatics() => (Width, Height) = (0, 0);
}
