using System.Globalization;
using Quarn.ContentBuilder.Checks;
using Quarn.Generators.ContentTables;

namespace Quarn.ContentBuilder.Tables;

/// <summary>A row as it was written. A column that the file leaves out holds 0 or an empty text.</summary>
internal sealed class SourceRow(Sources sources, SchemaTable schema, CsvFile.Line line)
{
    public const string KeyColumn = "key";

    /// <summary>The columns that default to the row's key when the file leaves them out.</summary>
    private static readonly string[] Titles = ["name", "tech_title", "admin_title", "title"];

    private readonly Dictionary<string, SourceRow?> links = [];
    private int? id;

    public SchemaTable Schema => schema;

    public string Table => schema.Key;

    public string File => SourceTables.FileOf(Table);

    public int Line => line.Number;

    /// <summary>The row's readable name, or its id where the table has no names.</summary>
    public string Key => field ??= Cell(KeyColumn) is { Length: > 0 } key ? key : Cell("tech_title") is { Length: > 0 } title ? title : this["id"];

    public string IdColumn => schema.Column(schema.KeyProperty)!.WireKey;

    public int Id => id ??= Int(IdColumn);

    public string this[string column] => Cell(column) ?? (Titles.Contains(column) ? Cell(KeyColumn) : null) ?? "";

    public static bool TryInt(string text, out int number) => int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out number);

    public static bool TryFloat(string text, out float number) => float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out number) && float.IsFinite(number);

    /// <summary>The cell as an integer; 0 if it is not a number, which the tables' own check reports.</summary>
    public int Int(string column) => TryInt(this[column], out int number) ? number : Unreadable(column);

    /// <summary>The cell as a float; 0 if it is not a number, which the tables' own check reports.</summary>
    public float Float(string column) => !line.IsAskew && TryFloat(this[column], out float number) ? number : Unreadable(column);

    public bool Flag(string column) => Int(column) == 1;

    /// <summary>Whether the cell is neither empty nor 0.</summary>
    public bool Has(string column) => this[column] is not ("" or "0");

    /// <summary>The linked row. Null for an empty link, and for a dangling one, which the tables' own check reports.</summary>
    public SourceRow? Link(string column)
    {
        string target = Column(column)?.TargetTable ?? throw new ArgumentException($"{Table}.{column} is no link.", nameof(column));
        if (!links.TryGetValue(column, out var row))
            links[column] = row = Has(column) ? sources.Tables.Find(target, this[column]) : null;
        if (row == null && Has(column))
            sources.NoteDamage();
        return row;
    }

    /// <summary>Whether the cell is empty or what its column's type asks for.</summary>
    public bool IsReadable(string column) => !Has(column) || Column(column)?.Kind switch
    {
        ColumnKind.Int or ColumnKind.Flag => TryInt(this[column], out _),
        ColumnKind.Float => TryFloat(this[column], out _),
        ColumnKind.Link => Link(column) != null,
        _ => true,
    };

    /// <summary>The cell's normalized value: equal for cells that mean the same, such as a link by key and one by id.</summary>
    public string Meaning(string column) => Column(column)?.Kind switch
    {
        null or ColumnKind.Text => this[column],
        ColumnKind.Link => $"{Link(column)?.Line}",
        _ => $"{Float(column)}",
    };

    /// <summary>Reports an error, which stops the build. The text should give the value, what it has to be, and what to do.</summary>
    public void Error(string text) => Tell(text, isAdvice: false);

    public void Advise(string text) => Tell(text, isAdvice: true);

    /// <summary>Its key; a row without one is known by its master and its id.</summary>
    public override string ToString() =>
        Key != this["id"] || !TryInt(Key, out _) ? Key : $"{(schema.Column(schema.Master) is { } master && Has(master.WireKey) ? this[master.WireKey] : "row")} {Key}";

    private void Tell(string text, bool isAdvice)
    {
        // Its cells stand under the wrong columns, and the reader has said so.
        if (!line.IsAskew)
            sources.Problems.Add(new Problem(File, Line, $"{this}: {text}", isAdvice));
    }

    private int Unreadable(string column)
    {
        if (!IsReadable(column))
            sources.NoteDamage();
        return 0;
    }

    private SchemaColumn? Column(string name) => schema.Columns.Find(column => column.WireKey == name);

    private string? Cell(string column) => line.Cells.GetValueOrDefault(column);
}
