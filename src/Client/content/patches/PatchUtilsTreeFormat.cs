/*
 * Walks a JSON patch from tables through rows to columns and writes each value into the content's
 * own tables, so that a change takes effect at once. ApplyPatch sends "scenes" to ScenePatchUtils
 * and other tables to ApplyTable, which calls ApplyEntry for each row and, through it, ApplyProp
 * for each column. ApplyProp either sets a member of the row or, for localised text, hands it to
 * ContentMap. The lines of the log are gathered on the way and written together at the end.
 */
using System.Collections;
using System.Globalization;
using Newtonsoft.Json.Linq;

namespace ObrelEngine;

/// <summary>
/// Applies a patch of the form table → row → column → value to the loaded content. An invalid table, row or value is reported and skipped;
/// nothing is ever rolled back.
/// </summary>
public sealed class PatchUtilsTreeFormat : PatchUtilsBase
{
    private const string PlainTexts = "lang_texts";
    private const string IgnoredText = "ignore locale";

    private readonly Dictionary<string, IDictionary> tablesByName_ = [];

    public PatchUtilsTreeFormat(Context context)
    {
        // A row type named ShopItemsEntry is stored as "ShopItems", the form that GetTable makes
        // of the patch's key. If two types share a name, the later table replaces the earlier.
        foreach (var (row, table) in context.content!.tables)
            tablesByName_[row.Name.Replace("Entry", "")] = table;
    }

    public void ApplyPatch(string source) => ApplyPatch(PatchJson.Parse(source));

    /// <summary>Applies the patch. An error in "scenes" stops it there, and is thrown.</summary>
    public void ApplyPatch(JObject patchJson)
    {
        foreach (var member in patchJson.Properties())
        {
            // The version is inserted at the head of the report, so it may stand anywhere in the
            // patch.
            if (member.Name == "version")
                LogInit(member.Value.ToString());
            else if (member.Name == "scenes")
                ScenePatchUtils.ApplyPatch(member.Value);
            else if (member.Name != "format")
                Guard(member, () => ApplyTable(member.Name, member.Value));
        }

        LogFlush();
    }

    /// <summary>
    /// Used at three levels, and the innermost one catches: a bad column costs only that column,
    /// while an unknown table costs all its rows.
    /// </summary>
    private static void Guard(JProperty place, Action step)
    {
        try
        {
            step();
        }
        catch (Exception failure)
        {
            Exc.Report(ExcMap.RUNTIME_WARNING, data: "Unable to patch " + place.Path, exc: failure);
        }
    }

    private void ApplyTable(string tableKey, JToken rows)
    {
        var table = GetTable(tableKey);
        foreach (var row in PatchJson.Members(rows))
            Guard(row, () => ApplyEntry(row.Value, row.Name, table));
    }

    private PatchTable GetTable(string tableKey) =>
        tablesByName_.TryGetValue(TextUtils.ToCamelCase(tableKey, true)!, out var table)
            ? new PatchTable(table, tableKey)
            : throw new ArgumentException("Unable to find table " + tableKey);

    private void ApplyEntry(JToken entryJson, string entryId, PatchTable table)
    {
        var rowName = $"{table.valueType.FullName}[{entryId}]";
        if (PatchJson.Deletes(entryJson))
        {
            table.DeleteEntry(entryId);
            LogInfo("Delete entry " + rowName);
            return;
        }

        // Must be asked before GetEntry, which adds a missing row and would make each row look
        // old.
        var isNew = !table.Contains(entryId, out _);
        var entry = table.GetEntry(entryId);
        try
        {
            // ApplyProp does the writing while the log line is being built, so a column that
            // throws leaves a warning and no "Apply" line.
            foreach (var field in PatchJson.Members(entryJson))
                Guard(field, () => LogInfo($"Apply {rowName}.{field.Name} = {ApplyProp(field.Value, field.Name, entry, table.name, entryId)}"));
        }
        finally
        {
            // After the fields: some lists take the row's id at once.
            if (isNew)
                (entry as ContentItem)?.CreateLinks();
        }
    }

    /// <returns>What the log says of it.</returns>
    private static string ApplyProp(JToken value, string fieldKey, object entry, string tableName, string entryId)
    {
        // The order matters: a plain string in "lang_texts" is a translation, while elsewhere it
        // is the member's value. An object holds one text per language, and only the one for lang
        // is taken.
        switch (value.Type)
        {
            case JTokenType.String when tableName == PlainTexts:
                return SetLocale(tableName, entryId, fieldKey, (string)value!);
            case JTokenType.String:
                SetValue(entry, GetPropName(fieldKey), (string)value!);
                break;
            // A boolean becomes 1 or 0 here, and ChangeType turns it back for a bool member.
            case JTokenType.Integer or JTokenType.Float or JTokenType.Boolean:
                SetValue(entry, GetPropName(fieldKey), (double)value);
                break;
            case JTokenType.Object when lang.Length == 0:
                return IgnoredText;
            case JTokenType.Object:
                return (string?)value[lang] is { Length: > 0 } text
                    ? SetLocale(tableName, entryId, fieldKey, text)
                    : $"Language {lang} not found in ({PatchJson.TextOf(value)}), skip this value";
            // Arrays and JSON's own null end here, and the Guard around the column reports them.
            default:
                throw new ArgumentOutOfRangeException(fieldKey, $"Unknown type of data {value.Type} ({PatchJson.TextOf(value)})");
        }

        return PatchJson.TextOf(value);
    }

    private static void SetValue(object entry, string propName, double number)
    {
        // A link takes the number as an id and drops its fraction. For other members ChangeType
        // rounds to the nearest even number on a tie: for an int, 2.5 gives 2 and 3.5 gives 4. A
        // number out of range throws.
        var member = ReflectionUtils.GetMemberInfo(entry, propName)!;
        member.SetValue(ContentLinkUtils.TryConvertFromId(member.Type, (int)number, out var link)
            ? link
            : Convert.ChangeType(number, member.Type, CultureInfo.InvariantCulture));
    }

    private static string SetLocale(string tableName, string key, string fieldKey, string value)
    {
        if (lang.Length == 0)
            return IgnoredText;
        // A plain text has no column, so null is passed for it. A refusal becomes an exception, so
        // that it is reported like any other bad value.
        return ContentMap.SetLocale(tableName, tableName == PlainTexts ? null : fieldKey, key, value)
            ? value
            : throw new ArgumentOutOfRangeException(fieldKey, $"unalbe to set locale {tableName}[{key}]{fieldKey} ({value})");
    }
}
