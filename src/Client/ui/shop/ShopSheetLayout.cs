using System.Numerics;

namespace Shop;

/// <summary>
/// Fits the shop's sheet to its content. The two columns are stacked; in a wide window they are side by side, on a larger sheet. Lengths are
/// reference units.
/// </summary>
public sealed class ShopSheetLayout : Component
{
    /// <summary>Both columns fit their content, and are anchored and pivoted at the upper left of <see cref="content"/>.</summary>
    [Stored] internal RectTransform firstColumn = null!;
    [Stored] internal RectTransform secondColumn = null!;
    [Stored] internal RectTransform content = null!;

    /// <summary>What the sheet adds around the content: paddings, contour lines and the head.</summary>
    [Stored] internal Vector2 frame = default;

    /// <summary>The gap between the columns: X when they are side by side, Y when they are stacked.</summary>
    [Stored] internal Vector2 gap = default;

    /// <summary>The sheet's maximum height on the screen. Longer content scrolls.</summary>
    [Stored] internal float maxHeight = 0;
    [Stored] internal float wideFromWidth = 0;
    [Stored] internal float wideScale = 1;

    public void Arrange()
    {
        var sheet = (RectTransform)Transform;
        var isWide = ((RectTransform)sheet.Parent!).Rect.Width >= wideFromWidth;
        var (first, second) = (firstColumn.Rect.Size, secondColumn.Rect.Size);
        var size = first;
        if (second.Y > 0)
        {
            var offset = first.Y <= 0 ? Vector2.Zero : isWide ? new Vector2(first.X + gap.X, 0) : new Vector2(0, first.Y + gap.Y);
            secondColumn.AnchoredPosition = offset with { Y = -offset.Y };
            size = Vector2.Max(first, offset + second);
        }

        var scale = isWide ? wideScale : 1;
        content.SizeDelta = size;
        sheet.SizeDelta = new Vector2(size.X + frame.X, MathF.Min(size.Y + frame.Y, maxHeight / scale));
        if (sheet.LocalScale.X != scale)
            sheet.LocalScale = new Vector3(scale);
    }

    protected override void LateUpdate() => Arrange();
}
