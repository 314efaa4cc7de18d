/*
 * Keeps a text with its style and turns it into quads through one reusable TextLayout. Measuring
 * and drawing share that layout: Read parses the markup and notes the unwrapped width, Break forms
 * the lines for a given width, and Shrink may parse again at smaller sizes. Read therefore has to
 * come first in every path, since the layout may still hold the lines or the reduced size of an
 * earlier call. Setters that affect measuring discard the parsed state, while alignment and
 * gradient only report changed content.
 */
using System.Numerics;

namespace Quarn.Engine;

public readonly record struct CornerColors(Color UpperLeft, Color UpperRight, Color LowerLeft, Color LowerRight);

/// <summary>Text, on a canvas or standing in the world.</summary>
public sealed class Label : Graphic
{
    private const float ShrinkStep = 0.96f;

    [Stored] private string text = "";
    [Stored] private Font? font = null;
    [Stored] private float fontSize = 36;
    [Stored] private float smallestFontSize = 0;
    [Stored] private Alignment alignment = Alignment.UpperLeft;
    [Stored] private bool wraps = false;
    [Stored] private CornerColors gradient = new(Color.White, Color.White, Color.White, Color.White);

    private readonly TextLayout layout = new();
    /// <summary>
    /// Copied from the layout right after an unwrapped break, because later breaks overwrite the
    /// layout's own width.
    /// </summary>
    private float naturalWidth;
    private int readSprites;
    private bool isRead;
    /// <summary>
    /// Set while the layout holds a reduced size, so that the next Read parses at the full size
    /// again and measurements don't depend on an earlier drawing.
    /// </summary>
    private bool isShrunk;

    public string Text
    {
        get => text;
        set
        {
            value ??= "";
            if (text == value)
                return;
            text = value;
            TextChanged();
        }
    }

    /// <summary>The font; null means the engine's own medium weight.</summary>
    public Font? Font { get => font.OrNone(); set => Set(ref font, value); }

    /// <summary>In reference units; 1 is a tenth of a world unit for a label outside any canvas.</summary>
    public float FontSize { get => fontSize; set => Set(ref fontSize, value); }

    /// <summary>Text that is too large for its rectangle is drawn smaller, down to this size. 0 never shrinks.</summary>
    public float SmallestFontSize { get => smallestFontSize; set => Set(ref smallestFontSize, value); }

    public Alignment Alignment
    {
        get => alignment;
        set
        {
            if (alignment == value)
                return;
            alignment = value;
            ContentChanged();
        }
    }

    public bool Wraps { get => wraps; set => Set(ref wraps, value); }

    /// <summary>A colour gradient across each single character.</summary>
    public CornerColors Gradient
    {
        get => gradient;
        set
        {
            if (gradient == value)
                return;
            gradient = value;
            ContentChanged();
        }
    }

    /// <summary>The width of the text without wrapping.</summary>
    public float PreferredWidth
    {
        get
        {
            Read();
            return naturalWidth;
        }
    }

    /// <summary>The height of the text, wrapped at the current width if the label wraps.</summary>
    public float PreferredHeight => HeightAt(wraps && Transform is RectTransform node ? node.Rect.Width : 0);

    /// <summary>
    /// Without wrapping, the height passed on is that of the unwrapped lines, because Break ignores
    /// the width then.
    /// </summary>
    internal override bool DrawsInWorld => true;

    internal override Vector2? PreferredSize(float width) => new(wraps ? width : PreferredWidth, HeightAt(width));

    internal override void Build(QuadList target, Rect area)
    {
        Read();
        Break(area.Width);
        Shrink(area);
        var outline = Owner.GetComponent<Outline>();
        var paint = new TextPaint(Color, gradient);
        if (outline is { IsRunning: true, Width: > 0 })
            paint = paint with { OutlineColor = outline.Color, OutlineWidth = outline.Width };
        TextQuads.Write(target, layout, area, alignment, paint, DrawnMaterial(QuadMaterials.Text));
    }

    internal override void Entered()
    {
        base.Entered();
        SpriteAssets.Changed += SpritesChanged;
        // Catches up with sprite changes that happened while this label was not subscribed.
        SpritesChanged();
    }

    internal override void Left()
    {
        // The event is static, so a label that stayed subscribed would be kept alive and called by
        // it.
        SpriteAssets.Changed -= SpritesChanged;
        base.Left();
    }

    private float HeightAt(float width)
    {
        Read();
        Break(width);
        return layout.Height;
    }

    private void Read()
    {
        // The sprite version counts only for texts with sprite tags; others stay parsed when
        // assets come or go.
        if (isRead && !isShrunk && !(layout.HasSprites && readSprites != SpriteAssets.Version))
            return;
        layout.Read(text, Font?.Face ?? FontFace.Medium, fontSize);
        layout.Break(float.PositiveInfinity);
        (naturalWidth, readSprites, isRead, isShrunk) = (layout.Width, SpriteAssets.Version, true, false);
    }

    private void Shrink(Rect area)
    {
        if (smallestFontSize <= 0)
            return;
        float size = fontSize;
        // With sizes 36 and 34, the steps are 34.56 and then 34, as 33.18 is raised to the limit.
        // The loop ends there even if the text still doesn't fit.
        while (size > smallestFontSize && (layout.Width > area.Width || layout.Height > area.Height))
        {
            size = MathF.Max(size * ShrinkStep, smallestFontSize);
            layout.Read(text, Font?.Face ?? FontFace.Medium, size);
            Break(area.Width);
            isShrunk = true;
        }
    }

    /// <summary>
    /// A width of zero or less means no wrapping, which PreferredHeight uses for labels without a
    /// RectTransform.
    /// </summary>
    private void Break(float width) => layout.Break(wraps && width > 0 ? width : float.PositiveInfinity);

    private void Set<T>(ref T stored, T value)
    {
        if (EqualityComparer<T>.Default.Equals(stored, value))
            return;
        stored = value;
        TextChanged();
    }

    private void TextChanged()
    {
        isRead = false;
        PreferredSizeChanged();
    }

    private void SpritesChanged()
    {
        // A text not yet read needs nothing, as its next Read looks the sprites up anyway.
        // HasSprites is also true for tags whose asset wasn't found, so registering that asset
        // later lays the text out again.
        if (isRead && layout.HasSprites && readSprites != SpriteAssets.Version)
            TextChanged();
    }
}
