using System.Globalization;

namespace Pordex.Share;

/// <summary>
/// The key of the element being read or written: a string, raw UTF-8 bytes, or a list index. A string takes precedence over the bytes.
/// </summary>
public struct KeyAndIndex
{
    private string? stringKey;
    private Buffer? bufferKey;
    private int index;

    public readonly string? StringKey => stringKey;

    public readonly Buffer? BufferKey => bufferKey;

    public readonly int Index => index;

    /// <summary>The byte key's length. Setting it drops the string and makes room in the byte key; 0 and -1 are legal marks.</summary>
    public int Size
    {
        readonly get => stringKey != null ? Utf8Codec.SizeOf(stringKey) : bufferKey?.Size ?? 0;
        set
        {
            bufferKey ??= new Buffer(null, 0);
            stringKey = null;
            bufferKey.SetSize(value);
        }
    }

    /// <summary>An empty text counts as a key, an empty byte key does not.</summary>
    public readonly bool IsEmptyKey() => stringKey == null && (bufferKey == null || bufferKey.IsEmpty());

    public void Set(int index) => this.index = index;

    public void Set(string? key) => stringKey = key;

    /// <summary>Shares the bytes of <paramref name="key"/>.</summary>
    public void Set(Buffer key)
    {
        stringKey = null;
        bufferKey = new Buffer(key);
    }

    /// <summary>The object that stands for this key: the text, else the byte key.</summary>
    public readonly object? GetRef() => (object?)stringKey ?? bufferKey;

    public void Clear()
    {
        stringKey = null;
        bufferKey = null;
        index = -1;
    }

    /// <summary>Compares the key without allocating: tables compare every cell's name with every column's.</summary>
    public readonly bool Equals(Utf8String key) => stringKey != null
        ? stringKey.Length == key.Length && key.Equals(stringKey)
        : !IsEmptyKey() && key.Equals(bufferKey!.Data, 0, bufferKey.Size);

    public readonly void Write(Stream stream, bool useEscape)
    {
        if (stringKey != null)
            Utf8String.StringToUtf8Stream(stringKey, stream, useEscape);
        else if (IsEmptyKey())
            return;
        else if (useEscape)
            Utf8String.WriteEscaped(bufferKey!.Bytes, stream);
        else
            stream.Write(bufferKey!.Bytes);
    }

    public readonly long ToLong()
    {
        if (stringKey != null)
            return Buffer.ToLong(stringKey);

        return IsEmptyKey() ? index : Buffer.ToLong(bufferKey!.Data, bufferKey.Size);
    }

    public override readonly string ToString()
    {
        if (stringKey != null)
            return stringKey;

        return IsEmptyKey() ? index.ToString(CultureInfo.InvariantCulture) : Utf8Codec.Decode(bufferKey!.Bytes);
    }
}
