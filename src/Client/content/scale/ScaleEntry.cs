namespace ScaleTablesModule;

/// <summary>One line of a scale table: a value for each level.</summary>
public sealed class ScaleEntry(string key, float[] values)
{
    public readonly string key = key;

    /// <summary>The values, starting with level 1.</summary>
    public readonly float[] values = values;

    /// <summary>The id of the row that <see cref="ScaleTableModel.GetMap{T}"/> has found for the key.</summary>
    public int id;

    public float GetClamped(int level) => values.Length == 0 ? 0 : values[Math.Clamp(level, 1, values.Length) - 1];
}
