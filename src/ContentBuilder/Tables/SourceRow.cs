using System.Globalization;

namespace Quarn.ContentBuilder.Tables;

/// <summary>A row as it was written. A column that the file leaves out holds an empty text.</summary>
/// <param name="Line">In its file.</param>
internal sealed record SourceRow(string Table, int Line, IReadOnlyDictionary<string, string?> Cells)
{
    public string File => SourceTables.FileOf(Table);

    /// <summary>The name for people, or the id where the table has none.</summary>
    public string Key => this["key"] is { Length: > 0 } key ? key : this["id"];

    public int Id => Int("id");

    public string this[string column] => Cells.GetValueOrDefault(column) ?? "";

    /// <summary>0 for what is no number: the tables' own check tells about it.</summary>
    public int Int(string column) => int.TryParse(this[column], NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int number) ? number : 0;

    /// <summary>0 for what is no number: the tables' own check tells about it.</summary>
    public float Float(string column) => float.TryParse(this[column], NumberStyles.Float, CultureInfo.InvariantCulture, out float number) ? number : 0;
}
