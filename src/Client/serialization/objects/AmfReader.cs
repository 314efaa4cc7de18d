using System.Buffers.Binary;
using System.Text;
using System.Xml;

namespace Vantel.Amf;

/// <summary>
/// Reads one AMF3 value into plain values, <see cref="AmfArray"/>, <see cref="AmfObject"/> and instances of registered classes. References
/// keep object identity, cyclic ones included.
/// </summary>
public sealed class AmfReader(BinaryReader reader, AmfRegistry registry) : IDisposable
{
    private const int MaxDepth = 256;

    private BinaryReader _reader = reader;
    private readonly AmfRegistry _registry = registry;
    private readonly List<string> _stringTable = [];

    // Dates, arrays, objects, XML documents and byte arrays.
    private readonly List<object> _objectTable = [];
    private readonly List<AmfTraits> _traitsTable = [];
    private int depth_;

    public static object? Read(AmfRegistry registry, byte[] encodedBytes)
    {
        using var stream = new MemoryStream(encodedBytes);
        return Read(registry, stream);
    }

    /// <summary>Reads one value and leaves what follows it in the stream.</summary>
    public static object? Read(AmfRegistry registry, Stream stream)
    {
        using var reader = new AmfReader(new BinaryReader(stream), registry);
        return reader.Read();
    }

    /// <exception cref="EndOfStreamException">The data ends inside the value.</exception>
    /// <exception cref="NotImplementedException">The value has a type that is not read.</exception>
    public object? Read()
    {
        if (depth_ == MaxDepth)
            throw new InvalidDataException($"The value has more than {MaxDepth} levels.");

        depth_++;
        var value = ReadValue();
        depth_--;
        return value;
    }

    /// <summary>Clears the reference tables, before reading a value that was written on its own.</summary>
    public void ResetTables()
    {
        _stringTable.Clear();
        _objectTable.Clear();
        _traitsTable.Clear();
    }

    /// <summary>Drops the underlying reader without closing it.</summary>
    public void Dispose() => _reader = null!;

    /// <summary>Does nothing: strings are not checked against their bytes.</summary>
    public void CheckString(string value, byte[] data)
    {
    }

    private object? ReadValue()
    {
        var marker = _reader.ReadByte();
        return marker switch
        {
            AmfMarker.Null => null,
            AmfMarker.False => false,
            AmfMarker.True => true,
            AmfMarker.Integer => ReadInteger(),
            AmfMarker.Double => ReadNetworkDouble(),
            AmfMarker.String => ReadString(),
            AmfMarker.Date => ReadDate(),
            AmfMarker.Array => ReadArray(),
            AmfMarker.Object => ReadObject(),
            AmfMarker.Xml => ReadXml(),
            AmfMarker.ByteArray => ReadByteArray(),
            _ => throw new NotImplementedException($"AMF values of type {marker} are not supported."),
        };
    }

    private int ReadPackedInteger()
    {
        var value = 0;
        for (var index = 0; index < 3; index++)
        {
            var part = _reader.ReadByte();
            value = value << 7 | part & 0x7F;
            if (part < 0x80)
                return value;
        }

        return value << 8 | _reader.ReadByte();
    }

    /// <summary>Reads a header: true with a length or count, or false with the index of an earlier value.</summary>
    private bool ReadFlaggedInteger(out int value)
    {
        var header = ReadPackedInteger();
        value = header >> 1;
        return (header & 1) != 0;
    }

    // The highest of the 29 bits is the sign.
    private int ReadInteger() => ReadPackedInteger() << 3 >> 3;

    private double ReadNetworkDouble() => BinaryPrimitives.ReadDoubleBigEndian(ReadBytes(sizeof(double)));

    private string ReadString()
    {
        if (!ReadFlaggedInteger(out var value))
            return _stringTable[value];

        var text = Encoding.UTF8.GetString(ReadBytes(value));
        if (text.Length > 0)
            _stringTable.Add(text);

        return text;
    }

