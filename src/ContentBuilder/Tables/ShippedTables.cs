/*
 * Assembles the client's table file from the schema and the parsed CSV rows. Write walks the
 * schema's tables, RowsOf picks the columns to ship, and CellOf converts each cell by its column's
 * kind. A table without a file contributes an empty list.
 */
using System.Globalization;
using Quarn.ContentBuilder.Packages;
using Quarn.ContentBuilder.Pipeline;
using Quarn.Generators.ContentTables;

namespace Quarn.ContentBuilder.Tables;

/// <summary>Turns written rows into those that the client reads: links become ids, "bundle" cells file names.</summary>
internal static class ShippedTables
{
    public static byte[] Write(Sources sources) =>
        TablesFile.Write(ContentPackage.Schema, ContentPackage.Schema.Tables.ToDictionary(table => table.Key, table => RowsOf(sources, table)));

    private static List<Dictionary<string, object>> RowsOf(Sources sources, SchemaTable table)
    {
        var written = sources.Tables.Csv(table.Key).Columns;
        // An absent text column still ships, because the row fills it with its key for a title
        // such as "name", or else with empty text. Other absent columns are dropped.
        var columns = table.Columns.FindAll(column => written.Contains(column.WireKey) || column.Kind == ColumnKind.Text);
        return [.. sources.Tables.Rows(table.Key).Select(row => columns.ToDictionary(column => column.WireKey, column => CellOf(sources, row, column)))];
    }

    private static object CellOf(Sources sources, SourceRow row, SchemaColumn column)
    {
        string name = column.WireKey;
        // An empty or dangling link gives 0, and so does an unreadable number. An empty "bundle"
        // cell stays an empty text.
        return column.Kind switch
        {
            ColumnKind.Int or ColumnKind.Flag => row.Int(name),

            // By way of its shortest text, so that "show" prints 0.8 and not 0.800000011920929.
            ColumnKind.Float => double.Parse(row.Float(name).ToString(CultureInfo.InvariantCulture), CultureInfo.InvariantCulture),
            ColumnKind.Link => row.Link(name)?.Id ?? 0,
            _ when name == BundleKind.Column && row[name].Length > 0 => Path.GetFileName(BundleKind.Of(row.Table)!.FileOf(sources, row[name])),
            _ => row[name],
        };
    }
}
