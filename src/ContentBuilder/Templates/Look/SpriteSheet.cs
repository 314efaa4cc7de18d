using System.Numerics;

namespace Quarn.ContentBuilder.Templates;

/// <summary>Collects the pictures of one built-in atlas.</summary>
internal sealed class SpriteSheet(string file)
{
    private readonly SpriteAtlasWriter writer = new();
    private readonly Texture standIn = new(1, 1);

    /// <returns>A placeholder for templates to refer to. It shares only its name with the real sprite.</returns>
    public Sprite Add(string name, byte[]? picture, Vector4 border = default, Vector2? pivot = null)
    {
        // Whoever could not draw it has told why.
        if (picture != null)
            writer.Add(name, picture, border, pivot);
        return new Sprite(standIn, new Rect(0, 0, 1, 1), default) { Name = $"{file}#{name}" };
    }

    public void AddTo(AssetBundleWriter resources) => resources.Add(file, writer.Write());
}
