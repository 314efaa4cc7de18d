using System.Numerics;

namespace ObrelEngine.Utils;

/// <summary>The styles of the debug menu. They start as copies of the engine's own.</summary>
public sealed class DebugStyles
{
    private const int ControlHeight = 40;
    private const int FontSize = 20;

    /// <summary>Lighter than the buttons, which touch the scrollbar at large scales.</summary>
    private static readonly Color thumbColor_ = new Color32(0x7A, 0x6B, 0xC8);

    public float scale = 1;
    public GuiStyle label = new(Gui.LabelStyle);
    public GuiStyle input = new(Gui.TextFieldStyle);
    public GuiStyle toggle = new(Gui.ToggleStyle);
    public GuiStyle button = new(Gui.ButtonStyle) { Alignment = Alignment.Left };

    /// <summary>The style of the selected one of several buttons.</summary>
    public GuiStyle buttonBold;

    /// <summary>The distance of the menu's area from the edges of the screen.</summary>
    public float screenBorder;
    public GuiStyle verticalScrollbar = new(Gui.ScrollbarStyle);
    public GuiStyle verticalScrollbarThumb = new(Gui.ScrollbarThumbStyle);

    public DebugStyles() => buttonBold = Chosen(button);

    /// <summary>The side of a square control, such as the star. Further lines of a row are indented by it.</summary>
    public float Square => scale * ControlHeight;

    /// <summary>Styles for the running game, large enough for a finger.</summary>
    public static DebugStyles ForRuntime(float scale)
    {
        var styles = new DebugStyles { scale = scale };
        var height = (int)styles.Square;
        foreach (var style in (ReadOnlySpan<GuiStyle>)[styles.button, styles.label, styles.input])
            (style.FixedHeight, style.FontSize) = (height, (int)(scale * FontSize));
        styles.label.Background = styles.button.PressedBackground;
        styles.label.Alignment = Alignment.Center;
        styles.toggle = new GuiStyle(styles.button) { FixedWidth = height, Alignment = Alignment.Center };
        styles.buttonBold = Chosen(styles.button);
        styles.verticalScrollbar.FixedWidth = styles.verticalScrollbarThumb.FixedWidth = height;
        styles.verticalScrollbarThumb.Background = thumbColor_;
        return styles;
    }

    /// <summary>Returns the selected variant of a button style: bold, black on gold.</summary>
    public static GuiStyle Chosen(GuiStyle button) =>
        new(button) { Bold = true, TextColor = Color.Black, Background = Gui.TextFieldStyle.PressedBackground };

    /// <summary>Opens a scrolling list with the scrollbar of these styles.</summary>
    public GuiScope Scroll(ref Vector2 position)
    {
        var usual = (Gui.ScrollbarStyle, Gui.ScrollbarThumbStyle);
        (Gui.ScrollbarStyle, Gui.ScrollbarThumbStyle) = (verticalScrollbar, verticalScrollbarThumb);
        try
        {
            return Gui.Scroll(ref position);
        }
        finally
        {
            (Gui.ScrollbarStyle, Gui.ScrollbarThumbStyle) = usual;
        }
    }
}
