namespace SpriteAtlasModule;

/// <summary>How the bundle of an atlas names the atlas.</summary>
public sealed class SpriteHolder : DataAsset
{
    [Stored] public SpriteAtlas spriteAtlas = null!;
}
