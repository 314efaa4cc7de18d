namespace Quarn.Engine;

/// <summary>Many sprites in one texture, so that a screen full of icons is drawn in one call.</summary>
public sealed class SpriteAtlas : EngineObject
{
    private readonly Dictionary<string, Sprite> sprites = [];

    internal SpriteAtlas(IEnumerable<Sprite> sprites)
    {
        foreach (var sprite in sprites)
            this.sprites[sprite.Name] = sprite;
    }

    /// <summary>The sprite of this name, or null.</summary>
    public Sprite? Find(string name) => sprites.GetValueOrDefault(name).OrNone();

    /// <summary>Lets files refer to single sprites: "icons.atlas#coin".</summary>
    internal void NameSprites()
    {
        foreach (var (name, sprite) in sprites)
            sprite.FileName = $"{FileName}#{name}";
    }

    internal override void DestroySelf()
    {
        Texture? texture = null;
        foreach (var sprite in sprites.Values)
        {
            texture = sprite.Texture;
            DestroyNow(sprite);
        }

        DestroyNow(texture);
        base.DestroySelf();
    }
}
