using System.Numerics;

namespace Quarn.Engine;

/// <summary>Places an element of the interface. Positions are pixels, sizes are reference units.</summary>
[Placeholder("interface")]
public class RectTransform : Transform
{
    public Vector2 AnchorMin { get; set; } = new(0.5f);

    public Vector2 AnchorMax { get; set; } = new(0.5f);

    public Vector2 Pivot { get; set; } = new(0.5f);

    public Vector2 AnchoredPosition { get; set; }

    public Vector2 SizeDelta { get; set; } = new(100);

    /// <summary>In reference units, seen from the pivot.</summary>
    public Rect Rect => default;

    /// <summary>The same on the screen.</summary>
    public Rect PixelRect => default;

    public void SetWidth(float width) { }

    public void SetHeight(float height) { }
}
