namespace ObrelEngine.Utils;

/// <summary>The editors of one parameter: its own, followed by one for each preset after the first.</summary>
public sealed class ArgumentsList(DebugArgumentController first)
{
    public readonly List<DebugArgumentController> list = [first];

    /// <summary>The key without a preset's name, which <see cref="First"/> loses when it takes a preset.</summary>
    private readonly string baseKey_ = first.key;

    public DebugArgumentController First => list[0];

    internal void ClearPresets() => list.RemoveRange(1, list.Count - 1);

    /// <summary>Adds an editor for each preset. The first preset goes into the parameter's own editor.</summary>
    internal void AddPresets(List<DebugMethodArgumentValue> presets)
    {
        for (var i = 0; i < presets.Count; i++)
        {
            var editor = i == 0 ? First : First.Copy();
            editor.key = baseKey_ + presets[i].name;
            editor.valueName = presets[i].name;
            editor.TryRead(presets[i].value);
            if (i > 0)
                list.Add(editor);
        }
    }
}
