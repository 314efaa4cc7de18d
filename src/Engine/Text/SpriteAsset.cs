namespace Quarn.Engine;

/// <summary>A sprite that stands in a text like a letter. Measures are pixels of the sprite, the bearing up to its upper edge.</summary>
/// <param name="Rect">In the sheet, from its lower left corner.</param>
/// <param name="Scale">Height in a text, as a share of the font's ascent.</param>
public readonly record struct SpriteGlyph(Sprite Sprite, float Width, float Height, float BearingX, float BearingY, float Advance, Rect Rect, float Scale);

/// <summary>Sprites that stand in texts, by their index.</summary>
public sealed class SpriteAsset : DataAsset
{
    [Stored] private Texture? sheet = null;
    [Stored] private Material? material = null;
    [Stored] private List<SpriteGlyph> glyphs = [];

    public Texture? Sheet { get => sheet.OrNone(); set => sheet = value; }

    /// <summary>None draws the sprites like images.</summary>
    public Material? Material { get => material.OrNone(); set => material = value; }

    public List<SpriteGlyph> Glyphs => glyphs;
}

/// <summary>The assets that texts find by name.</summary>
public static class SpriteAssets
{
    private static readonly Dictionary<string, SpriteAsset> Assets = [];

    /// <summary>Texts with sprites may look different now.</summary>
    internal static event Action? Changed;

    /// <summary>Rises with each change.</summary>
    internal static int Version { get; private set; }

    /// <summary>Labels that name the asset are laid out again. An earlier asset of this name gives way.</summary>
    public static void Add(SpriteAsset asset)
    {
        Assets[asset.Name] = asset;
        Version++;
        Changed?.Invoke();
    }

    public static void Remove(SpriteAsset asset)
    {
        if (Assets.GetValueOrDefault(asset.Name) != asset)
            return;
        Assets.Remove(asset.Name);
        Version++;
        Changed?.Invoke();
    }

    internal static SpriteAsset? Find(ReadOnlySpan<char> name) =>
        Assets.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(name, out var asset) ? asset.OrNone() : null;

    [ResetsStatics]
    private static void Reset()
    {
        Assets.Clear();
        Version = 0;
        Changed = null;
    }
}
