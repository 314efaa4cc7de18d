using System.Numerics;

namespace Quarn.Engine;

/// <summary>How controls of the developer GUI look. Measures are pixels.</summary>
public sealed class GuiStyle
{
    internal const int UsualFontSize = 16;

    public GuiStyle() { }

    /// <summary>Copies a style; changing the copy changes no other.</summary>
    public GuiStyle(GuiStyle source) => (Bold, FontSize, TextColor, FixedWidth, FixedHeight, Alignment, Padding, Background, PressedBackground) =
        (source.Bold, source.FontSize, source.TextColor, source.FixedWidth, source.FixedHeight, source.Alignment, source.Padding, source.Background, source.PressedBackground);

    public bool Bold { get; set; }

    /// <summary>0 means the default size.</summary>
    public int FontSize { get; set; }

    public Color TextColor { get; set; } = Color.White;

    /// <summary>0 fits the content.</summary>
    public int FixedWidth { get; set; }

    /// <summary>0 fits the content.</summary>
    public int FixedHeight { get; set; }

    public Alignment Alignment { get; set; }

    /// <summary>Left, bottom, right, top.</summary>
    public Vector4 Padding { get; set; }

    public Color Background { get; set; }

    /// <summary>The background while pressed, and that of a text field while it is edited.</summary>
    public Color PressedBackground { get; set; }

    internal float TextSize => FontSize > 0 ? FontSize : UsualFontSize;

    internal FontFace Face => Bold ? FontFace.Bold : FontFace.Medium;

    /// <summary>The size of the text without padding. Also works outside OnGui.</summary>
    public Vector2 Measure(string text)
    {
        var layout = GuiText.Read(text, this);
        return new Vector2(layout.Width, layout.Height);
    }

    /// <summary>The width that a control needs to show this text with its padding, in whole pixels.</summary>
    public float WidthOf(string text) => MathF.Ceiling(Measure(text).X + Padding.X + Padding.Z);
}
