namespace ObrelEngine.Utils;

[Id("String")]
public sealed class StringDebugArgumentController() : DebugArgumentController<string?>(leastWidth: 100)
{
    /// <summary>Takes a preset's value. A value of another type is ignored.</summary>
    public override void TryRead(object? value) => value_ = value as string ?? value_;

    public override void TrySave() => Prefs.SetString(key, value_);

    public override void TryRestore() => value_ = Prefs.GetString(key);

    protected override string Field(IMGUILayout layout, float width) => layout.TextField(value_ ?? "", styles.input, width);
}
