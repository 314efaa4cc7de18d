/*
 * Edits a 32-bit integer argument and stores it as an integer, sparing large values the rounding
 * of a float.
 */
namespace ObrelEngine.Utils;

[Id("Int32")]
public sealed class IntDebugArgumentController() : DebugArgumentController<int>(leastWidth: 80)
{
    public override void TrySave() => Prefs.SetInt(key, value_);

    public override void TryRestore() => value_ = Prefs.GetInt(key);

    protected override int Field(IMGUILayout layout, float width) => layout.IntField(value_, styles.input, width);
}
