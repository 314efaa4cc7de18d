namespace Quarn.Engine;

public readonly record struct SpriteGlyph(Sprite Sprite, float Width, float Height, float BearingX, float BearingY, float Advance, Rect Rect, float Scale);

/// <summary>Sprites that stand in texts, by their index.</summary>
[Placeholder("text")]
public sealed class SpriteAsset : DataAsset
{
    public Texture? Sheet { get; set; }

    public Material? Material { get; set; }

    public List<SpriteGlyph> Glyphs { get; } = [];
}

/// <summary>The assets that texts find by name.</summary>
[Placeholder("text")]
public static class SpriteAssets
{
    public static void Add(SpriteAsset asset) { }

    public static void Remove(SpriteAsset asset) { }
}
