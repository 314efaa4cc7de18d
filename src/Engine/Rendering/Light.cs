namespace Quarn.Engine;

/// <summary>Shines along its forward, everywhere alike. One light counts: the first active one.</summary>
public sealed class Light : Component
{
    [Stored] private Color color = Color.White;
    [Stored] private Color shadowColor = Color.Black;
    [Stored] private float shadowSoftness = 0;

    /// <summary>Added to the ambient light on faces that look towards the light, taken away on those that look away.</summary>
    public Color Color { get => color; set => color = value; }

    /// <summary>What a surface in shadow is multiplied by.</summary>
    public Color ShadowColor { get => shadowColor; set => shadowColor = value; }

    /// <summary>0 gives a firm edge.</summary>
    public float ShadowSoftness { get => shadowSoftness; set => shadowSoftness = value; }
}
