/*
 * Compares the table files with the schema: their names, headers, ids, keys and the contents of
 * their cells. Check goes from the outside in, and a table with an unknown column is not read
 * further. CheckCell then sends each cell to the rule for its kind, with links and bundles handled
 * by methods of their own. All problems added during the run are marked as causes at the end, so
 * new rules belong between the first count and that mark.
 */
using System.Text.RegularExpressions;
using Quarn.ContentBuilder.Packages;
using Quarn.ContentBuilder.Pipeline;
using Quarn.ContentBuilder.Tables;
using Quarn.Generators.ContentTables;

namespace Quarn.ContentBuilder.Checks.Tables;

/// <summary>Validates every table against the schema. The client drops a bad table and all later ones, and the game still starts.</summary>
internal static partial class SchemaRules
{
    /// <summary>
    /// Required links, which the client follows without a null check: by column name, or as "table.name".
    /// Both ends of every link table are required too.
    /// </summary>
    private static readonly string[] NeededLinks =
    [
        "mob", "enemy", "quest_type", "resource", "money_type", "ui_element", "bonus", "inapp", "price", "type", "money", "condition_type",
        "shop_item_label_type", "ads_tickets", "shop_inner_items.shop_item", "offers.shop_item", "quarn_resource.item", "quarn_mobs.behavior",
        "quarn_mobs.mob_type", "quarn_mobs.nav_mesh_agent", "windows.hud_state", "music.sound", "money.icon", "production_items.icon",
        "interactive_objects_types.icon",
    ];

    /// <summary>Tables whose "bundle" cell may be empty. Icons have a rule of their own.</summary>
    private static readonly string[] MayLackBundle = ["effects", "item_model", "sprites"];

    public static void Check(Sources sources)
    {
        // Problems found by earlier checks stay below this index, and so keep the kind they have
        // when Mark runs.
        int first = sources.Problems.All.Count;
        FilesAreTables(sources);
        foreach (var table in ContentPackage.Schema.Tables)
        {
            // Under a misspelt header each row would only seem to lack that cell.
            if (!ColumnsAreKnown(sources, table))
                continue;
            var rows = sources.Tables.Rows(table.Key);
            IdsAscend(rows);
            // Rows with an empty key are left out, or they would count as repeats of one another.
            rows.Where(row => row[SourceRow.KeyColumn].Length > 0).NeedUnique("Give this row a key of its own.", SourceRow.KeyColumn);
            foreach (var row in rows)
            {
                foreach (var column in table.Columns)
                    CheckCell(sources, row, column);
            }
        }

        sources.Problems.Mark(first, ProblemKind.Cause);
    }

    private static void FilesAreTables(Sources sources)
    {
        // Files are compared by the name that SourceTables gives each table of the schema. What is
        // left over belongs to no table and is reported on its first line.
        string[] known = [.. ContentPackage.Schema.Tables.Select(table => SourceTables.FileOf(table.Key))];
        foreach (string file in sources.Files("tables").Except(known))
            sources.Problems.Add(file, 1,
                $"There is no table for \"{Path.GetFileName(file)}\". {Spelling.Suggest(Path.GetFileName(file), known.Select(path => Path.GetFileName(path)))}");
    }

    private static bool ColumnsAreKnown(Sources sources, SchemaTable table)
    {
        // This finds columns that the schema does not know. A column that the file lacks is not
        // reported here.
        string[] known = SourceTables.KnownColumns(table), unknown = [.. sources.Tables.Csv(table.Key).Columns.Except(known)];
        foreach (string column in unknown)
            sources.Tables.Error(table.Key, column.Length == 0
                ? "A column has no name. Remove it from all lines: a spreadsheet may have left its commas behind."
                : $"There is no column \"{column}\". {Spelling.Suggest(column, known)}");
        return unknown.Length == 0;
    }

