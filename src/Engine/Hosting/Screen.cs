namespace Quarn.Engine;

/// <summary>The drawing surface, read anew in each frame.</summary>
public static class Screen
{
    public static int Width => throw new NotImplementedException();

    public static int Height => throw new NotImplementedException();

    /// <summary>0 where the system does not know it.</summary>
    public static float Dpi => throw new NotImplementedException();
}
