using Quarn.ContentBuilder.Tables;

namespace Quarn.ContentBuilder.Checks;

/// <summary>Common assertions on table rows. They skip a cell that is not a number: the schema's rules have reported it.</summary>
internal static class RowNeeds
{
    /// <summary>The rounding error allowed when comparing computed numbers: messages show two decimal places, and what they ask for has to pass.</summary>
    public const float Tolerance = 0.005f;

    /// <param name="needs">The message's text after "needs": the valid values, a full stop, and the remedy.</param>
    public static void Need(this SourceRow row, string column, bool isSound, string needs)
    {
        if (!isSound && row.IsReadable(column))
            row.Error($"{column} is {Shown(row[column])}, needs {needs}");
    }

    /// <summary>Like <see cref="Need"/>, but reports advice instead of an error.</summary>
    public static void Prefer(this SourceRow row, string column, bool isSound, string needs)
    {
        if (!isSound && row.IsReadable(column))
            row.Advise($"{column} is {Shown(row[column])}, should be {needs}");
    }

    public static void NeedAbove0(this SourceRow row, params ReadOnlySpan<string> columns)
    {
        foreach (string column in columns)
            row.Need(column, row.Float(column) > 0, "more than 0. Raise it.");
    }

    /// <summary>Reports each row that duplicates an earlier one in these columns.</summary>
    public static void NeedUnique(this IEnumerable<SourceRow> rows, string remedy, params string[] columns)
    {
        foreach (var same in rows.Where(row => Array.TrueForAll(columns, row.IsReadable)).GroupBy(row => string.Join('\n', columns.Select(row.Meaning))))
        {
            foreach (var row in same.Skip(1))
                row.Error($"{string.Join(" with ", columns.Select(column => $"{column} {Shown(row[column])}"))} stands in line {same.First().Line} already. {remedy}");
        }
    }

    /// <summary>Whether the row is part of a cycle: following the links from it leads back to it.</summary>
    public static bool IsInCircle(this SourceRow row, Func<SourceRow, IEnumerable<SourceRow?>> next)
    {
        var reached = new HashSet<SourceRow>();
        var open = new Stack<SourceRow>([row]);
        while (open.TryPop(out var here))
        {
            foreach (var target in next(here).OfType<SourceRow>().Where(reached.Add))
                open.Push(target);
        }

        return reached.Contains(row);
    }

    private static string Shown(string cell) => cell.Length == 0 ? "empty" : SourceRow.TryFloat(cell, out _) ? cell : $"\"{cell}\"";
}
