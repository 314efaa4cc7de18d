using System.Numerics;

namespace Quarn.Engine;

[Placeholder("developer GUI")]
public sealed class GuiStyle
{
    public GuiStyle() { }

    /// <summary>A copy: changing it changes no other style.</summary>
    public GuiStyle(GuiStyle source) => (Bold, FontSize, TextColor, FixedWidth, FixedHeight, Alignment, Padding, Background, PressedBackground) =
        (source.Bold, source.FontSize, source.TextColor, source.FixedWidth, source.FixedHeight, source.Alignment, source.Padding, source.Background, source.PressedBackground);

    public bool Bold { get; set; }

    public int FontSize { get; set; }

    public Color TextColor { get; set; } = Color.White;

    public int FixedWidth { get; set; }

    public int FixedHeight { get; set; }

    public Alignment Alignment { get; set; }

    public Vector4 Padding { get; set; }

    public Color Background { get; set; }

    public Color PressedBackground { get; set; }

    public Vector2 Measure(string text) => default;
}
