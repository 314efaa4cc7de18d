/*
 * Reads the finished tables and language files back with the client's own readers and compares
 * counts with the sources. It compares numbers of rows and texts, not their content.
 */
using ObrelEngine.Utils;
using Pordex.Deploy;
using Quarn.ContentBuilder.Packages;
using Vantel.Amf;

namespace Quarn.ContentBuilder.ReadBack;

/// <summary>Checks that the client finds every row and every text in the files of the deploy.</summary>
internal static class DeployRules
{
    public static void CheckTables(Inspection inspection)
    {
        var content = new Content();
        var context = new Context("Tables", null, content, new CachedAssemblyScanner());
        try
        {
            new DeployManager(context).Deserialize(new MemoryStream(inspection.Content));
            var counts = content.tables.ToDictionary(table => table.Key.Name, table => table.Value.Count);
            // The default of -1 differs from any row count, so a table that is absent from the
            // result is reported even if its source has no rows.
            foreach (var table in ContentPackage.Schema.Tables)
                inspection.Need(counts.GetValueOrDefault(table.EntryName, -1) == inspection.Sources.Tables.Rows(table.Key).Count,
                    $"The game does not get all rows of {table.Key}.");
        }
        finally
        {
            context.Dispose();
        }
    }

    public static void CheckLanguage(Inspection inspection) =>
        inspection.Need(CountTexts(AmfReader.Read(new AmfRegistry(), inspection.Content)) == inspection.Sources.Texts.Csv.Lines.Count, "The game does not get all texts.");

    /// <summary>
    /// Descends through nested arrays and counts the strings. An array with one text and an inner
    /// array with two gives 3; values of other types count 0.
    /// </summary>
    private static int CountTexts(object? value) => value is AmfArray level ? level.AssociativeElements.Values.Sum(CountTexts) : value is string ? 1 : 0;
}
