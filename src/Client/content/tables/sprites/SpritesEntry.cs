namespace SpriteAtlasModule;

public partial class SpritesEntry
{
    /// <summary>True once the icon has been registered for text labels, or is known to be missing.</summary>
    public bool spriteGenerated;

    /// <summary>True for an icon in an atlas; any other has a bundle of its own.</summary>
    public bool IsAtlasIcon => AtlasBool || string.IsNullOrEmpty(Bundle);
}
