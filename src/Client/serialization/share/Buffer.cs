namespace Pordex.Share;

/// <summary>A byte array with a used size. Copies share the array.</summary>
public class Buffer
{
    public Buffer(byte[]? data, int size)
    {
        Data = data;
        Size = size;
    }

    public Buffer(Buffer other) : this(other.Data, other.Size)
    {
    }

    public byte[]? Data { get; set; }

    /// <summary>May differ from the array's length; parsers keep -1 here as a mark.</summary>
    public int Size { get; set; }

    public bool IsEmpty() => Data == null || Size == 0;

    /// <summary>The used bytes; empty without an array, or with a size that is only a mark.</summary>
    internal ReadOnlySpan<byte> Bytes => Data == null || Size <= 0 ? default : Data.AsSpan(0, Size);

    /// <summary>Makes room for <paramref name="size"/> bytes. A new array does not keep the old content.</summary>
    public void SetSize(int size)
    {
        if (size > 0 && (Data == null || Data.Length < size))
            Data = new byte[size];

        Size = size;
    }

    /// <summary>Reads the digits of a UTF-8 text as one number and skips everything else; any '-' makes it negative.</summary>
    public static long ToLong(byte[]? bytes, int size)
    {
        if (bytes == null)
            return 0;

        long value = 0;
        var negative = false;
        foreach (var character in bytes.AsSpan(0, Math.Max(size, 0)))
            AddDigit((char)character, ref value, ref negative);

        return negative ? -value : value;
    }

    /// <inheritdoc cref="ToLong(byte[], int)"/>
    public static long ToLong(string? text)
    {
        long value = 0;
        var negative = false;
        foreach (var character in text ?? "")
            AddDigit(character, ref value, ref negative);

        return negative ? -value : value;
    }

    private static void AddDigit(char character, ref long value, ref bool negative)
    {
        if (char.IsAsciiDigit(character))
            value = value * 10 + (character - '0');
        else if (character == '-')
            negative = true;
    }
}
