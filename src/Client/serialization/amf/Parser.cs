using System.Buffers.Binary;
using System.Text;
using Pordex.Share;

namespace Pordex.Serialization.Amf;

/// <summary>
/// Reads the AMF3 subset of the content tables step by step: anonymous objects, lists and scalars. It builds no tree but
/// goes back in the stream for references, so it needs a stream that can seek.
/// </summary>
public sealed class Parser : Amf, IParser
{
    private const int MaxDepth = 256;

    // References can multiply: ten levels of ten make 10^10 values out of a few hundred bytes.
    private const int MaxReferencedValues = 10_000_000;

    // A text is decoded anew each time, so a long one counts as many values.
    private const int TextBytesPerValue = 16;

    private readonly bool useStringKeys;
    private readonly bool useEncoding;
    private readonly ByteWindow window_ = new();
    private readonly LIFO<OpenContainer> openContainers_ = new();

    // Reference tables: each text, and the position of each container. A large document has as many entries as rows and
    // more, so an entry holds no more than it must. What lies before the last position is being read again.
    private readonly BlockList<string?> strings = new();
    private readonly BlockList<int> arrays = new();
    private int lastStringPosition_ = -1;

    // The positions of texts that were read as raw names only and therefore lack in the table.
    private readonly Dictionary<int, int> rawNames_ = [];

    private int openReferences_;
    private int referencedValues_;

    /// <param name="stream">The document; may be set later.</param>
    /// <param name="useStringKeys">Return member names as strings, not as raw UTF-8.</param>
    /// <param name="useEncoding">Decode with the platform's strict decoder, which replaces broken surrogate pairs.</param>
    /// <param name="mapThreshold">Of no effect when reading.</param>
    public Parser(Stream? stream, bool useStringKeys, bool useEncoding, int mapThreshold) : base(mapThreshold)
    {
        this.useStringKeys = useStringKeys;
        this.useEncoding = useEncoding;
        window_.SetStream(stream);
    }

    public object? UserData { get; set; }

    public override void SetStream(Stream? stream) => window_.SetStream(stream);

    public override void Clear()
    {
        openContainers_.Clear();
        openReferences_ = 0;
        referencedValues_ = 0;
        stateBuffer?.Clear();
        strings.Clear();
        arrays.Clear();
        lastStringPosition_ = -1;
        rawNames_.Clear();
    }

    public void ParseValue()
    {
        var buffer = Buffer();
        buffer.lastResult = ReadValue(buffer);
    }

    public void ParseObjectElement()
    {
        var buffer = Buffer();
        var result = EParseValueResult.Next;
        var waiting = buffer.TempKeyAndIndex.Size;
        if (waiting == 0)
        {
            result = ReadKey(ref buffer.KeyAndIndex);
        }
        else
        {
            // Swapped whole, so that the buffer of the previous key serves the next one that is read ahead.
            if (waiting > 0)
                (buffer.KeyAndIndex, buffer.TempKeyAndIndex) = (buffer.TempKeyAndIndex, buffer.KeyAndIndex);
            else
                result = EParseValueResult.ObjectEnd;

            buffer.TempKeyAndIndex.Size = 0;
        }

        buffer.lastResult = result switch
        {
            EParseValueResult.Next => ReadValue(buffer),
            EParseValueResult.ObjectEnd => Close(buffer, result),
            _ => result,
        };
    }

    public int ParseListElement(int count)
    {
        var buffer = Buffer();
        if (count < 0)
            count = buffer.arraySize;

        if (count > 0)
        {
            buffer.lastResult = ReadValue(buffer);
            return count - 1;
        }

        buffer.TempKeyAndIndex.Size = 0;
        buffer.lastResult = Close(buffer, EParseValueResult.ListEnd);
        return 0;
    }

    private StateBuffer Buffer() => stateBuffer ?? throw new InvalidOperationException("StateBuffer is null!");

