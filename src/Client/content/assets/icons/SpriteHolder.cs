namespace SpriteAtlasModule;

/// <summary>The asset in an atlas bundle that refers to the atlas.</summary>
public sealed class SpriteHolder : DataAsset
{
    [Stored] public SpriteAtlas spriteAtlas = null!;
}
