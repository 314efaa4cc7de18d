using System.Text;

namespace Pordex.Share;

/// <summary>Encodes and decodes hexadecimal digits.</summary>
public static class Hex
{
    private const int DumpSize = 16;

    /// <summary>The two upper-case digits of each byte, the high digit in the low byte, as they lie in memory.</summary>
    public static readonly ushort[] ByteToHex = new ushort[256];

    /// <summary>The value of each digit; -1 for every other character.</summary>
    public static readonly long[] HexToNum = new long[256];

    static Hex()
    {
        const string digits = "0123456789ABCDEF";
        for (var value = 0; value < 256; value++)
        {
            ByteToHex[value] = (ushort)(digits[value >> 4] | digits[value & 15] << 8);
            HexToNum[value] = char.IsAsciiHexDigit((char)value) ? digits.IndexOf(char.ToUpperInvariant((char)value)) : -1;
        }
    }

    public static ushort Convert(byte value) => ByteToHex[value];

    /// <summary>The digit's value, or -1.</summary>
    public static sbyte Convert(char digit) => (sbyte)(digit < 'g' ? HexToNum[digit] : -1);

    /// <summary>The bytes of a text of digit pairs; null when it is anything else.</summary>
    public static byte[]? Convert(string text)
    {
        if (text.Length % 2 != 0)
            return null;

        var bytes = new byte[text.Length / 2];
        for (var index = 0; index < bytes.Length; index++)
        {
            int high = Convert(text[index * 2]), low = Convert(text[index * 2 + 1]);
            if (high < 0 || low < 0)
                return null;

            bytes[index] = (byte)(high << 4 | low);
        }

        return bytes;
    }

    public static bool TryConvert(string? text, out long value)
    {
        value = 0;
        foreach (var digit in text ?? "")
        {
            if (!AddDigit(digit, ref value))
                return false;
        }

        return !string.IsNullOrEmpty(text);
    }

    public static bool TryConvert(Utf8String text, out long value) => TryConvert(text.Data, 0, text.Size, out value);

    /// <summary>Reads a number of up to 63 bits; the range is cut at the array's end.</summary>
    public static bool TryConvert(byte[]? bytes, int offset, int size, out long value) =>
        TryConvert(bytes.AsSpan(offset, Math.Min(size, (bytes?.Length ?? 0) - offset)), out value);

    internal static bool TryConvert(ReadOnlySpan<byte> digits, out long value)
    {
        value = 0;
        foreach (var digit in digits)
        {
            if (!AddDigit((char)digit, ref value))
                return false;
        }

        return !digits.IsEmpty;
    }

    private static bool AddDigit(char character, ref long value)
    {
        var digit = Convert(character);
        value = value << 4 | (byte)digit;
        return digit >= 0 && value >= 0;
    }

    /// <summary>The bytes as "0A-1B-FF"; of more than 16 only the first and the last ones.</summary>
    public static string HexDump(byte[] bytes, int offset, int size)
    {
        if (size <= DumpSize)
            return BitConverter.ToString(bytes, offset, size);

        return new StringBuilder("Dump (").Append(size).AppendLine("):")
            .AppendLine(BitConverter.ToString(bytes, offset, DumpSize))
            .AppendLine("...")
            .Append(BitConverter.ToString(bytes, offset + size - DumpSize, DumpSize))
            .ToString();
    }
}
