using System.Numerics;

namespace Quarn.Engine;

/// <summary>
/// An immediate-mode GUI for developer tools, drawn in each frame inside <c>OnGui</c>. Positions are pixels from the upper left corner of the screen,
/// or of the enclosing area. Each component begins with a column over the whole screen.
/// </summary>
public static class Gui
{
    /// <summary>The pixels between two controls.</summary>
    public const float Gap = 4;

    private static readonly Color Ink = new Color32(0x24, 0x1A, 0x45);
    private static readonly Color Paper = new Color32(0xF7, 0xF4, 0xFF);
    private static readonly Color Violet = new Color32(0x48, 0x38, 0x94);
    private static readonly Color DeepViolet = new Color32(0x2F, 0x24, 0x69);
    private static readonly Color Gold = new Color32(0xFF, 0xC9, 0x3C);
    private static readonly Vector4 Padding = new(8, 5, 8, 5);

    /// <summary>The background of areas, so that labels can be read over any picture.</summary>
    internal static readonly Color AreaColor = new Color32(0x1B, 0x14, 0x36, 0xE0);

    public static GuiStyle ButtonStyle { get; set; } = null!;

    public static GuiStyle LabelStyle { get; set; } = null!;

    public static GuiStyle TextFieldStyle { get; set; } = null!;

    public static GuiStyle ToggleStyle { get; set; } = null!;

    public static GuiStyle ScrollbarStyle { get; set; } = null!;

    public static GuiStyle ScrollbarThumbStyle { get; set; } = null!;

    static Gui() => ResetStyles();

    /// <summary>True while the GUI captures the pointer: neither canvas nor game sees it.</summary>
    public static bool WantsPointer => GuiPass.WantsPointer;

    /// <summary>While true, a text field is edited and no key reaches the game.</summary>
    public static bool WantsKeyboard => GuiPass.WantsKeyboard;

    /// <summary>The width that the present row or column has left for its next control, in whole pixels.</summary>
    public static float FreeWidth => MathF.Floor(Pass.Layout.Room.X);

    /// <summary>The height that the present column has left, in whole pixels.</summary>
    public static float FreeHeight => MathF.Floor(Pass.Layout.Room.Y);

    private static GuiPass Pass => GuiPass.Current ?? throw new InvalidOperationException("Controls of the developer GUI are drawn inside OnGui only.");

    public static GuiScope Area(Rect rect)
    {
        var scope = Pass.Scope();
        GuiControls.Area(Pass, rect);
        return scope;
    }

    /// <param name="width">0 takes what is left.</param>
    public static GuiScope Row(float width = 0)
    {
        var scope = Pass.Scope();
        Pass.Layout.OpenRow(width);
        return scope;
    }

    /// <summary>Continues the present row on a new line, unless it still has room for this width. Its controls keep their ids.</summary>
    public static void Wrap(float width, float indent = 0) => Pass.Layout.Wrap(width, indent);

    /// <summary>Opens a scroll view that takes what is left of the area around it.</summary>
    public static GuiScope Scroll(ref Vector2 position)
    {
        var scope = Pass.Scope();
        GuiControls.Scroll(Pass, ref position);
        return scope;
    }

    /// <summary>Opens an id scope, which tells controls with equal captions apart.</summary>
    public static GuiScope Id(object id)
    {
        var scope = Pass.Scope();
        Pass.Layout.OpenId(id);
        return scope;
    }

    public static bool Button(string caption, GuiStyle? style = null, float width = 0) => GuiControls.Button(Pass, caption, style ?? ButtonStyle, width);

    public static bool Button(Rect rect, string caption, GuiStyle? style = null) => GuiControls.Button(Pass, rect, caption, style ?? ButtonStyle);

    public static void Label(string text, GuiStyle? style = null, float width = 0) => GuiControls.Label(Pass, text, style ?? LabelStyle, width);

    public static bool Toggle(bool value, string caption, GuiStyle? style = null) =>
        value != GuiControls.Button(Pass, value ? "☑ " + caption : "□ " + caption, style ?? ToggleStyle, 0);

    /// <summary>A text field; returns the text as it is typed. If the caller keeps another value, that shows again once the field loses the focus.</summary>
    public static string TextArea(string text, GuiStyle? style = null, float width = 0) => GuiControls.TextArea(Pass, text, style ?? TextFieldStyle, width);

    public static void Space(float pixels) => Pass.Layout.Space(pixels);

    /// <summary>Pushes what follows to the end of its row or column.</summary>
    public static void FlexibleSpace() => Pass.Layout.FlexibleSpace();

    /// <summary>
    /// Where a button of the last pass was, by its caption without markup or by the <see cref="Id"/> around it. For scripts and tests. Recording
    /// starts with the first call, which therefore returns null.
    /// </summary>
    public static GuiPlace? FindButton(string captionOrId) => GuiIndex.FindButton(captionOrId);

    /// <summary>The same as <see cref="FindButton"/> for a text field.</summary>
    public static GuiPlace? FindField(string id) => GuiIndex.FindField(id);

    [ResetsStatics]
    private static void ResetStyles()
    {
        ButtonStyle = new GuiStyle { TextColor = Paper, Background = Violet, PressedBackground = DeepViolet, Padding = Padding, Alignment = Alignment.Center };
        LabelStyle = new GuiStyle { TextColor = Paper, Padding = Padding, Alignment = Alignment.Left };
        TextFieldStyle = new GuiStyle { TextColor = Ink, Background = Paper, PressedBackground = Gold, Padding = Padding, Alignment = Alignment.Left };
        ToggleStyle = new GuiStyle(ButtonStyle) { Background = DeepViolet, PressedBackground = Violet, Alignment = Alignment.Left };
        ScrollbarStyle = new GuiStyle { Background = DeepViolet };
        ScrollbarThumbStyle = new GuiStyle { Background = Violet, PressedBackground = Gold };
    }
}
