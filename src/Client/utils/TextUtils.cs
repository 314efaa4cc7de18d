using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Text.RegularExpressions;

/// <summary>Naming styles of identifiers, keyboard layouts for search, rich-text tags and small parsers.</summary>
public static partial class TextUtils
{
    /// <summary>A number format that always shows the sign.</summary>
    public const string PLUS_MINUS_FORMAT = "+0;-#";

    public const string QUOTE = "\"";
    public const string ESCAPED_QUOTE = "\\\"";

    // Characters on the same key of both layouts stand at the same place.
    private const string eng = @"qwertyuiop[]asdfghjkl;'\zxcvbnm,./";
    private const string rus = @"йцукенгшщзхъфывапролджэ\ячсмитьбю.";

    private static readonly char[] wordSeparators_ = ['`', '<', '>', '.', ' ', '-', '_'];

    /// <summary>The words of an identifier in any style: "maxSpeed", "max_speed" and "Max speed" have the same two.</summary>
    public static string[] GetWords(string input) =>
        WordStart().Replace(input, "_").Split(wordSeparators_, StringSplitOptions.RemoveEmptyEntries);

    [return: NotNullIfNotNull(nameof(input))]
    public static string? ToCamelCase(string? input, bool firstLetterUpperCase = true)
    {
        if (input is null)
            return null;

        var words = GetWords(input);
        for (var i = 0; i < words.Length; i++)
        {
            var first = i > 0 || firstLetterUpperCase ? char.ToUpperInvariant(words[i][0]) : char.ToLowerInvariant(words[i][0]);
            words[i] = first + words[i][1..].ToLowerInvariant();
        }

        // Content names members after this rule, the first pair alone included: "level_2nd" is "Level2Nd".
        var joined = string.Concat(words);
        var pair = LetterAfterDigit().Match(joined).Value;
        return pair.Length == 0 ? joined : joined.Replace(pair, pair.ToUpperInvariant(), StringComparison.Ordinal);
    }

    public static string CamelCaseToUnderscore(string CamelCase)
    {
        var parted = Capital().Replace(CamelCase, "_$0");
        return parted.StartsWith('_') ? parted[1..] : parted;
    }

    public static string CamelCaseToLowerUnderscore(string CamelCase) => CamelCaseToUnderscore(CamelCase).ToLowerInvariant();

    public static string CamelCaseToUpperUnderscore(string CamelCase) => CamelCaseToUnderscore(CamelCase).ToUpperInvariant();

    public static string ToUpperUnderscore(string input) => CamelCaseToUpperUnderscore(ToCamelCase(input));

    public static string CamelCaseToWords(string input)
    {
        var words = string.Join(' ', GetWords(input));
        return char.ToUpperInvariant(words[0]) + words[1..];
    }

    [return: NotNullIfNotNull(nameof(line))]
    public static string? FirstLetterToLowerCase(string? line) =>
        string.IsNullOrEmpty(line) ? line : char.ToLowerInvariant(line[0]) + line[1..];

    public static bool ContainsCaseInsensitive(string source, string value) =>
        source.Contains(value, StringComparison.InvariantCultureIgnoreCase);

    public static string Colorize(string text, string color) => $"<color=#{color}>{text}</color>";

    public static string Size(string text, float size) => string.Create(CultureInfo.InvariantCulture, $"<size=#{size}>{text}</size>");

    /// <summary>Cuts a title at the end of a word, so that it has about the given length.</summary>
    public static string Clamp(string title, int max)
    {
        const int shortest = 5;
        const int dots = 4;
        if (max < shortest || title.Length <= max - dots)
            return title;

        var wordEnd = NonWord().Match(title, max - dots);
        return title[..(wordEnd.Success ? wordEnd.Index : max - dots)] + "...";
    }

    /// <summary>Escapes the double quotes between the first and the last one of a line.</summary>
    public static string Escape(string line) =>
        QuotedLine().Replace(line, static match => QUOTE + match.Groups[2].Value.Replace(QUOTE, ESCAPED_QUOTE) + QUOTE);

    public static string Flat(string maxData) => maxData.Replace(Environment.NewLine, "").Replace("\n", "");

    public static bool IsMultiline(string input) => input.AsSpan().ContainsAny('\n', '\r');

    public static string[] SplitByChar(string input, char character) => input.Split(character, StringSplitOptions.RemoveEmptyEntries);

