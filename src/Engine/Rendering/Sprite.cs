using System.Numerics;

namespace Quarn.Engine;

[Placeholder("drawing")]
public sealed class Sprite : EngineObject
{
    public Sprite(Texture texture, Rect rect, Vector2 pivot, Vector4 border = default) =>
        (Texture, Rect, Pivot, Border) = (texture, rect, pivot, border);

    public Texture Texture { get; }

    /// <summary>In the texture's pixels, from its lower left corner.</summary>
    public Rect Rect { get; }

    public Vector2 Pivot { get; }

    /// <summary>Left, bottom, right, top.</summary>
    public Vector4 Border { get; }

    /// <summary>In the texture: upper left, upper right, lower left, lower right.</summary>
    public ReadOnlySpan<Vector2> Corners => default;
}

[Placeholder("drawing")]
public sealed class SpriteAtlas : EngineObject
{
    public Sprite? Find(string name) => null;
}

/// <summary>A sprite in the world: sliced if it has a border, else stretched.</summary>
[Placeholder("drawing")]
public sealed class SpriteRenderer : Renderer
{
    public Sprite? Sprite { get; set; }

    public Color Color { get; set; } = Color.White;

    public Vector2 Size { get; set; } = Vector2.One;
}