    private DateTime ReadDate()
    {
        if (!ReadFlaggedInteger(out var index))
            return (DateTime)_objectTable[index];

        return Enter(DateTime.UnixEpoch.AddMilliseconds(ReadNetworkDouble()));
    }

    private AmfArray ReadArray()
    {
        if (!ReadFlaggedInteger(out var value))
            return (AmfArray)_objectTable[value];

        var array = Enter(new AmfArray());
        array.AssociativeElements = ReadPropertyList();
        for (var index = 0; index < value; index++)
            array.DenseElements.Add(Read());

        return array;
    }

    private Dictionary<string, object?> ReadPropertyList()
    {
        var properties = new Dictionary<string, object?>();
        while (ReadString() is { Length: > 0 } name)
            properties[name] = Read();

        return properties;
    }

    private object ReadObject()
    {
        if (!ReadFlaggedInteger(out var value))
            return _objectTable[value];

        var traits = ReadObjectTraits(value);
        if (traits.Kind == AmfTraitsKind.Externalizable)
            throw new NotImplementedException($"The class \"{traits.ClassName}\" has a form of its own, which is not supported.");

        var descriptor = _registry.GetByAlias(traits.ClassName);
        var instance = Enter(descriptor.BeginDeserialization(traits));
        var staticMembers = new Dictionary<string, object?>();
        foreach (var name in traits.MemberNames)
            staticMembers[name] = Read();

        var dynamicMembers = traits.Kind == AmfTraitsKind.Dynamic ? ReadPropertyList() : null;
        descriptor.EndDeserialization(traits, instance, staticMembers, dynamicMembers);
        return instance;
    }

    /// <param name="header">Bit 0: described here; bit 1: externalizable; bit 2: dynamic; then the number of members.</param>
    private AmfTraits ReadObjectTraits(int header)
    {
        if ((header & 1) == 0)
            return _traitsTable[header >> 1];

        var className = ReadString();
        var kind = (header & 2) != 0 ? AmfTraitsKind.Externalizable : (header & 4) != 0 ? AmfTraitsKind.Dynamic : AmfTraitsKind.Static;
        var memberNames = new List<string>();
        for (var left = kind == AmfTraitsKind.Externalizable ? 0 : header >> 3; left > 0; left--)
            memberNames.Add(ReadString());

        var traits = new AmfTraits(className, kind, [.. memberNames]);
        _traitsTable.Add(traits);
        return traits;
    }

    private XmlDocument ReadXml()
    {
        if (!ReadFlaggedInteger(out var value))
            return (XmlDocument)_objectTable[value];

        // Nothing is fetched, and no entity can blow the text up.
        var settings = new XmlReaderSettings { DtdProcessing = DtdProcessing.Prohibit, XmlResolver = null };
        using var text = XmlReader.Create(new StringReader(Encoding.UTF8.GetString(ReadBytes(value))), settings);
        var document = new XmlDocument { XmlResolver = null };
        document.Load(text);
        return Enter(document);
    }

    private byte[] ReadByteArray() => ReadFlaggedInteger(out var value) ? Enter(ReadBytes(value)) : (byte[])_objectTable[value];

    private T Enter<T>(T value) where T : notnull
    {
        _objectTable.Add(value);
        return value;
    }

    /// <summary>The array grows with what arrives, because a damaged document may claim any length.</summary>
    private byte[] ReadBytes(int count)
    {
        var bytes = new byte[Math.Min(count, 16 * 1024)];
        for (var size = 0; size < count;)
        {
            if (size == bytes.Length)
                Array.Resize(ref bytes, Math.Min(count, size * 2));

            var read = _reader.Read(bytes, size, bytes.Length - size);
            if (read == 0)
                throw new EndOfStreamException($"The data ends {count - size} bytes before the value does.");

            size += read;
        }

        return bytes;
    }
}