    /// <summary>Splits a full name into type name and namespace. The namespace's parts are joined without their dots.</summary>
    public static void SplitTypeAndNamespace(string input, out string typeName, out string namespaceName)
    {
        var parts = input.Split('.');
        typeName = parts[^1];
        namespaceName = string.Concat(parts.SkipLast(1));
    }

    public static string GetEnglishOnly(string source) => string.Concat(English().Matches(source).Select(static match => match.Value));

    /// <summary>Splits the text and parses the parts that are integers; the others are skipped.</summary>
    public static int[] GetArray(string data, char separator)
    {
        var numbers = new List<int>();
        foreach (var part in data.AsSpan().Split(separator))
        {
            if (int.TryParse(data.AsSpan(part), NumberStyles.Integer, CultureInfo.InvariantCulture, out var number))
                numbers.Add(number);
        }

        return [.. numbers];
    }

    public static string? GetActionName(Delegate action, string name) =>
        action.Method.DeclaringType is { } type
            ? $"{type.Name}.{action.Method.Name}_{name}_{ExceptionArgs.TextOf(action.Target)}:{Time.LocalNow.Ticks}"
            : null;

    public static string ConvertEnToRuByKeyBoard(string comparer) => Replace(comparer, eng, rus);

    public static string ConvertRuToEnByKeyBoard(string comparer) => Replace(comparer, rus, eng);

    /// <summary>Lower-cases the text and exchanges each character found in one list for its counterpart in the other.</summary>
    public static string Replace(string source, ReadOnlySpan<char> from, ReadOnlySpan<char> to)
    {
        var text = source.ToLowerInvariant().ToCharArray();
        foreach (ref var character in text.AsSpan())
        {
            var place = from.IndexOf(character);
            if (place >= 0)
                character = to[place];
        }

        return new string(text);
    }

    public static bool TryParse(char character, out int value)
    {
        var isDigit = char.IsAsciiDigit(character);
        value = isDigit ? character - '0' : int.MinValue;
        return isDigit;
    }

    public static bool TryParseFloat(string? source, out float result)
    {
        if (!string.IsNullOrEmpty(source))
            return float.TryParse(source, NumberStyles.Any, CultureInfo.InvariantCulture, out result);
        result = float.NaN;
        return false;
    }

    /// <summary>The first run of digits in the key, as in "item_21_b".</summary>
    public static bool TryGetFirstIntFromStringNonAlloc(string key, out int result)
    {
        result = 0;
        var found = false;
        foreach (var character in key)
        {
            if (TryParse(character, out var digit))
            {
                result = result * 10 + digit;
                found = true;
            }
            else if (found)
            {
                break;
            }
        }

        return found;
    }

    /// <summary>Writes the digits of b behind a: 12 and 34 make 1234.</summary>
    public static int Concat(int a, int b)
    {
        for (var rest = b; rest > 0; rest /= 10)
            a *= 10;
        return a + b;
    }

    /// <summary>Replaces each "%hexadecimal number%" by the Unicode character with that code.</summary>
    public static string ReplaceUnicodeCharacters(string text) =>
        UnicodeMark().Replace(text, static match => UnicodeToChar(match.Groups[1].Value) ?? match.Value);

    public static string? UnicodeToChar(string hex)
    {
        try
        {
            return char.ConvertFromUtf32(int.Parse(hex, NumberStyles.HexNumber, CultureInfo.InvariantCulture));
        }
        catch (Exception exception) when (exception is FormatException or OverflowException or ArgumentException)
        {
            Exc.Report(ExcMap.RUNTIME_WARNING, $"Failed to convert unicode hex {hex} to character: {exception.Message}");
            return null;
        }
    }

    [GeneratedRegex(@"[A-Za-z\d_\-\s]+")]
    private static partial Regex English();

    [GeneratedRegex(@"\W")]
    private static partial Regex NonWord();

    [GeneratedRegex("(\")(.*)(\")")]
    private static partial Regex QuotedLine();

    [GeneratedRegex(@"(?<=\p{Ll})(?=\p{Lu})")]
    private static partial Regex WordStart();

    [GeneratedRegex(@"\d\D")]
    private static partial Regex LetterAfterDigit();

    [GeneratedRegex("[A-Z]")]
    private static partial Regex Capital();

    [GeneratedRegex("%(.*?)%")]
    private static partial Regex UnicodeMark();
}
