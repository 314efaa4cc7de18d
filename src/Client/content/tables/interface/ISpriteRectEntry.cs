using SpriteAtlasModule;

namespace UimoduleContent;

/// <summary>A row with a sprite's placement. Its strings hold numbers separated by semicolons.</summary>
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
