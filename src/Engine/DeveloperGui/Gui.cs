using System.Numerics;

namespace Quarn.Engine;

/// <summary>Quick controls for developer tools, drawn anew in each frame inside <c>OnGui</c>. Pixels from the upper left corner.</summary>
[Placeholder("developer GUI")]
public static class Gui
{
    public static GuiStyle ButtonStyle { get; set; } = new();

    public static GuiStyle LabelStyle { get; set; } = new();

    public static GuiStyle TextFieldStyle { get; set; } = new();

    public static GuiStyle ToggleStyle { get; set; } = new();

    public static GuiStyle ScrollbarStyle { get; set; } = new();

    public static GuiStyle ScrollbarThumbStyle { get; set; } = new();

    /// <summary>While true, neither canvas nor game sees the pointer.</summary>
    public static bool WantsPointer => false;

    public static bool WantsKeyboard => false;

    public static GuiScope Area(Rect rect) => default;

    public static GuiScope Row() => default;

    public static GuiScope Scroll(ref Vector2 position) => default;

    /// <summary>Tells repeated captions apart.</summary>
    public static GuiScope Id(object id) => default;

    public static bool Button(string caption, GuiStyle? style = null, float width = 0) => false;

    public static bool Button(Rect rect, string caption, GuiStyle? style = null) => false;

    public static void Label(string text, GuiStyle? style = null, float width = 0) { }

    public static bool Toggle(bool value, string caption, GuiStyle? style = null) => value;

    public static string TextArea(string text, GuiStyle? style = null, float width = 0) => text;

    public static void Space(float pixels) { }

    public static void FlexibleSpace() { }
}
