using System.Text;

namespace ObrelEngine.Utils;

/// <summary>One search term, which also matches the text that the same keys type on the Russian or the Latin keyboard layout.</summary>
public sealed class StringTag(string tag)
{
    private readonly string comparerRus_ = TextUtils.ConvertEnToRuByKeyBoard(tag);
    private readonly string comparerEng_ = TextUtils.ConvertRuToEnByKeyBoard(tag);
    private readonly string comparer_ = tag.ToLowerInvariant();

    /// <param name="hash">A lower-case text.</param>
    public bool PresentIn(string? hash) => hash is not null && (hash.Contains(comparer_) || hash.Contains(comparerRus_) || hash.Contains(comparerEng_));

    /// <summary>Puts the matches in bold, whatever their case.</summary>
    public string Mark(string source) => Mark(source, [this]);

    /// <summary>Finds all matches in the plain text before it adds any markup, so that no word is found inside the markup of another.</summary>
    internal static string Mark(string source, List<StringTag> tags)
    {
        var isMatch = new bool[source.Length];
        foreach (var tag in tags)
        {
            foreach (var variant in (ReadOnlySpan<string>)[tag.comparer_, tag.comparerRus_, tag.comparerEng_])
                FindAll(source, variant, isMatch);
        }

        var marked = new StringBuilder();
        for (var i = 0; i < source.Length; i++)
        {
            if (isMatch[i] && (i == 0 || !isMatch[i - 1]))
                marked.Append("<b>");
            marked.Append(source[i]);
            if (isMatch[i] && (i == source.Length - 1 || !isMatch[i + 1]))
                marked.Append("</b>");
        }

        return marked.ToString();
    }

    private static void FindAll(string source, string text, bool[] isMatch)
    {
        if (text is "" or " ")
            return;
        for (var at = 0; (at = source.IndexOf(text, at, StringComparison.OrdinalIgnoreCase)) >= 0; at++)
            isMatch.AsSpan(at, text.Length).Fill(true);
    }
}
