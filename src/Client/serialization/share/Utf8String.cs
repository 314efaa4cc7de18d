using System.Buffers;
using System.Text;

namespace Pordex.Share;

/// <summary>A UTF-8 string that knows its length in UTF-16 code units, so that it can be compared with a string without decoding.</summary>
public class Utf8String : Buffer, IEquatable<Utf8String>, IEquatable<string>, IEquatable<byte[]>
{
    public const char ErrorChar = Utf8Codec.ErrorChar;

    public static readonly Utf8String EscapeQuotes = new("\\\"", 0, -1);
    public static readonly Utf8String EscapeBackSlash = new("\\\\", 0, -1);
    public static readonly Utf8String EscapeBackspace = new("\\b", 0, -1);
    public static readonly Utf8String EscapeFormFeed = new("\\f", 0, -1);
    public static readonly Utf8String EscapeNewLine = new("\\n", 0, -1);
    public static readonly Utf8String EscapeCarriageReturn = new("\\r", 0, -1);
    public static readonly Utf8String EscapeHorizontalTab = new("\\t", 0, -1);
    public static readonly Utf8String Empty = new();

    private readonly int length;

    // A parser gives the same object for each cell of a column, which then need not be compared again. Shared bytes may change, so for them
    // this stays null.
    private string? lastMatch_;
    private readonly bool isShared_;

    private Utf8String() : base(null, 0)
    {
    }

    public Utf8String(string? text, int start, int count) : this(Range(text.AsSpan(), start, count))
    {
    }

    /// <summary>Shares the buffer's array.</summary>
    public Utf8String(Buffer? buffer) : base(buffer?.Data, buffer?.Size ?? 0)
    {
        length = Utf8Codec.LengthOf(Bytes);
        isShared_ = true;
    }

    public Utf8String(Utf8String other) : this(other.Data, 0, other.Size)
    {
    }

    public Utf8String(byte[]? bytes, int offset, int size) : this(Range<byte>(bytes, offset, size))
    {
    }

    private Utf8String(ReadOnlySpan<char> text) : base(null, 0)
    {
        SetSize(Utf8Codec.SizeOf(text));
        Utf8Codec.Encode(text, Data);
        length = text.Length;
    }

    private Utf8String(ReadOnlySpan<byte> bytes) : base(bytes.IsEmpty ? null : bytes.ToArray(), bytes.Length)
    {
        length = Utf8Codec.LengthOf(bytes);
    }

    /// <summary>The number of UTF-16 code units.</summary>
    public int Length => length;

    public static explicit operator Utf8String(string? text) => new(text, 0, -1);

    /// <summary>The number of UTF-16 code units that the bytes decode to.</summary>
    public static int Utf8Length(byte[]? bytes, int offset, int size) => Utf8Codec.LengthOf(Range<byte>(bytes, offset, size));

    /// <summary>The number of bytes that the characters need.</summary>
    public static int CalculateSize(string? text, int start, int count) => Utf8Codec.SizeOf(Range(text.AsSpan(), start, count));

    /// <summary>Decodes the byte range and returns <paramref name="count"/> characters of it.</summary>
    public static string? Utf8ToString(byte[]? bytes, int offset, int size, int start, int count)
    {
        if (bytes == null)
            return null;

        if (count == 0)
            return "";

        var text = Utf8Codec.Decode(Range<byte>(bytes, offset, size));
        var part = Range(text.AsSpan(), start, count);
        return part.Length == text.Length ? text : part.ToString();
    }

    /// <summary>Encodes into the given array, or into a new one when it is too short, and returns the number of bytes.</summary>
    public static int StringToUtf8(string? text, ref byte[]? bytes, int start, int count)
    {
        var part = Range(text.AsSpan(), start, count);
        if (part.IsEmpty)
            return 0;

        var size = Utf8Codec.SizeOf(part);
        if (bytes == null || bytes.Length < size)
            bytes = new byte[size];

        return Utf8Codec.Encode(part, bytes);
    }

