using System.Numerics;

namespace Quarn.Engine;

/// <summary>A rectangle of a texture.</summary>
public sealed class Sprite : EngineObject
{
    private readonly Vector2[] corners;

    public Sprite(Texture texture, Rect rect, Vector2 pivot, Vector4 border = default)
    {
        (Texture, Rect, Pivot, Border) = (texture, rect, pivot, border);
        Name = texture.Name;
        var size = new Vector2(texture.Width, texture.Height);
        var lower = new Vector2(rect.X, rect.Y) / size;
        var upper = new Vector2(rect.Right, rect.Top) / size;
        corners = [new Vector2(lower.X, upper.Y), upper, lower, new Vector2(upper.X, lower.Y)];
    }

    public Texture Texture { get; }

    /// <summary>In the texture's pixels, from its lower left corner.</summary>
    public Rect Rect { get; }

    /// <summary>0 to 1 inside the rectangle.</summary>
    public Vector2 Pivot { get; }

    /// <summary>The nine-slice border in pixels: left, bottom, right, top.</summary>
    public Vector4 Border { get; }

    /// <summary>The UVs of the corners: upper left, upper right, lower left, lower right.</summary>
    public ReadOnlySpan<Vector2> Corners => corners;

    internal override EngineObject CopyAsset() => new Sprite(Texture, Rect, Pivot, Border);
}