    private EParseValueResult ReadValue(StateBuffer buffer)
    {
        if (openReferences_ > 0 && ++referencedValues_ > MaxReferencedValues)
            return EParseValueResult.Error;

        var type = window_.ReadByte();
        switch ((AMF3ValueType)type)
        {
            case AMF3ValueType.Undefined:
                buffer.SetUndefinedValue();
                return EParseValueResult.Next;
            case AMF3ValueType.Null:
                buffer.SetNullValue();
                return EParseValueResult.Next;
            case AMF3ValueType.False:
                buffer.SetValue(false);
                return EParseValueResult.Next;
            case AMF3ValueType.True:
                buffer.SetValue(true);
                return EParseValueResult.Next;
            case AMF3ValueType.Integer:
                return ReadInteger(buffer);
            case AMF3ValueType.Double:
                if (!window_.TryRead(sizeof(double), out var bits))
                    return EParseValueResult.Error;

                buffer.SetValue(BinaryPrimitives.ReadDoubleBigEndian(bits));
                return EParseValueResult.Next;
            case AMF3ValueType.String:
                return ReadText(buffer);
            case AMF3ValueType.Array:
                return Open(buffer, isObject: false);
            case AMF3ValueType.Object:
                return Open(buffer, isObject: true);
            default:
                return type == ByteWindow.End && openContainers_.Count == 0 ? EParseValueResult.DataEnd : EParseValueResult.Error;
        }
    }

    /// <summary>Reads a number of up to 29 bits; negative when the data ends inside it.</summary>
    private int ReadU29()
    {
        var value = window_.ReadByte();
        if (value < 0x80)
            return value;

        value &= 0x7F;
        for (var index = 0; index < 2; index++)
        {
            var part = window_.ReadByte();
            if (part < 0x80)
                return part < 0 ? part : value << 7 | part;

            value = value << 7 | part & 0x7F;
        }

        // Only a fourth byte holds eight bits of the number.
        var last = window_.ReadByte();
        return last < 0 ? last : value << 8 | last;
    }

    private EParseValueResult ReadInteger(StateBuffer buffer)
    {
        var value = ReadU29();
        if (value < 0)
            return EParseValueResult.Error;

        buffer.SetValue((long)(value > MaxInt ? value - (1 << 29) : value));
        return EParseValueResult.Next;
    }

    private EParseValueResult ReadText(StateBuffer buffer)
    {
        var position = window_.Position;
        var header = ReadU29();
        if (header < 0)
            return EParseValueResult.Error;

        if ((header & 1) == 0)
        {
            buffer.SetValue(strings[header >> 1] ?? DecodeRawName(header >> 1));
            return EParseValueResult.Next;
        }

        if (!TryReadText(header >> 1, out var bytes))
            return EParseValueResult.Error;

        var text = Decode(bytes);
        if (text.Length > 0)
            Enter(position, text);

        buffer.SetValue(text);
        return EParseValueResult.Next;
    }

    private bool TryReadText(int size, out ReadOnlySpan<byte> bytes) =>
        window_.TryRead(size, out bytes) && (openReferences_ == 0 || (referencedValues_ += size / TextBytesPerValue) <= MaxReferencedValues);

    private string DecodeRawName(int index) => strings[index] = Decode(ReadRawName(index));

    /// <summary>Gives <see cref="EParseValueResult.ObjectEnd"/> for the empty name, which ends the members.</summary>
    private EParseValueResult ReadKey(ref KeyAndIndex key)
    {
        var position = window_.Position;
        var header = ReadU29();
        if (header < 0)
            return EParseValueResult.Error;

        if (header == 1)
        {
            key.Size = 0;
            return EParseValueResult.ObjectEnd;
        }

        if ((header & 1) == 0)
        {
            if (strings[header >> 1] is { } known)
                key.Set(known);
            else
                SetBytes(ref key, ReadRawName(header >> 1));

            return EParseValueResult.Next;
        }

        if (!TryReadText(header >> 1, out var bytes))
            return EParseValueResult.Error;

        string? text = null;
        if (useStringKeys)
            key.Set(text = Decode(bytes));
        else
            SetBytes(ref key, bytes);

        Enter(position, text);
        return EParseValueResult.Next;
    }

