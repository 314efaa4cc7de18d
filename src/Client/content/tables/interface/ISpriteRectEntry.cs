using SpriteAtlasModule;

namespace UimoduleContent;

/// <summary>Places a sprite. The texts hold numbers with semicolons in between.</summary>
public interface ISpriteRectEntry : IContentItem
{
    string? AdminTitle { get; set; }

    string? Color { get; set; }

    int Id { get; set; }

    string? Pivot { get; set; }

    string? Position { get; set; }

    string? Rotation { get; set; }

    string? Scale { get; set; }

    string? Size { get; set; }

    string? Slice { get; set; }

    int Sort { get; set; }

    ContentLink<SpritesEntry> Sprite { get; set; }
}
