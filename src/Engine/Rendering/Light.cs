namespace Quarn.Engine;

/// <summary>Shines along its forward.</summary>
[Placeholder("drawing")]
public sealed class Light : Component
{
    public Color Color { get; set; } = Color.White;

    /// <summary>What a surface in shadow is multiplied by.</summary>
    public Color ShadowColor { get; set; } = Color.Black;

    /// <summary>0 gives a firm edge.</summary>
    public float ShadowSoftness { get; set; }
}