    /// <summary>Writes the text as UTF-8; with <paramref name="useEscape"/>, escaped as the contents of a JSON string.</summary>
    public static void StringToUtf8Stream(string? text, Stream? stream, bool useEscape)
    {
        if (string.IsNullOrEmpty(text) || stream == null)
            return;

        var bytes = ArrayPool<byte>.Shared.Rent(Utf8Codec.SizeOf(text));
        try
        {
            var size = Utf8Codec.Encode(text, bytes);
            if (useEscape)
                WriteEscaped(bytes.AsSpan(0, size), stream);
            else
                stream.Write(bytes, 0, size);
        }
        finally
        {
            ArrayPool<byte>.Shared.Return(bytes);
        }
    }

    /// <summary>
    /// Writes UTF-8 escaped as the contents of a JSON string. What a JSON reader would reject, such as control characters and unpaired
    /// surrogates, becomes a \u escape.
    /// </summary>
    internal static void WriteEscaped(ReadOnlySpan<byte> bytes, Stream stream)
    {
        var written = 0;
        for (var at = 0; at < bytes.Length;)
        {
            var start = at;
            if (bytes[at] >= 0x80 && Rune.DecodeFromUtf8(bytes[at..], out _, out var taken) == OperationStatus.Done)
            {
                at += taken;
                continue;
            }

            Utf8Codec.Next(bytes, ref at, out var character, out _);
            if (character is >= ' ' and < '\u0080' and not ('"' or '\\'))
                continue;

            stream.Write(bytes[written..start]);
            written = at;
            if (ShortEscape(character) is { } escape)
                stream.Write(escape.Bytes);
            else
                stream.Write(Encoding.ASCII.GetBytes($"\\u{(int)character:x4}"));
        }

        stream.Write(bytes[written..]);
    }

    private static Utf8String? ShortEscape(char character) => character switch
    {
        '"' => EscapeQuotes,
        '\\' => EscapeBackSlash,
        '\b' => EscapeBackspace,
        '\f' => EscapeFormFeed,
        '\n' => EscapeNewLine,
        '\r' => EscapeCarriageReturn,
        '\t' => EscapeHorizontalTab,
        _ => null,
    };

    public override string ToString() => Utf8Codec.Decode(Bytes);

    public bool Equals(Utf8String? other) => other != null && length == other.length && Bytes.SequenceEqual(other.Bytes);

    public bool Equals(string? text)
    {
        if (text == null || text.Length != length)
            return false;

        if (ReferenceEquals(text, lastMatch_))
            return true;

        var bytes = Bytes;
        for (int at = 0, index = 0; at < bytes.Length; index++)
        {
            var lead = bytes[at];
            if (lead < 0x80)
            {
                if (lead != text[index])
                    return false;

                at++;
                continue;
            }

            Utf8Codec.Next(bytes, ref at, out var first, out var second);
            if (first != text[index] || (second != 0 && second != text[++index]))
                return false;

            // Bytes that are no character equal nothing, not even the sign that stands for them.
            if (first == ErrorChar && lead is < 0xE0 or >= 0xF0)
                return false;
        }

        if (!isShared_)
            lastMatch_ = text;
        return true;
    }

    public bool Equals(byte[]? bytes) => bytes != null && Bytes.SequenceEqual(bytes);

    public bool Equals(byte[]? bytes, int offset, int size) => bytes != null && Bytes.SequenceEqual(Range<byte>(bytes, offset, size));

    public override bool Equals(object? other) => Equals(other as Utf8String);

    public override int GetHashCode()
    {
        var hash = new HashCode();
        hash.AddBytes(Bytes);
        return hash.ToHashCode();
    }

    /// <summary>A negative start counts as 0; a count that is negative or too large means the rest.</summary>
    private static ReadOnlySpan<T> Range<T>(ReadOnlySpan<T> all, int start, int count)
    {
        var rest = all[Math.Clamp(start, 0, all.Length)..];
        return count < 0 || count > rest.Length ? rest : rest[..count];
    }
}
