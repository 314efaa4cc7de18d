namespace SpriteAtlasModule;

public partial class SpritesEntry
{
    /// <summary>The icon is known to text labels, or is known to be missing.</summary>
    public bool spriteGenerated;

    /// <summary>Any other icon has a bundle of its own.</summary>
    public bool IsAtlasIcon => AtlasBool || string.IsNullOrEmpty(Bundle);
}
