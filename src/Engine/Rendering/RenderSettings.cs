namespace Quarn.Engine;

/// <summary>The sky and ambient light of the active scene. A scene file brings its own through <see cref="SceneLighting"/>.</summary>
public static class RenderSettings
{
    /// <summary>The sky's material; null shows the camera's background.</summary>
    public static Material? Sky { get => Scenes.Active.Look.Sky.OrNone(); set => Scenes.Active.Look.Sky = value; }

    /// <summary>The light on faces that look up. Where it and the sunlight add up to 1, a surface has exactly its own colour.</summary>
    public static Color AmbientAbove { get => Scenes.Active.Look.AmbientAbove; set => Scenes.Active.Look.AmbientAbove = value; }

    /// <summary>The light on faces that look down; level faces get the mean of the two.</summary>
    public static Color AmbientBelow { get => Scenes.Active.Look.AmbientBelow; set => Scenes.Active.Look.AmbientBelow = value; }
}

/// <summary>The render settings of one scene.</summary>
internal sealed class SceneLook
{
    public Material? Sky { get; set; }

    public Color AmbientAbove { get; set; } = Color.White;

    public Color AmbientBelow { get; set; } = Color.White;
}
