namespace Pordex.Share;

/// <summary>
/// Encodes variable-length integers of up to 29 bits in one to four bytes. In all but the last, the top bit says that another follows.
/// </summary>
internal static class U29
{
    public const int MaxSize = 4;

    /// <summary>Encodes the low 29 bits and gives the bytes used. Only a fourth byte holds eight bits of the number.</summary>
    public static ReadOnlySpan<byte> Encode(int value, Span<byte> bytes)
    {
        var bits = value & 0x1FFFFFFF;
        var size = bits switch { < 0x80 => 1, < 0x4000 => 2, < 0x200000 => 3, _ => 4 };
        var last = size == MaxSize ? 8 : 7;
        bytes[size - 1] = (byte)(bits & (1 << last) - 1);
        bits >>= last;
        for (var index = size - 2; index >= 0; index--, bits >>= 7)
            bytes[index] = (byte)(bits | 0x80);

        return bytes[..size];
    }
}
