/*
 * Tests strings that may be null, passing the outcome to the compiler's null analysis through
 * attributes, and makes small edits that return a string.
 */
using System.Diagnostics.CodeAnalysis;

/// <summary>Null-safe tests of strings.</summary>
public static class StringExtension
{
    public static bool IsNullOrEmpty([NotNullWhen(false)] this string? source) => string.IsNullOrEmpty(source);

    public static bool NotNullOrEmpty([NotNullWhen(true)] this string? source) => !string.IsNullOrEmpty(source);

    public static bool Contains([NotNullWhen(true)] this string? source, string toCheck, StringComparison comparison) =>
        source is not null && source.Contains(toCheck, comparison);

    public static string ReplaceFirst(this string source, string search, string replace)
    {
        var index = source.IndexOf(search, StringComparison.Ordinal);
        // With "a-b-c", "-" and "+", index is 1 and the result "a+b-c".
        return index < 0 ? source : string.Concat(source.AsSpan(0, index), replace, source.AsSpan(index + search.Length));
    }

    /// <summary>
    /// Null and empty return early, because the slice would throw on an empty string.
    /// </summary>
    [return: NotNullIfNotNull(nameof(source))]
    public static string? RemoveLastSymbol(this string? source) => string.IsNullOrEmpty(source) ? source : source[..^1];
}
