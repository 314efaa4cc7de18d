namespace Quarn.Engine;

/// <summary>Of the active scene.</summary>
[Placeholder("drawing")]
public static class RenderSettings
{
    public static Material? Sky { get; set; }

    public static Color AmbientAbove { get; set; } = Color.White;

    public static Color AmbientBelow { get; set; } = Color.White;
}
