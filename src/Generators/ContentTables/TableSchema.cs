/*
 * Parses the text that describes the content tables into a model of tables, columns and lists, and
 * checks it. Parse goes through the lines once: an unindented line opens a table through
 * ReadHeader, and the indented lines below it fill that table through ReadMembers. Only then does
 * Check run on each table, because a link or list may name a table that stands further down.
 * Mistakes do not throw but gather in Errors, so one run can report many of them; a caller must
 * look there before it relies on Tables.
 */
using System;
using System.Collections.Generic;
using System.Linq;

namespace Quarn.Generators.ContentTables;

/// <summary>
/// The schema writes these as int, float, str, bool and &gt;table.
/// </summary>
internal enum ColumnKind { Int, Float, Text, Flag, Link }

/// <summary>
/// TargetTable is set exactly when Kind is Link. Until Check has run, it may name a table that does
/// not exist.
/// </summary>
internal sealed record SchemaColumn(string WireKey, string Property, ColumnKind Kind, string? TargetTable, int Line);

/// <param name="Rows">The table whose rows the list gives.</param>
/// <param name="Via">The link table in between; without one, the rows are the link rows themselves.</param>
/// <param name="Generic">The link row class is handed over at run time.</param>
internal sealed record SchemaList(string Property, string Rows, string? Via, bool Generic, int Line);

/// <summary>
/// Line counts from 1.
/// </summary>
internal sealed record SchemaError(int Line, string Message);

/// <summary>
/// One table of the schema. ReadHeader sets the plain properties from the header line, and the
/// lines below it fill the columns, lists and localised fields. Master, Target, Sort, KeyProperty,
/// FileProperty and Labels hold property names such as "SizeX", not wire keys such as "size_x".
/// </summary>
internal sealed class SchemaTable
{
    public string Key { get; set; } = "";

    public string Namespace { get; set; } = "";

    public int Line { get; set; }

    public bool IsLinkTable { get; set; }

    public string? Master { get; set; }

    public string? Target { get; set; }

    public string? Sort { get; set; }

    /// <summary>
    /// A header without key= keeps this default, so Check then asks for an int column whose
    /// property is Id.
    /// </summary>
    public string KeyProperty { get; set; } = "Id";

    public string? FileProperty { get; set; }

    public List<string> Labels { get; } = new();

    public List<SchemaColumn> Columns { get; } = new();

    public List<SchemaList> Lists { get; } = new();

    /// <summary>Wire names of the fields whose texts come from the language file.</summary>
    public List<string> Localised { get; } = new();

    public string EntryName => TableSchema.ToPascalCase(Key) + "Entry";

    /// <summary>
    /// Gives null for null too, since no column has a null property; Check relies on that for a
    /// link table without a master.
    /// </summary>
    public SchemaColumn? Column(string? property) => Columns.FirstOrDefault(column => column.Property == property);
}

/// <summary>
/// All content tables: their columns, links and lists. The client's classes are generated from it, and the content
/// builder checks and writes rows by it, so this file must not depend on the compiler's services.
/// </summary>
internal sealed class TableSchema
{
    /// <summary>
    /// The same tables as in Tables, by key. Of two with one key, the later is found here while
    /// both stay in the list.
    /// </summary>
    private readonly Dictionary<string, SchemaTable> byKey = new();

    public List<SchemaTable> Tables { get; } = new();

    public List<SchemaError> Errors { get; } = new();

    public SchemaTable? Find(string? key) => key != null && byKey.TryGetValue(key, out var table) ? table : null;

    public static TableSchema Parse(string text)
    {
        var schema = new TableSchema();
        string[] lines = text.Replace("\r", "").Split('\n');
        for (int i = 0; i < lines.Length; i++)
        {
            string line = lines[i];
            // Only a # in the first place makes a comment; an indented one is read as a member of
            // the table. The test for blank lines must come first, as line[0] fails on an empty
            // line.
            if (line.Trim().Length == 0 || line[0] == '#')
                continue;
            if (line[0] != ' ')
                schema.ReadHeader(line, i + 1);
            else if (schema.Tables.Count == 0)
                schema.Errors.Add(new SchemaError(i + 1, "a line of columns before the first table"));
            else
                schema.ReadMembers(schema.Tables[schema.Tables.Count - 1], line.Trim(), i + 1);
        }

        foreach (SchemaTable table in schema.Tables)
            schema.Check(table);
        return schema;
    }

