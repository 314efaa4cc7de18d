namespace Quarn.Engine;

/// <summary>An inline sprite, placed in a text like a letter. Metrics are pixels of the sprite, the bearing up to its upper edge.</summary>
/// <param name="Rect">In the sheet, from its lower left corner.</param>
/// <param name="Scale">Height in a text, as a share of the font's ascent.</param>
public readonly record struct SpriteGlyph(Sprite Sprite, float Width, float Height, float BearingX, float BearingY, float Advance, Rect Rect, float Scale);

/// <summary>A set of inline sprites, which texts refer to by index.</summary>
public sealed class SpriteAsset : DataAsset
{
    [Stored] private Texture? sheet = null;
    [Stored] private Material? material = null;
    [Stored] private List<SpriteGlyph> glyphs = [];

    public Texture? Sheet { get => sheet.OrNone(); set => sheet = value; }

    /// <summary>The sprites' material; null draws them like images.</summary>
    public Material? Material { get => material.OrNone(); set => material = value; }

    public List<SpriteGlyph> Glyphs => glyphs;
}

/// <summary>The registry of the sprite assets that texts refer to by name.</summary>
public static class SpriteAssets
{
    private static readonly Dictionary<string, SpriteAsset> Assets = [];

    /// <summary>Texts with sprites may look different now.</summary>
    internal static event Action? Changed;

    /// <summary>Rises with each change.</summary>
    internal static int Version { get; private set; }

    /// <summary>Registers an asset, replacing an earlier one of its name. Labels that name it are laid out again.</summary>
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