    private static void SetBytes(ref KeyAndIndex key, ReadOnlySpan<byte> bytes)
    {
        key.Size = bytes.Length;
        bytes.CopyTo(key.BufferKey!.Data);
    }

    private ReadOnlySpan<byte> ReadRawName(int index)
    {
        var back = window_.Position;
        window_.Seek(rawNames_[index]);
        if (!window_.TryRead(ReadU29() >> 1, out var bytes))
            throw new EndOfStreamException("The document became shorter while it was read.");

        window_.Seek(back);
        return bytes;
    }

    private string Decode(ReadOnlySpan<byte> bytes) => useEncoding ? Encoding.UTF8.GetString(bytes) : Utf8Codec.Decode(bytes);

    private void Enter(long position, string? text)
    {
        if (position <= lastStringPosition_)
            return;

        lastStringPosition_ = checked((int)position);
        if (text == null)
            rawNames_.Add(strings.Count, lastStringPosition_);

        strings.Add(text);
    }

    private EParseValueResult Open(StateBuffer buffer, bool isObject)
    {
        buffer.SetUndefinedValue();
        var position = window_.Position;
        var header = ReadU29();
        if (header < 0 || openContainers_.Count == MaxDepth)
            return EParseValueResult.Error;

        var container = new OpenContainer(position, -1, 0);
        if ((header & 1) == 0)
        {
            container.returnPosition = window_.Position;
            openReferences_++;

            // The byte before the header tells the type, which must be the same.
            var known = arrays[header >> 1];
            window_.Seek(known - 1);
            if (IsOpen(known) || window_.ReadByte() != (int)(isObject ? AMF3ValueType.Object : AMF3ValueType.Array))
                return EParseValueResult.Error;

            header = ReadU29();
        }
        else if (arrays.Count == 0 || position > arrays[arrays.Count - 1])
        {
            arrays.Add(checked((int)position));
        }

        var count = isObject ? 0 : header >> 1;
        if (isObject ? !IsAnonymous(header) : !window_.Has(count))
            return EParseValueResult.Error;

        switch (ReadKey(ref buffer.TempKeyAndIndex))
        {
            case EParseValueResult.Next:
                container.unnamedElements = count;
                openContainers_.Push(container);
                return EParseValueResult.ObjectStart;
            case EParseValueResult.ObjectEnd:
                buffer.TempKeyAndIndex.Size = -1;
                buffer.arraySize = count;
                openContainers_.Push(container);
                return isObject ? EParseValueResult.ObjectStart : EParseValueResult.ListStart;
            default:
                return EParseValueResult.Error;
        }
    }

    /// <summary>
    /// Accepts dynamic objects without class name and fixed members, described here (0x0B) or by the first description (0x01).
    /// </summary>
    private bool IsAnonymous(int header) => header == 0x01 || header == 0x0B && ReadU29() is 0 or 1;

    /// <summary>Detects cycles: a container that refers to itself would be read for ever.</summary>
    private bool IsOpen(int position)
    {
        for (var index = 0; index < openContainers_.Count; index++)
        {
            if (openContainers_[index].position == position)
                return true;
        }

        return false;
    }

    private EParseValueResult Close(StateBuffer buffer, EParseValueResult result)
    {
        if (openContainers_.Count == 0)
            return result;

        // A list that also has named elements is shown as an object of these. Its other elements are passed over, but
        // the texts and containers in them count for later references.
        var container = openContainers_.Peek();
        for (var index = 0; index < container.unnamedElements; index++)
        {
            ParseValue();
            if (buffer.lastResult == EParseValueResult.Error)
                return EParseValueResult.Error;

            DeserializationUtils.Stub(this);
        }

        openContainers_.Pop();
        if (container.returnPosition >= 0)
        {
            openReferences_--;
            window_.Seek(container.returnPosition);
        }

        return result;
    }

    /// <param name="position">Where its header stands, or the reference through which it was reached.</param>
    /// <param name="returnPosition">Where to go on when the container was reached through a reference, else -1.</param>
    /// <param name="unnamedElements">Elements to pass over at its end.</param>
    private record struct OpenContainer(long position, long returnPosition, int unnamedElements);
}