    private static void IdsAscend(IReadOnlyList<SourceRow> rows)
    {
        // Starting from 0 makes the first id at least 1. Gaps are allowed.
        int last = 0;
        foreach (var row in rows)
        {
            row.Need(row.IdColumn, row.Id > last,
                last == 0 ? "more than 0. Count from 1." : $"more than {last}, that of the row before. Take a free id, and keep the rows in the order of their ids.");
            // The id is taken over even if it was wrong, so that one misplaced row does not make
            // the ones after it fail. For 1, 5, 2, 3 only the 2 is reported; measured against 5,
            // the 3 would fail as well.
            last = row.Id;
        }
    }

    private static void CheckCell(Sources sources, SourceRow row, SchemaColumn column)
    {
        string name = column.WireKey;
        if (column.Kind == ColumnKind.Link)
            LinkLeadsToRow(sources, row, column);
        else if (!row.IsReadable(name))
            row.Error($"{name} is \"{row[name]}\", needs {(column.Kind == ColumnKind.Float ? "a number. Write it with a decimal point, like 1.5" : $"a whole number, at most {int.MaxValue}. Write digits only")}.");
        else if (column.Kind == ColumnKind.Flag)
            row.Need(name, row.Int(name) is 0 or 1, "0 or 1. Write 1 for yes.");
        else if (name == BundleKind.Column)
            BundleHasSource(sources, row);
    }

    private static void LinkLeadsToRow(Sources sources, SourceRow row, SchemaColumn column)
    {
        var (name, target) = (column.WireKey, column.TargetTable!);
        // A link is needed if it is either end of a link table, or if the list names it. A bare
        // name such as "bonus" counts in any table, while "money.icon" leaves the icon of other
        // tables optional.
        bool isNeeded = column.Property == row.Schema.Master || column.Property == row.Schema.Target || NeededLinks.Contains(name) || NeededLinks.Contains($"{row.Table}.{name}");
        // Three cases pass: the link leads to a row, it is empty and optional, or the target table
        // is damaged. In the last case the row may exist but could not be found, and the damage is
        // the thing to mend.
        if (row.Link(name) != null || !row.Has(name) && !isNeeded || sources.Tables.IsDamaged(target))
            return;
        string[] keys = [.. sources.Tables.Rows(target).Select(known => known.Key)];
        string remedy = Spelling.Suggest(row[name], keys);
        // If no key resembles the text, it may be meant as a new row, so adding one is offered
        // before the suggestion.
        if (row.Has(name) && keys.Length > 0 && Spelling.Nearest(row[name], keys) == null)
            remedy = $"If it is new, add it to {SourceTables.FileOf(target)}. If not: {remedy}";
        row.Error(row.Has(name) ? $"{name} is \"{row[name]}\", but {target} has no such row. {remedy}" : $"{name} is empty, needs a row of {target}. {remedy}");
    }

    private static void BundleHasSource(Sources sources, SourceRow row)
    {
        string name = row[BundleKind.Column];
        // The tests build on one another: an empty name has no source to look for, and the
        // characters are checked before the name becomes part of a path. Tables for which
        // BundleKind has no kind skip the search for a file.
        if (name.Length == 0)
            row.Need(BundleKind.Column, MayLackBundle.Contains(row.Table), "the name of a source. Write it without folder and extension.");
        else if (!BundleName().IsMatch(name))
            row.Error($"bundle is \"{name}\", may hold only a to z, 0 to 9 and \"_\". Name the source without folder and extension.");
        else if (BundleKind.Of(row.Table) is { } kind && !sources.Exists(kind.SourceOf(name)))
            row.Error($"bundle is \"{name}\", but {sources.Lack(kind.SourceOf(name))}");
    }

    /// <summary>
    /// At least one character is needed, and \z, unlike $, refuses a line break at the end.
    /// </summary>
    [GeneratedRegex(@"^[a-z0-9_]+\z")]
    private static partial Regex BundleName();
}
