namespace Quarn.ContentBuilder.Checks;

/// <summary>Suggests corrections for misspelt names.</summary>
internal static class Spelling
{
    private const int LongestList = 12;
    private const int MostSlips = 3;

    /// <summary>A sentence that names the nearest of the known names, or else all of them.</summary>
    public static string Suggest(string wrong, IEnumerable<string> known)
    {
        string[] names = [.. known];
        if (names.Length == 0)
            return "There is none yet: add it.";
        if (Nearest(wrong, names) is { } nearest)
            return $"Did you mean \"{nearest}\"?";
        return $"Take one of {string.Join(", ", names.Take(LongestList))}{(names.Length > LongestList ? " …" : ".")}";
    }

    /// <summary>The most similar known name, or null if none is close.</summary>
    public static string? Nearest(string wrong, IEnumerable<string> known) => known.Where(name => IsNear(wrong, name)).MinBy(name => Distance(wrong, name));

    public static bool IsNear(string wrong, string name) => Distance(wrong, name) <= Math.Min((wrong.Length + 1) / 3, MostSlips);

    /// <summary>The edit distance: how many letters have to be added, removed, changed or swapped. Ignores case.</summary>
    private static int Distance(string first, string second)
    {
        (first, second) = (first.ToLowerInvariant(), second.ToLowerInvariant());
        int[,] steps = new int[first.Length + 1, second.Length + 1];
        for (int i = 0; i <= first.Length; i++)
        {
            for (int j = 0; j <= second.Length; j++)
            {
                if (i == 0 || j == 0)
                {
                    steps[i, j] = i + j;
                    continue;
                }

                int changed = steps[i - 1, j - 1] + (first[i - 1] == second[j - 1] ? 0 : 1);
                steps[i, j] = Math.Min(changed, Math.Min(steps[i - 1, j], steps[i, j - 1]) + 1);
                if (i > 1 && j > 1 && first[i - 1] == second[j - 2] && first[i - 2] == second[j - 1])
                    steps[i, j] = Math.Min(steps[i, j], steps[i - 2, j - 2] + 1);
            }
        }

        return steps[first.Length, second.Length];
    }
}
