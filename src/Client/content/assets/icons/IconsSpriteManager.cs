namespace SpriteAtlasModule;

/// <summary>Provides atlas icons as inline sprites for rich text.</summary>
public sealed class IconsSpriteManager : SharedObjectWithDisposeFlagCheck
{
    private const string TemplatePath = "Sprite Assets/DynamicSpriteAsset";

    private readonly List<SpriteAsset> assets_ = [];
    private readonly List<SpritesEntry> generated_ = [];

    /// <summary>The tag that shows the icon in a label. For an icon that is in no atlas the tag shows nothing.</summary>
    /// <param name="scale">Used only at the first call for an icon.</param>
    /// <param name="tint">The icon takes the colour of the text.</param>
    public string GetIconSprite(CachedContentLink<SpritesEntry> link, float scale = 1, bool tint = false)
    {
        if (link.Entry is { spriteGenerated: false, IsAtlasIcon: true } icon)
            Generate(icon, scale);
        return $"<sprite=\"{NameOf(link.Id)}\" index=0{(tint ? " tint=1" : "")}>";
    }

    protected override void OnDispose()
    {
        foreach (var icon in generated_)
            icon.spriteGenerated = false;
        foreach (var asset in assets_)
        {
            SpriteAssets.Remove(asset);
            EngineObject.DestroyNow(asset.Material);
            EngineObject.DestroyNow(asset);
        }

        generated_.Clear();
        assets_.Clear();
    }

    private static string NameOf(int iconId) => $"icon{iconId}";

    private static SpriteAsset MakeAsset(string name, Sprite sprite, float scale)
    {
        var template = Resources.Load<SpriteAsset>(TemplatePath);
        var asset = template.Exists() ? EngineObject.Instantiate(template) : new SpriteAsset();
        asset.Name = name;
        asset.Sheet = sprite.Texture;
        if (asset.Material is { } shared)
            asset.Material = new Material(shared) { MainTexture = sprite.Texture };

        // At any scale the middle of a square icon stands a third of the ascent above the base line.
        var (width, height) = (sprite.Rect.Width, sprite.Rect.Height);
        var bearingY = height / width * (height * 0.5f + height / 3 / scale);
        asset.Glyphs.Clear();
        asset.Glyphs.Add(new SpriteGlyph(sprite, width, height, BearingX: 0, bearingY, Advance: width, sprite.Rect, scale));
        return asset;
    }

    private void Generate(SpritesEntry icon, float scale)
    {
        var atlases = GetSharedObject<SpriteAtlasPrimeController>();
        if (!atlases.HasLoadedAtlas)
            return;

        // Also for a missing sprite, which is reported once this way.
        icon.spriteGenerated = true;
        generated_.Add(icon);
        if (!atlases.TryGetRecord(icon, out var record))
            return;

        record.spriteAsset = MakeAsset(NameOf(icon.Id), record.sprite, scale > 0 ? scale : 1);
        assets_.Add(record.spriteAsset);
        SpriteAssets.Add(record.spriteAsset);
    }
}
