namespace ObrelEngine.Utils;

/// <summary>Edits the low 32 bits of its value, and stores it as a float.</summary>
[Id("Int64")]
public sealed class LongDebugArgumentController() : DebugArgumentController<long>(leastWidth: 40)
{
    public override void TrySave() => Prefs.SetFloat(key, value_);

    public override void TryRestore() => value_ = (long)Prefs.GetFloat(key);

    protected override long Field(IMGUILayout layout, float width) => layout.IntField(unchecked((int)value_), styles.input, width);
}
