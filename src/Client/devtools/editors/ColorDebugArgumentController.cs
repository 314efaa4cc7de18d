/*
 * Uses the same hex text to size the field and to store the colour, alpha included, so that a
 * restored colour keeps its transparency.
 */
namespace ObrelEngine.Utils;

/// <summary>Edits and stores a colour as "RRGGBBAA".</summary>
[Id("Color")]
public sealed class ColorDebugArgumentController() : DebugArgumentController<Color>(leastWidth: 60)
{
    protected override string Text => ColorUtils.ColorToHex(value_, useAlpha: true);

    public override void TrySave() => Prefs.SetString(key, Text);

    /// <summary>
    /// Text that does not parse as a colour gives white.
    /// </summary>
    public override void TryRestore() => value_ = ColorUtils.TryHexToColor(Prefs.GetString(key), out var color) ? color : Color.White;

    protected override Color Field(IMGUILayout layout, float width) => layout.ColorField(value_, styles.input, width);
}
