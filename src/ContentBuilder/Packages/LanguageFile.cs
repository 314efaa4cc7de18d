using Quarn.Generators.ContentTables;
using Vantel.Amf;

namespace Quarn.ContentBuilder.Packages;

/// <summary>The file that holds all texts of one language.</summary>
internal static class LanguageFile
{
    private const string PlainTexts = "lang_texts";

    /// <param name="texts">Texts by key. A row's text has the key "table.field.row", with the row's id.</param>
    public static byte[] Write(TableSchema schema, IReadOnlyDictionary<string, string> texts)
    {
        var file = new AmfArray();
        foreach (var (key, text) in texts)
        {
            // The client ignores objects at every level of this file.
            if (key.Split('.') is [var table, var field, var row] && schema.Find(table)?.Localised.Contains(field) == true)
                Child(Child(file, table), field).AssociativeElements[row] = text;
            else
                Child(file, PlainTexts).AssociativeElements[key] = text;
        }

        return AmfWriter.Write(new AmfRegistry(), file);
    }

    private static AmfArray Child(AmfArray parent, string name)
    {
        if (parent.AssociativeElements.TryGetValue(name, out object? child))
            return (AmfArray)child!;
        var added = new AmfArray();
        parent.AssociativeElements.Add(name, added);
        return added;
    }
}
