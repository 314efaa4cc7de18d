using Pordex.Serialization;
using Quarn.Generators.ContentTables;
using Amf = Pordex.Serialization.Amf;

namespace Quarn.ContentBuilder.Packages;

/// <summary>The file that holds the rows of all tables.</summary>
internal static class TablesFile
{
    private const int MapThreshold = 128;

    /// <param name="tables">Rows by table key, cells by wire key; a table that is not there has no rows.</param>
    public static byte[] Write(TableSchema schema, IReadOnlyDictionary<string, List<Dictionary<string, object>>> tables)
    {
        var ordered = new OrderedDictionary<string, List<Dictionary<string, object>>>();
        foreach (SchemaTable table in schema.Tables)
            ordered.Add(table.Key, tables.GetValueOrDefault(table.Key) ?? []);

        using var file = new MemoryStream();

        // With references the client reads the file in half the time.
        var composer = new Amf.Composer(file, useEncoding: false, streamMode: false, MapThreshold);
        ExchangerUtils.StateBuffer(composer);
        SerializationUtils.Serialize(composer, ordered, (_, rows) =>
            SerializationUtils.Serialize(composer, rows, (_, row) =>
                SerializationUtils.Serialize(composer, row, WriteCell)));
        composer.Flush();
        return file.ToArray();
    }

    private static void WriteCell(IComposer composer, object cell)
    {
        switch (cell)
        {
            case int number:
                SerializationUtils.Serialize(composer, number);
                break;
            case float or double:
                SerializationUtils.Serialize(composer, Convert.ToDouble(cell));
                break;
            case string text:
                SerializationUtils.Serialize(composer, text);
                break;
            default:
                throw new ArgumentException($"A cell holds a number or a text, not {cell.GetType().Name}.", nameof(cell));
        }
    }
}
