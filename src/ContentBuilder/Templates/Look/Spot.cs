using System.Numerics;

namespace Quarn.ContentBuilder.Templates;

/// <summary>An element's anchors, position and size within its parent.</summary>
internal readonly record struct Spot(Vector2 AnchorMin, Vector2 AnchorMax, Vector2 Position, Vector2 Size)
{
    public static readonly Spot Whole = Inside(0, 0, 0, 0);

    /// <summary>A size only, for a child of a row or column layout, which positions it.</summary>
    public static Spot Sized(float width, float height) => At(Alignment.Center, 0, 0, width, height);

    /// <summary>A height only, for a child of a column that takes the column's full width.</summary>
    public static Spot Line(float height) => Across(Alignment.Center, 0, height);

    /// <summary>A spot at an offset from the parent's edges that the alignment names. From a centre, x counts to the right and y upwards.</summary>
    public static Spot At(Alignment alignment, float x, float y, float width, float height)
    {
        var anchor = new Vector2((int)alignment % 3 / 2f, 1 - (int)alignment / 3 / 2f);
        return new Spot(anchor, anchor, new Vector2(Middle(anchor.X, x, width), Middle(anchor.Y, y, height)), new Vector2(width, height));
    }

    /// <summary>A spot that stretches across the parent's width.</summary>
    public static Spot Across(Alignment alignment, float y, float height, float inset = 0)
    {
        var spot = At(alignment, 0, y, -2 * inset, height);
        return spot with { AnchorMin = spot.AnchorMin with { X = 0 }, AnchorMax = spot.AnchorMax with { X = 1 } };
    }

    public static Spot Inside(float left, float bottom, float right, float top) =>
        new(Vector2.Zero, Vector2.One, new Vector2(left - right, bottom - top) / 2, -new Vector2(left + right, bottom + top));

    public Spot Grown(float by) => this with { Size = Size + new Vector2(2 * by) };

    private static float Middle(float anchor, float distance, float length) => anchor switch
    {
        0 => distance + length / 2,
        1 => -distance - length / 2,
        _ => distance,
    };
}
