/*
 * Builds a content set from the schema itself, loads it, and compares what the generated entry
 * classes return with what was put in. The constructor fills rows and texts, keyed by table and
 * wire key or by locale key, and the test walks the same schema again to look the expected values
 * up. Links need no bookkeeping, since a table has just one row and its id follows from the
 * table's place in the schema. Properties are read by reflection, so a new table is covered
 * without a new test.
 */
using System.Collections;
using System.Globalization;
using Quarn.ContentBuilder.Packages;
using Quarn.Generators.ContentTables;
using Vantel.Amf;

namespace Quarn.Client.Tests.Content.Tables;

/// <summary>One row in each table, each cell with a value of its own: what comes back in the wrong place shows.</summary>
public sealed class TableTests : IDisposable
{
    private readonly ContentFixture content = new();
    private readonly Dictionary<string, Dictionary<string, object>> rows = [];
    private readonly Dictionary<string, string> texts = [];

    public TableTests()
    {
        int next = 1000;
        // Ids count from 1 in schema order. A table that the schema lacks would get 0, because
        // FindIndex returns -1.
        int IdOf(string table) => 1 + ContentPackage.Schema.Tables.FindIndex(other => other.Key == table);
        foreach (SchemaTable table in ContentPackage.Schema.Tables)
        {
            // The arm for the key column has to stand before the one for other ints, or the row
            // would get a number from the counter and links to it would lead nowhere. The cast to
            // object lets ints, floats and strings be boxed as they are.
            rows.Add(table.Key, table.Columns.ToDictionary(column => column.WireKey, column => column.Kind switch
            {
                ColumnKind.Int when column.Property == table.KeyProperty => IdOf(table.Key),
                ColumnKind.Int => next++,
                ColumnKind.Float => next++ + 0.5f,
                ColumnKind.Flag => 1,
                ColumnKind.Link => IdOf(column.TargetTable!),
                _ => (object)$"text {next++}",
            }));
            foreach (string field in table.Localised)
                texts.Add($"{table.Key}.{field}.{IdOf(table.Key)}", $"text {next++}");
        }

        content.Load(rows.ToDictionary(row => row.Key, row => new List<Dictionary<string, object>> { row.Value }));
        // The texts are written as a language file and read back, so this covers the writer and
        // the reader too.
        ContentMap.localeMap = ((AmfArray)AmfReader.Read(new AmfRegistry(), LanguageFile.Write(ContentPackage.Schema, texts))!).AssociativeElements;
    }

    public void Dispose() => content.Dispose();

    [Fact]
    public void EachOfThemReadsItsRow()
    {
        // Guards against an empty or cut down schema, with which the loops below would pass
        // without checking much.
        Assert.InRange(content.Content.tables.Count, 100, int.MaxValue);
        var wrong = new List<string>();
        foreach (SchemaTable table in ContentPackage.Schema.Tables)
        {
            object row = RowOf(table.Key);
            // Gathers differences instead of failing at once, so one run lists them all. Boxed
            // values are equal only if their types match too: an int 1 is not a float 1.
            void Expect(string member, object? expected, object? actual)
            {
                if (!Equals(expected, actual))
                    wrong.Add($"{table.Key}: {member} is {actual}, not {expected}");
            }

            foreach (SchemaColumn column in table.Columns)
            {
                object cell = rows[table.Key][column.WireKey];
                object value = Get(row, column.Property)!;
                if (column.Kind == ColumnKind.Link)
                    Expect(column.Property, RowOf(column.TargetTable!), Get(value, "Entry"));
                else
                    Expect(column.Property, cell, value);
                // A flag is read twice: as the raw 1 by the check above, and as true through its
                // Bool twin.
                if (column.Kind == ColumnKind.Flag)
                    Expect(column.Property + "Bool", true, Get(row, column.Property + "Bool"));
            }

            foreach (SchemaList list in table.Lists)
            {
                // Of link rows that point at no row of a table, only the rows themselves are of use.
                object links = Get(row, list.Property)!;
                var items = list.Rows == list.Via ? ((IContentLinks)links).ContentItems : ((IEnumerable)links).Cast<object>();
                // No item gives null, which is noted as a difference, while more than one throws.
                Expect(list.Property, RowOf(list.Rows), items?.SingleOrDefault());
            }

            foreach (string field in table.Localised)
                Expect(field, texts[$"{table.Key}.{field}.{Get(row, table.KeyProperty)}"], Get(row, TableSchema.ToPascalCase(field)));

            // Produces "Entry: A: 1; B: 1003.5;" for labels A and B. The invariant culture keeps
            // the decimal point on machines that print a comma.
            var shown = table.Labels.Select(label => string.Create(CultureInfo.InvariantCulture, $"{label}: {Get(row, label)};"));
            Expect("the text form", $"{table.EntryName}: {string.Join(' ', shown)}", row.ToString());
        }

        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
    }

    /// <summary>
    /// A property that does not exist ends the test with a null reference and does not go into the
    /// list of differences.
    /// </summary>
    private static object? Get(object owner, string property) => owner.GetType().GetProperty(property)!.GetValue(owner);

    private object RowOf(string table) =>
        content.Content.tables.Single(found => found.Key.Name == ContentPackage.Schema.Find(table)!.EntryName).Value.Values.Cast<object>().Single();
}
