using System.Buffers.Binary;
using System.Text;
using System.Xml;
using Pordex.Share;

namespace Vantel.Amf;

/// <summary>
/// Writes one value with everything in it, so that <see cref="AmfReader"/> reads back the same object graph. Strings and objects that were
/// written before become references.
/// </summary>
public sealed class AmfWriter(BinaryWriter writer, AmfRegistry registry) : IDisposable
{
    private const int MaxInteger = 0x0FFFFFFF;

    private readonly BinaryWriter _writer = writer;
    private readonly AmfRegistry _registry = registry;
    private readonly Dictionary<string, int> _stringTable = [];

    // These two share their numbers: the reader keeps dates and objects in one table.
    private readonly Dictionary<DateTime, int> _dateTimeTable = [];
    private readonly Dictionary<object, int> _objectTable = new(ReferenceEqualityComparer.Instance);
    private readonly Dictionary<AmfTraits, int> _traitsTable = new(ReferenceEqualityComparer.Instance);

    public static byte[] Write(AmfRegistry registry, object? value)
    {
        var stream = new MemoryStream();
        return Write(value, stream, new AmfWriter(new BinaryWriter(stream), registry));
    }

    /// <summary>Writes the value, returns the stream's bytes, and disposes writer and stream.</summary>
    public static byte[] Write(object? value, MemoryStream stream, AmfWriter writer)
    {
        using (stream)
        using (writer)
        {
            writer.Write(value);
            writer._writer.Flush();
            return stream.ToArray();
        }
    }

    /// <exception cref="AmfException">The value, or something in it, is of a class that is not registered.</exception>
    public void Write(object? value)
    {
        switch (value)
        {
            case null:
                WriteNull();
                break;
            case bool flag:
                Write(flag);
                break;
            case int number:
                Write(number);
                break;
            case double number:
                Write(number);
                break;
            case string text:
                Write(text);
                break;
            case DateTime date:
                Write(date);
                break;
            case AmfArray array:
                Write(array);
                break;
            case byte[] bytes:
                Write(bytes);
                break;
            case XmlDocument:
                throw new NotImplementedException("XML documents can't be written.");
            default:
                WriteObject(value.GetType(), value);
                break;
        }
    }

    public void WriteNull() => _writer.Write(AmfMarker.Null);

    public void Write(bool value) => _writer.Write(value ? AmfMarker.True : AmfMarker.False);

    /// <summary>Writes an integer; one of more than 29 bits is written as a double.</summary>
    public void Write(int value)
    {
        if (value is < -MaxInteger - 1 or > MaxInteger)
        {
            Write((double)value);
            return;
        }

        _writer.Write(AmfMarker.Integer);
        WritePackedInteger(value);
    }

    public void Write(double value)
    {
        _writer.Write(AmfMarker.Double);
        WriteNetworkDouble(value);
    }

    public void Write(string value)
    {
        _writer.Write(AmfMarker.String);
        WriteBareString(value);
    }

    /// <summary>Local times are written as the UTC time they stand for; times without a kind count as UTC.</summary>
    public void Write(DateTime value)
    {
        _writer.Write(AmfMarker.Date);

        // Equality ignores the kind, so the table needs the converted time.
        var utc = value.Kind == DateTimeKind.Local ? value.ToUniversalTime() : value;
        if (TryWriteReference(_dateTimeTable, utc, NextObjectIndex))
            return;

        WriteFlaggedInteger(0, true);
        WriteNetworkDouble((utc - DateTime.UnixEpoch).TotalMilliseconds);
    }

    public void Write(AmfArray value)
    {
        _writer.Write(AmfMarker.Array);
        if (TryWriteReference(_objectTable, value, NextObjectIndex))
            return;

        WriteFlaggedInteger(value.DenseElements.Count, true);
        WritePropertyList(value.AssociativeElements);
        foreach (var element in value.DenseElements)
            Write(element);
    }

    public void Write(byte[] value)
    {
        _writer.Write(AmfMarker.ByteArray);
        if (TryWriteReference(_objectTable, value, NextObjectIndex))
            return;

        WriteFlaggedInteger(value.Length, true);
        _writer.Write(value);
    }

    public void WriteObject(Type valueType, object value)
    {
        _writer.Write(AmfMarker.Object);
        if (TryWriteReference(_objectTable, value, NextObjectIndex))
            return;

        _registry.GetByType(valueType).SerializeObject(value, out var traits, out var staticMembers, out var dynamicMembers);
        WriteObjectTraits(traits);
        foreach (var name in traits.MemberNames)
            Write(staticMembers[name]);

        if (traits.Kind == AmfTraitsKind.Dynamic)
            WritePropertyList(dynamicMembers!);
    }

    /// <summary>Closes the stream, too.</summary>
    public void Dispose() => _writer.Dispose();

    private int NextObjectIndex => _dateTimeTable.Count + _objectTable.Count;

    private void WriteObjectTraits(AmfTraits traits)
    {
        // Bit 0: the object follows; bit 1: its traits follow; bit 2: externalizable; bit 3: dynamic; then the member count.
        if (_traitsTable.TryGetValue(traits, out var index))
        {
            WritePackedInteger(index * 4 + 1);
            return;
        }

        if (traits.Kind == AmfTraitsKind.Externalizable)
            throw new NotImplementedException($"The class \"{traits.ClassName}\" has a form of its own, which can't be written.");

        _traitsTable.Add(traits, _traitsTable.Count);
        WritePackedInteger(traits.MemberNames.Length * 16 + (traits.Kind == AmfTraitsKind.Dynamic ? 11 : 3));
        WriteBareString(traits.ClassName);
        foreach (var name in traits.MemberNames)
            WriteBareString(name);
    }

    private void WritePropertyList(Dictionary<string, object?> properties)
    {
        foreach (var (name, value) in properties)
        {
            if (name == "")
                throw new AmfException("A member can't have an empty name, which would end the list of members.");

            WriteBareString(name);
            Write(value);
        }

        WriteBareString("");
    }

    private void WriteBareString(string value)
    {
        // The empty text never enters the table.
        if (value.Length > 0 && TryWriteReference(_stringTable, value, _stringTable.Count))
            return;

        var bytes = Encoding.UTF8.GetBytes(value);
        WriteFlaggedInteger(bytes.Length, true);
        _writer.Write(bytes);
    }

    /// <summary>Writes the number of a value that was written before, or remembers the value under the next number.</summary>
    private bool TryWriteReference<T>(Dictionary<T, int> table, T value, int nextIndex) where T : notnull
    {
        if (table.TryAdd(value, nextIndex))
            return false;

        WriteFlaggedInteger(table[value], false);
        return true;
    }

    private void WriteFlaggedInteger(int value, bool flag)
    {
        if (value > MaxInteger)
            throw new AmfException("An integer too large to serialize was serialized.");

        WritePackedInteger(value * 2 + (flag ? 1 : 0));
    }

    private void WritePackedInteger(int value) => _writer.Write(U29.Encode(value, stackalloc byte[U29.MaxSize]));

    private void WriteNetworkDouble(double value)
    {
        Span<byte> bytes = stackalloc byte[sizeof(double)];
        BinaryPrimitives.WriteDoubleBigEndian(bytes, value);
        _writer.Write(bytes);
    }
}
