/*
 * Edits a boolean debug argument as a toggle and keeps it in Prefs.
 */
namespace ObrelEngine.Utils;

[Id("Boolean")]
public sealed class BoolDebugArgumentController() : DebugArgumentController<bool>(leastWidth: 0)
{
    /// <summary>
    /// Replaces the width measured from text, which is why leastWidth can be 0.
    /// </summary>
    protected override float InputWidth => styles.toggle.FixedWidth;

    public override void TrySave() => Prefs.SetBool(key, value_);

    public override void TryRestore() => value_ = Prefs.GetBool(key);

    protected override bool Field(IMGUILayout layout, float width) => layout.Toggle(value_, styles.toggle);
}
