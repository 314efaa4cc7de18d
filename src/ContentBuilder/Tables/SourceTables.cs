using CsvHelper;

namespace Quarn.ContentBuilder.Tables;

/// <summary>The rows of the tables' files, read when they are first asked for.</summary>
internal sealed class SourceTables(string folder)
{
    private static readonly CsvReaderOptions options = new() { Separator = ',', TrackLineNumbers = true };

    private readonly Dictionary<string, List<SourceRow>> tables = [];

    /// <summary>Below the content folder.</summary>
    public static string FileOf(string table) => $"tables/{table}.csv";

    /// <summary>In the order of the file; none for a table without one.</summary>
    public IReadOnlyList<SourceRow> Rows(string table)
    {
        if (tables.TryGetValue(table, out var rows))
            return rows;
        string path = Path.Combine(folder, FileOf(table));
        rows = File.Exists(path) ? Read(table, path) : [];
        tables.Add(table, rows);
        return rows;
    }

    /// <param name="link">The row's key or its id.</param>
    public SourceRow? Find(string table, string link) => Rows(table).FirstOrDefault(row => row.Key == link || row["id"] == link);

    private static List<SourceRow> Read(string table, string path)
    {
        using var csv = CsvReader.FromFile(path, options);
        var rows = new List<SourceRow>();
        while (csv.Read())
            rows.Add(new SourceRow(table, (int)csv.LineNumber, csv.Current.ToDictionary()));
        return rows;
    }
}
