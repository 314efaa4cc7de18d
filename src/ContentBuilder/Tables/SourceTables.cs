using Quarn.ContentBuilder.Packages;
using Quarn.Generators.ContentTables;

namespace Quarn.ContentBuilder.Tables;

/// <summary>The rows of the tables' files, read when they are first asked for.</summary>
internal sealed class SourceTables(Sources sources)
{
    private readonly Dictionary<string, Table> tables = [];

    /// <summary>The path of a table's file, relative to the content folder.</summary>
    public static string FileOf(string table) => $"tables/{table}.csv";

    /// <summary>A table's rows in file order; empty if it has no file.</summary>
    public IReadOnlyList<SourceRow> Rows(string table) => Get(table).Rows;

    /// <summary>The rows whose link in this column leads to the target.</summary>
    public IEnumerable<SourceRow> Rows(string table, string column, SourceRow target) => Rows(table).Where(row => row.Link(column) == target);

    public CsvFile Csv(string table) => Get(table).File;

    /// <summary>Whether rows or cells are lost or misplaced: by an unreadable file, a wrong cell count, an unknown column or a duplicate id.</summary>
    public bool IsDamaged(string table) => Get(table).IsDamaged;

    /// <summary>The names that a table's file may have in its header.</summary>
    public static string[] KnownColumns(SchemaTable schema) => [SourceRow.KeyColumn, .. schema.Columns.Select(column => column.WireKey)];

    /// <param name="link">The row's key or its id.</param>
    public SourceRow? Find(string table, string link) =>
        Rows(table).FirstOrDefault(row => row.Key == link) ?? (int.TryParse(link, out int id) ? Find(table, id) : null);

    public SourceRow? Find(string table, int id) => id > 0 ? Rows(table).FirstOrDefault(row => row.Id == id) : null;

    /// <summary>Reports something that a table lacks, unless its file could not be read.</summary>
    public void Error(string table, string text)
    {
        if (!Csv(table).IsBroken)
            sources.Problems.Add(FileOf(table), 1, text);
    }

    private Table Get(string table)
    {
        if (!tables.TryGetValue(table, out var known))
            tables[table] = known = Read(table);
        if (known.IsDamaged)
            sources.NoteDamage();
        return known;
    }

    private Table Read(string table)
    {
        var schema = ContentPackage.Schema.Find(table) ?? throw new ArgumentException($"The schema has no table \"{table}\".", nameof(table));
        var file = sources.Problems.WhileReading(() => CsvFile.Read(sources, FileOf(table)));
        SourceRow[] rows = [.. file.Lines.Select(line => new SourceRow(sources, schema, line))];
        bool isDamaged = file.IsBroken || file.Lines.Any(line => line.IsAskew) || file.Columns.Except(KnownColumns(schema)).Any()
            || rows.DistinctBy(row => row.Id).Count() < rows.Length;
        return new Table(file, rows, isDamaged);
    }

    private sealed record Table(CsvFile File, SourceRow[] Rows, bool IsDamaged);
}
