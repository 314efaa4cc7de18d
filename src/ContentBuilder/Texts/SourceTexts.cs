using Quarn.ContentBuilder.Packages;
using Quarn.ContentBuilder.Tables;

namespace Quarn.ContentBuilder.Texts;

/// <summary>All texts that the player reads: a line for each, a column for each language.</summary>
internal sealed class SourceTexts(Sources sources)
{
    public const string File = "texts.csv";

    public CsvFile Csv { get; } = CsvFile.Read(sources, File);

    /// <summary>The language codes, such as "en".</summary>
    public IEnumerable<string> Languages => sources.Tables.Rows("lang_settings").Select(row => row["tech_title"]).Distinct();

    public static string KeyOf(CsvFile.Line line) => line.Cells.GetValueOrDefault(SourceRow.KeyColumn, "");

    /// <summary>One language's texts, by the keys under which they are shipped.</summary>
    public Dictionary<string, string> In(string language) =>
        Csv.Lines.Select(line => (Key: ShippedKey(KeyOf(line)), Text: line.Cells.GetValueOrDefault(language, ""))).DistinctBy(text => text.Key).ToDictionary();

    public byte[] Write(string language) => LanguageFile.Write(ContentPackage.Schema, In(language));

    /// <summary>Converts a text's key to its shipped form: the source may name a row by its key, but the client asks by id.</summary>
    public string ShippedKey(string key) =>
        key.Split('.', 3) is [var table, var field, var name] && ContentPackage.Schema.Find(table) != null && sources.Tables.Find(table, name) is { } row
            ? $"{table}.{field}.{row.Id}"
            : key;
}
