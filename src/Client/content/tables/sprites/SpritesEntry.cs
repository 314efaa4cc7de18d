namespace SpriteAtlasModule;

public partial class SpritesEntry
{
    /// <summary>The icon is known to text labels, or is known to be missing.</summary>
    public bool spriteGenerated;
}
