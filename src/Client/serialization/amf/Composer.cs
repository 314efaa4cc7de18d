using System.Buffers.Binary;
using System.Collections;
using System.Text;
using Pordex.Share;

namespace Pordex.Serialization.Amf;

/// <summary>
/// Writes the AMF3 that <see cref="Parser"/> reads: anonymous objects, lists and scalars. Repeated strings, lists and objects become
/// references, except in stream mode. Each value is written at once, so a file's stream should be buffered.
/// </summary>
public sealed class Composer : Amf, IComposer
{
    /// <summary>A double this close to a whole number is written as an integer.</summary>
    private const double CONVERT_TO_INT_EPSILON = 100 * double.Epsilon;

    private readonly bool useEncoding;
    private Stream? stream;
    private byte[] textBuffer_ = new byte[64];

    // Lists and objects count as the same only when they are: equal rows must stay two rows.
    private Dictionary<object, int>? objectMap;

    // Texts and raw names in one table, by their UTF-8 bytes.
    private Dictionary<byte[], int>? stringMap;

    // Whether the description of anonymous objects has been written; later objects refer to it.
    private bool tf;

    public Composer(Stream? stream, bool useEncoding, bool streamMode, int mapThreshold) : base(mapThreshold)
    {
        this.stream = stream;
        this.useEncoding = useEncoding;
        if (streamMode)
            return;

        objectMap = NewObjectMap();
        stringMap = NewStringMap();
    }

    public object? UserData { get; set; }

    public override void SetStream(Stream? stream) => this.stream = stream;

    public override void Clear()
    {
        tf = false;
        stateBuffer?.Clear();
        objectMap = Emptied(objectMap, NewObjectMap);
        stringMap = Emptied(stringMap, NewStringMap);
    }

    public bool BeginObject(object? value)
    {
        if (stateBuffer == null)
            return true;

        WriteKey(stateBuffer);
        if (value == null)
        {
            Write(AMF3ValueType.Null);
            return true;
        }

        Write(AMF3ValueType.Object);
        if (TryWriteReference(value))
            return true;

        if (!tf)
            EncodeU29(0x0B);

        tf = true;
        EncodeU29(0x01);
        return false;
    }

    public bool BeginList(object? list)
    {
        if (stateBuffer == null)
            return true;

        WriteKey(stateBuffer);
        if (list is not ICollection collection)
        {
            Write(AMF3ValueType.Null);
            return true;
        }

        Write(AMF3ValueType.Array);
        if (TryWriteReference(collection))
            return true;

        EncodeLength(collection.Count);
        EncodeU29(0x01);
        return false;
    }

    public void AddValue()
    {
        if (stateBuffer is not { } buffer)
            return;

        WriteKey(buffer);
        switch (buffer.valueType)
        {
            case EBufferValueType.Integer when buffer.integer is >= MinInt and <= MaxInt:
                Write(AMF3ValueType.Integer);
                EncodeU29((int)buffer.integer);
                break;
            case EBufferValueType.Integer:
                EncodeDouble(buffer.integer);
                break;
            case EBufferValueType.Real when buffer.real is >= MinInt and <= MaxInt && Math.Abs(buffer.real % 1) < CONVERT_TO_INT_EPSILON:
                Write(AMF3ValueType.Integer);
                EncodeU29((int)buffer.real);
                break;
            case EBufferValueType.Real:
                EncodeDouble(buffer.real);
                break;
            case EBufferValueType.String:
                Write(AMF3ValueType.String);
                EncodeString(buffer.str!);
                break;
            case EBufferValueType.Boolean:
                Write(buffer.boolean ? AMF3ValueType.True : AMF3ValueType.False);
                break;
            case EBufferValueType.Null:
                Write(AMF3ValueType.Null);
                break;
            default:
                Write(AMF3ValueType.Undefined);
                break;
        }
    }

    public void EndObject()
    {
        // The empty name ends the members.
        if (stateBuffer != null)
            EncodeU29(0x01);
    }

    public void EndList()
    {
        // A list ends after as many elements as its header told.
    }

    public void Flush() => stream?.Flush();

    private static Dictionary<object, int> NewObjectMap() => new(ReferenceEqualityComparer.Instance);

    private static Dictionary<byte[], int> NewStringMap() => new(new Utf8Comparer());

    private Dictionary<TKey, int>? Emptied<TKey>(Dictionary<TKey, int>? map, Func<Dictionary<TKey, int>> newMap) where TKey : notnull
    {
        if (map?.Count >= mapThreshold)
            return newMap();

        map?.Clear();
        return map;
    }

    private Stream Output() => stream ?? throw new InvalidOperationException("The composer has no stream.");

    private void Write(AMF3ValueType type) => Output().WriteByte((byte)type);

    private void EncodeU29(int value) => Output().Write(U29.Encode(value, stackalloc byte[U29.MaxSize]));

    private void EncodeLength(int length)
    {
        if (length > MaxInt)
            throw new ArgumentException($"A text or list of {length} is too long, {MaxInt} are possible.");

        EncodeU29(length * 2 + 1);
    }

    private void EncodeDouble(double value)
    {
        Span<byte> bytes = stackalloc byte[sizeof(double) + 1];
        bytes[0] = (byte)AMF3ValueType.Double;
        BinaryPrimitives.WriteDoubleBigEndian(bytes[1..], value);
        Output().Write(bytes);
    }

    private void WriteKey(StateBuffer buffer)
    {
        ref var key = ref buffer.KeyAndIndex;
        if (key.IsEmptyKey())
            return;

        if (key.StringKey == "")
            throw new ArgumentException("A member can't have an empty name, which would end the object.");

        if (key.StringKey != null)
            EncodeString(key.StringKey);
        else
            EncodeUtf8(key.BufferKey!.Bytes);
    }

    private void EncodeString(string text)
    {
        var size = Utf8Codec.SizeOf(text);
        if (textBuffer_.Length < size)
            textBuffer_ = new byte[Math.Max(size, textBuffer_.Length * 2)];

        size = useEncoding ? Encoding.UTF8.GetBytes(text, textBuffer_) : Utf8Codec.Encode(text, textBuffer_);
        EncodeUtf8(textBuffer_.AsSpan(0, size));
    }

    private void EncodeUtf8(ReadOnlySpan<byte> text)
    {
        // The empty text never enters the table.
        if (text.IsEmpty)
        {
            EncodeU29(0x01);
            return;
        }

        if (stringMap != null)
        {
            var known = stringMap.GetAlternateLookup<ReadOnlySpan<byte>>();
            if (known.TryGetValue(text, out var index))
            {
                EncodeU29(index * 2);
                return;
            }

            known[text] = stringMap.Count;
        }

        EncodeLength(text.Length);
        Output().Write(text);
    }

    private bool TryWriteReference(object container)
    {
        if (objectMap == null)
            return false;

        if (objectMap.TryGetValue(container, out var index))
        {
            EncodeU29(index * 2);
            return true;
        }

        objectMap.Add(container, objectMap.Count);
        return false;
    }
}