    /// <summary>"size_x_max" gives "SizeXMax".</summary>
    public static string ToPascalCase(string wireKey) =>
        string.Concat(wireKey.Split('_').Where(word => word.Length > 0).Select(word => char.ToUpperInvariant(word[0]) + word.Substring(1)));

    private static string[] Words(string text) => text.Split(new[] { ' ' }, StringSplitOptions.RemoveEmptyEntries);

    private void ReadHeader(string line, int number)
    {
        string[] words = Words(line);
        if (words.Length < 2)
        {
            Errors.Add(new SchemaError(number, "a table needs its key and its namespace"));
            // A made-up namespace lets the table be added all the same, so that the lines below it
            // do not land in the table before.
            words = new[] { words[0], "Missing" };
        }

        var table = new SchemaTable { Key = words[0], Namespace = words[1], Line = number };
        foreach (string word in words.Skip(2))
        {
            // For "sort=Order" equals is 4, which gives the name "sort" and the value "Order".
            // Without an equals sign it is -1 and the value is the whole word, which LINK ignores.
            int equals = word.IndexOf('=');
            string value = word.Substring(equals + 1);
            switch (equals < 0 ? word : word.Substring(0, equals))
            {
                case "LINK": table.IsLinkTable = true; break;
                case "master": table.Master = value; break;
                case "target": table.Target = value; break;
                case "sort": table.Sort = value; break;
                case "key": table.KeyProperty = value; break;
                case "file": table.FileProperty = value; break;
                case "str": table.Labels.AddRange(value.Split(',')); break;
                default: Errors.Add(new SchemaError(number, $"unknown attribute \"{word}\"")); break;
            }
        }

        Tables.Add(table);
        if (byKey.ContainsKey(table.Key))
            Errors.Add(new SchemaError(number, $"table {table.Key} stands twice"));
        byKey[table.Key] = table;
    }

    /// <summary>
    /// Tells the three sorts of indented line apart by their prefix. The numbers 6 and 10 below are
    /// the lengths of "lists:" and "localised:" and must change with them.
    /// </summary>
    private void ReadMembers(SchemaTable table, string line, int number)
    {
        if (line.StartsWith("lists:", StringComparison.Ordinal))
        {
            foreach (string item in line.Substring(6).Split(','))
                ReadList(table, Words(item), number);
        }
        else if (line.StartsWith("localised:", StringComparison.Ordinal))
        {
            table.Localised.AddRange(line.Substring(10).Split(',').Select(field => field.Trim()));
        }
        else
        {
            foreach (string word in Words(line))
                ReadColumn(table, word, number);
        }
    }

    /// <summary>
    /// Takes one list in one of three forms: "Costs=prices", "Costs=prices via item_prices", or the
    /// latter followed by "generic". An empty item, as after a trailing comma, has no words and is
    /// reported as an error.
    /// </summary>
    private void ReadList(SchemaTable table, string[] words, int number)
    {
        string[] parts = words.Length > 0 ? words[0].Split('=') : Array.Empty<string>();
        bool generic = words.Length == 4 && words[3] == "generic";
        if (parts.Length != 2 || !(words.Length == 1 || (words.Length >= 3 && words[1] == "via" && (words.Length == 3 || generic))))
            Errors.Add(new SchemaError(number, $"\"{string.Join(" ", words)}\" is no list: write Name=table or Name=table via link_table"));
        else
            table.Lists.Add(new SchemaList(parts[0], parts[1], words.Length > 1 ? words[2] : null, generic, number));
    }

