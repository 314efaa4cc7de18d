using System.Globalization;
using System.Numerics;

namespace ObrelEngine.Utils;

/// <summary>The fields of the menu in the running game: text areas whose text is parsed. Text that is not a number counts as 0.</summary>
public sealed class DebugRuntimeLayout : IMGUILayout
{
    public bool Toggle(bool value, GuiStyle style, float width = 0) => value != Gui.Button(value ? "☑" : "□", style, width);

    public float FloatField(float value, GuiStyle style, float width = 0)
    {
        var typed = Gui.TextArea(value.ToString(CultureInfo.InvariantCulture), style, width);
        return float.TryParse(typed, NumberStyles.Any, CultureInfo.InvariantCulture, out var number) ? number : 0;
    }

    public Vector3 Vector3Field(string label, Vector3 value, GuiStyle style, float width = 0) =>
        Vector3Utils.SafeParse3(Gui.TextArea(Vector3Utils.ToString(value), style, width));

    /// <summary>Draws a colour field. It keeps the old value while the text is not a valid colour, as during typing.</summary>
    public Color ColorField(Color value, GuiStyle style, float width = 0) =>
        ColorUtils.TryHexToColor(Gui.TextArea(ColorUtils.ColorToHex(value, useAlpha: true), style, width), out var color) ? color : value;

    public int IntField(int value, GuiStyle style, float width = 0) =>
        int.TryParse(Gui.TextArea(value.ToString(CultureInfo.InvariantCulture), style, width), CultureInfo.InvariantCulture, out var number) ? number : 0;

    public string TextField(string value, GuiStyle style, float width = 0) => Gui.TextArea(value, style, width);
}
