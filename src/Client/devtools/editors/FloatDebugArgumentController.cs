/*
 * Edits a float argument and keeps it under its key as a float, so storing and restoring need no
 * conversion.
 */
namespace ObrelEngine.Utils;

[Id("Single")]
public sealed class FloatDebugArgumentController() : DebugArgumentController<float>(leastWidth: 60)
{
    public override void TrySave() => Prefs.SetFloat(key, value_);

    public override void TryRestore() => value_ = Prefs.GetFloat(key);

    protected override float Field(IMGUILayout layout, float width) => layout.FloatField(value_, styles.input, width);
}