    /// <summary>
    /// Reads key:type, optionally with =Name to replace the derived property name.
    /// "target:&gt;items=Item" gives the wire key "target", the property "Item" and a link to the
    /// table "items"; without "=Item" the property would be "Target".
    /// </summary>
    private void ReadColumn(SchemaTable table, string word, int number)
    {
        int colon = word.IndexOf(':');
        // Zero is refused as well, because ":int" has no key.
        if (colon <= 0)
        {
            Errors.Add(new SchemaError(number, $"\"{word}\" is no column: write key:type"));
            return;
        }

        string wireKey = word.Substring(0, colon);
        string type = word.Substring(colon + 1);
        string property = ToPascalCase(wireKey);
        int equals = type.IndexOf('=');
        if (equals >= 0)
        {
            property = type.Substring(equals + 1);
            type = type.Substring(0, equals);
        }

        string? target = type.StartsWith(">", StringComparison.Ordinal) ? type.Substring(1) : null;
        ColumnKind kind = ColumnKind.Link;
        if (target == null)
        {
            switch (type)
            {
                case "int": kind = ColumnKind.Int; break;
                case "float": kind = ColumnKind.Float; break;
                case "str": kind = ColumnKind.Text; break;
                case "bool": kind = ColumnKind.Flag; break;
                default: Errors.Add(new SchemaError(number, $"column {wireKey} has the unknown type \"{type}\"")); return;
            }
        }

        // Different wire keys can meet in one property: "size_x" and "size__x" both give SizeX.
        // The first column stays.
        if (table.Columns.Any(column => column.WireKey == wireKey || column.Property == property))
            Errors.Add(new SchemaError(number, $"column {wireKey} stands twice in table {table.Key}"));
        else
            table.Columns.Add(new SchemaColumn(wireKey, property, kind, target, number));
    }

    /// <summary>
    /// Needs all tables to be read, since Find looks up others. Errors in attributes and labels
    /// point to the table's header, those in columns and lists to their own lines.
    /// </summary>
    private void Check(SchemaTable table)
    {
        // An attribute that was left out is null and passes; one that is given must name a column
        // of a fitting kind.
        void Need(string? property, string what, params ColumnKind[] kinds)
        {
            if (property == null)
                return;
            SchemaColumn? column = table.Column(property);
            if (column == null || !kinds.Contains(column.Kind))
                Errors.Add(new SchemaError(table.Line, $"table {table.Key}: {what} {property} is no such column"));
        }

        Need(table.KeyProperty, "key", ColumnKind.Int);
        Need(table.Sort, "sort", ColumnKind.Int);
        Need(table.FileProperty, "file", ColumnKind.Text);
        Need(table.Master, "master", ColumnKind.Link);
        Need(table.Target, "target", ColumnKind.Link);
        if (table.IsLinkTable && table.Master == null)
            Errors.Add(new SchemaError(table.Line, $"link table {table.Key} names no master"));

        foreach (string label in table.Labels)
        {
            // A label may also be a localised field, which is no column: "display_name" under
            // localised satisfies the label DisplayName.
            if (table.Column(label) == null && !table.Localised.Any(field => ToPascalCase(field) == label))
                Errors.Add(new SchemaError(table.Line, $"table {table.Key}: label {label} has no property"));
        }

        foreach (SchemaColumn column in table.Columns.Where(column => column.TargetTable != null && Find(column.TargetTable) == null))
            Errors.Add(new SchemaError(column.Line, $"column {column.WireKey} links to the unknown table \"{column.TargetTable}\""));

        foreach (SchemaList list in table.Lists)
        {
            // The link rows are in the Via table, or in Rows itself when there is no Via. For
            // "Costs=prices via item_prices" in the table items, item_prices must be marked LINK
            // and its master column must link to items.
            SchemaTable? links = Find(list.Via ?? list.Rows);
            if (Find(list.Rows) == null || links == null)
                Errors.Add(new SchemaError(list.Line, $"list {list.Property} names an unknown table"));
            else if (!links.IsLinkTable || links.Column(links.Master)?.TargetTable != table.Key)
                Errors.Add(new SchemaError(list.Line, $"list {list.Property}: {links.Key} is no link table of {table.Key}"));
        }
    }
}
