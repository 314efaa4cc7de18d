namespace Quarn.Engine;

/// <summary>The flags of a shader variant. Each becomes a define of its source, in capitals; what is left out costs nothing.</summary>
[Flags]
internal enum ShaderFeatures
{
    None = 0,
    Lit = 1 << 0,
    Opened = 1 << 1,
    Additive = 1 << 2,
    Grey = 1 << 3,
    Text = 1 << 4,
    Textured = 1 << 5,
    Shadowed = 1 << 6,
    Soft = 1 << 7,
    Smooth = 1 << 8,
    Depth = 1 << 9,
    Cut = 1 << 10,
    Flat = 1 << 11,
}

internal static class ShaderFeaturesExtensions
{
    /// <summary>Like Enum.HasFlag, which boxes its argument in unoptimised builds and so would allocate in each frame.</summary>
    public static bool Has(this ShaderFeatures features, ShaderFeatures one) => (features & one) != 0;
}
