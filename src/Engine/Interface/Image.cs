using System.Numerics;

namespace Quarn.Engine;

public enum ImageKind { Simple, Sliced, Filled }

public enum FillFrom { Left, Right, Bottom, Top, HalfCircle }

/// <summary>Draws a sprite, or without one a plain colour, in the rectangle of its node.</summary>
public class Image : Graphic
{
    [Stored] private Sprite? sprite = null;
    [Stored] private ImageKind kind = ImageKind.Simple;
    [Stored] private FillFrom fillFrom = FillFrom.Left;
    [Stored] private float fillAmount = 1;

    private Sprite? replacement;

    public Sprite? Sprite { get => sprite.OrNone(); set => Set(ref sprite, value); }

    public ImageKind Kind { get => kind; set => Set(ref kind, value); }

    /// <summary>
    /// Where a filled image starts. The half circle runs from the left over the top to the right, around the lower centre; its last part is shown.
    /// </summary>
    public FillFrom FillFrom { get => fillFrom; set => Set(ref fillFrom, value); }

    /// <summary>The part of a filled image that is shown, from 0 to 1. NaN counts as 0.</summary>
    public float FillAmount { get => fillAmount; set => Set(ref fillAmount, value >= 0 ? MathF.Min(value, 1) : 0); }

    /// <summary>A sprite that a control's look shows instead of the image's own.</summary>
    internal Sprite? Replacement { get => replacement; set => Set(ref replacement, value); }

    /// <summary>Makes the element as large as its picture: a pixel is a reference unit.</summary>
    public void SetNativeSize()
    {
        if (Sprite is not { } shown || Transform is not RectTransform node)
            return;
        node.SetWidth(shown.Rect.Width);
        node.SetHeight(shown.Rect.Height);
    }

    internal override void Build(QuadList target, Rect area)
    {
        if (area.Width <= 0 || area.Height <= 0)
            return;
        Sprite? shown = replacement.OrNone() ?? Sprite;
        Material material = DrawnMaterial(QuadMaterials.Image);
        var color = (Color32)Color;
        switch (kind)
        {
            case ImageKind.Sliced: ImageQuads.Sliced(target, area, shown, color, material); break;
            case ImageKind.Filled: ImageQuads.Filled(target, area, shown, fillFrom, fillAmount, color, material); break;
            default: ImageQuads.Simple(target, area, shown, color, material); break;
        }
    }

    private void Set<T>(ref T stored, T value)
    {
        if (EqualityComparer<T>.Default.Equals(stored, value))
            return;
        stored = value;
        ContentChanged();
    }
}
