using System.Globalization;

namespace ObrelEngine.Utils;

/// <summary>Edits and stores its value as a float, and so has a float's precision.</summary>
[Id("Double")]
public sealed class DoubleDebugArgumentController() : DebugArgumentController<double>(leastWidth: 60)
{
    protected override string Text => ((float)value_).ToString(CultureInfo.InvariantCulture);

    public override void TrySave() => Prefs.SetFloat(key, (float)value_);

    public override void TryRestore() => value_ = Prefs.GetFloat(key);

    protected override double Field(IMGUILayout layout, float width) => layout.FloatField((float)value_, styles.input, width);
}
