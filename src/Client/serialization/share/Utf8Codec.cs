using System.Buffers;
using System.Text;
using System.Text.Unicode;

namespace Pordex.Share;

/// <summary>
/// A lossless UTF-8 codec: an unpaired surrogate takes three bytes and decodes to itself. Valid UTF-8 goes through the platform's
/// vectorised code; only what that rejects is handled here.
/// </summary>
internal static class Utf8Codec
{
    public const char ErrorChar = '\uFFFD';

    // The platform counts three bytes for a lone half, too: that is the size of the replacement it would write.
    public static int SizeOf(ReadOnlySpan<char> text) => Encoding.UTF8.GetByteCount(text);

    /// <summary>Encodes into an array that has room for <see cref="SizeOf"/> bytes and returns their number.</summary>
    public static int Encode(ReadOnlySpan<char> text, Span<byte> bytes)
    {
        var size = 0;
        while (true)
        {
            var status = Utf8.FromUtf16(text, bytes[size..], out var read, out var written, replaceInvalidSequences: false);
            size += written;
            if (status == OperationStatus.Done)
                return size;

            var half = text[read];
            bytes[size++] = (byte)(0xE0 | half >> 12);
            bytes[size++] = (byte)(0x80 | half >> 6 & 0x3F);
            bytes[size++] = (byte)(0x80 | half & 0x3F);
            text = text[(read + 1)..];
        }
    }

    /// <summary>The number of UTF-16 code units that the bytes decode to.</summary>
    public static int LengthOf(ReadOnlySpan<byte> bytes)
    {
        var length = 0;
        for (var at = 0; at < bytes.Length; length++)
        {
            Next(bytes, ref at, out _, out var second);
            if (second != 0)
                length++;
        }

        return length;
    }

    public static string Decode(ReadOnlySpan<byte> bytes)
    {
        if (Utf8.IsValid(bytes))
            return Encoding.UTF8.GetString(bytes);

        var text = new StringBuilder(bytes.Length);
        for (var at = 0; at < bytes.Length;)
        {
            Next(bytes, ref at, out var first, out var second);
            text.Append(first);
            if (second != 0)
                text.Append(second);
        }

        return text.ToString();
    }

    /// <summary>
    /// Decodes the sequence at <paramref name="at"/>: one code unit, or a surrogate pair, in which case <paramref name="second"/> is not 0.
    /// </summary>
    /// <exception cref="InvalidDataException">The sequence runs past the last byte.</exception>
    public static void Next(ReadOnlySpan<byte> bytes, ref int at, out char first, out char second)
    {
        int lead = bytes[at];
        second = '\0';
        if (lead < 0x80)
        {
            first = (char)lead;
            at++;
            return;
        }

        var size = lead switch
        {
            >= 0xFE or < 0xC0 => 1,
            >= 0xFC => 6,
            >= 0xF8 => 5,
            >= 0xF0 => 4,
            >= 0xE0 => 3,
            _ => 2,
        };
        if (size > bytes.Length - at)
            throw new InvalidDataException($"Malformed UTF-8: the sequence at byte {at} needs {size} bytes, {bytes.Length - at} are left.");

        var sequence = bytes.Slice(at, size);
        at += size;
        first = size switch
        {
            2 => (char)((lead & 0x1F) << 6 | sequence[1] & 0x3F),
            3 => (char)((lead & 0x0F) << 12 | (sequence[1] & 0x3F) << 6 | sequence[2] & 0x3F),
            _ => ErrorChar,
        };
        if (size == 4 && Rune.DecodeFromUtf8(sequence, out var rune, out var taken) == OperationStatus.Done && taken == 4)
        {
            Span<char> pair = stackalloc char[2];
            rune.EncodeToUtf16(pair);
            (first, second) = (pair[0], pair[1]);
        }
    }
}
