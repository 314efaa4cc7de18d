/*
 * Reads one markup tag from the start of a text, without allocating. TryRead cuts out what stands
 * before the first closing bracket, compares it with the fixed tags and hands values to a reader
 * for colour, size or sprite. If any of them refuses, the result is false and the caller can keep
 * the characters as text.
 */
using System.Globalization;

namespace Quarn.Engine;

/// <summary>
/// Sprite has no end tag, so a closing one is not recognised.
/// </summary>
internal enum TextTagKind { Color, Bold, Size, Sprite }

/// <summary>
/// A piece of markup inside a text: <c>&lt;color=#RRGGBB&gt;</c>, <c>&lt;b&gt;</c>, <c>&lt;size=20&gt;</c>, their ends,
/// and <c>&lt;sprite="icon12" index=0 tint=1&gt;</c>. Whatever else stands between such brackets is text: stack traces are full of it.
/// </summary>
/// <param name="Length">Of the whole tag with its brackets.</param>
/// <param name="IsEnd">Ends the innermost tag of its kind; the values are empty then.</param>
internal readonly ref struct TextTag(TextTagKind kind, int length, bool isEnd = false)
{
    public TextTagKind Kind { get; } = kind;

    public int Length { get; } = length;

    public bool IsEnd { get; } = isEnd;

    public Color32 Color { get; private init; }

    public float Size { get; private init; }

    /// <summary>
    /// A slice of the text that was read, valid only as long as that text is.
    /// </summary>
    public ReadOnlySpan<char> SpriteName { get; private init; }

    public int SpriteIndex { get; private init; }

    public bool IsTinted { get; private init; }

    /// <param name="text">Begins with the opening bracket.</param>
    public static bool TryRead(ReadOnlySpan<char> text, out TextTag tag)
    {
        // A default tag has length 0, which no real tag has. The last line of this method relies
        // on that to tell whether anything matched.
        tag = default;
        // A missing bracket gives -1 + 1 = 0. The slice below needs the opening bracket at index
        // 0, as it drops the first character unseen.
        int length = text.IndexOf('>') + 1;
        if (length == 0)
            return false;
        var inner = text[1..(length - 1)];
        switch (inner)
        {
            case "b":
                tag = new TextTag(TextTagKind.Bold, length);
                return true;
            case "/b":
                tag = new TextTag(TextTagKind.Bold, length, isEnd: true);
                return true;
            case "/color":
                tag = new TextTag(TextTagKind.Color, length, isEnd: true);
                return true;
            case "/size":
                tag = new TextTag(TextTagKind.Size, length, isEnd: true);
                return true;
        }

        if (inner.StartsWith("color=#") && TryReadColor(inner[7..], out var color))
            tag = new TextTag(TextTagKind.Color, length) { Color = color };
        else if (inner.StartsWith("size=") && TryReadSize(inner[5..], out float size))
            tag = new TextTag(TextTagKind.Size, length) { Size = size };
        else if (inner.StartsWith("sprite=\""))
            return TryReadSprite(inner[8..], length, out tag);
        return tag.Length > 0;
    }

    private static bool TryReadColor(ReadOnlySpan<char> digits, out Color32 color)
    {
        color = default;
        // The length is checked first, since the parser would take shorter numbers, too. The hex
        // style alone allows neither spaces nor a sign.
        if (digits.Length is not (6 or 8) || !uint.TryParse(digits, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out uint value))
            return false;
        // Six digits get full alpha as their lowest byte: 112233 becomes 112233FF, the same layout
        // as eight digits.
        if (digits.Length == 6)
            value = value << 8 | 0xFF;
        color = new Color32((byte)(value >> 24), (byte)(value >> 16), (byte)(value >> 8), (byte)value);
        return true;
    }

    /// <summary>
    /// A leading # is dropped. Signs, exponents and spaces are refused, so 20.5 passes but -5 and
    /// 1e3 do not. The range also keeps out 0, NaN and infinity.
    /// </summary>
    private static bool TryReadSize(ReadOnlySpan<char> number, out float size) =>
        float.TryParse(number.StartsWith("#") ? number[1..] : number, NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out size) && size is > 0 and < 10_000;

    private static bool TryReadSprite(ReadOnlySpan<char> rest, int length, out TextTag tag)
    {
        tag = default;
        int end = rest.IndexOf('"');
        if (end < 0)
            return false;
        int index = 0;
        bool isTinted = false;
        foreach (var part in rest[(end + 1)..].Split(' '))
        {
            // The ranges count from behind the closing quote, so the same slice is taken again.
            // Empty parts from double spaces and unknown attributes match nothing and are passed
            // over.
            var value = rest[(end + 1)..][part];
            if (value.StartsWith("index="))
            {
                // Only plain digits pass, so the index is never negative. An empty or overflowing
                // number refuses the whole tag, while a missing index means 0.
                if (!int.TryParse(value[6..], NumberStyles.None, CultureInfo.InvariantCulture, out index))
                    return false;
            }
            else if (value is "tint=1")
            {
                isTinted = true;
            }
        }

        tag = new TextTag(TextTagKind.Sprite, length) { SpriteName = rest[..end], SpriteIndex = index, IsTinted = isTinted };
        return true;
    }
}
