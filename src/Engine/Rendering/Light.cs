namespace Quarn.Engine;

/// <summary>A directional light that shines along its forward axis. Only the first active one is used.</summary>
public sealed class Light : Component
{
    [Stored] private Color color = Color.White;
    [Stored] private Color shadowColor = Color.Black;
    [Stored] private float shadowSoftness = 0;

    /// <summary>Added to the ambient light on faces that look towards the light, taken away on those that look away.</summary>
    public Color Color { get => color; set => color = value; }

    /// <summary>What a surface in shadow is multiplied by.</summary>
    public Color ShadowColor { get => shadowColor; set => shadowColor = value; }

    /// <summary>How much the edges of shadows are blurred; 0 gives a hard edge.</summary>
    public float ShadowSoftness { get => shadowSoftness; set => shadowSoftness = value; }
}
