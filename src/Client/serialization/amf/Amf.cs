namespace Pordex.Serialization.Amf;

/// <summary>What the AMF3 parser and composer have in common.</summary>
public abstract class Amf(int mapThreshold) : IExchanger
{
    /// <summary>The range of the format's integer type; other numbers are written as doubles.</summary>
    public const int MaxInt = 268435455;

    /// <inheritdoc cref="MaxInt"/>
    public const int MinInt = -268435456;

    /// <summary>From this size on, a reference table is replaced between documents instead of emptied.</summary>
    protected readonly int mapThreshold = mapThreshold;

    protected StateBuffer? stateBuffer;

    /// <summary>The type marker: the byte in front of each value.</summary>
    protected enum AMF3ValueType
    {
        Undefined = 0,
        Null = 1,
        False = 2,
        True = 3,
        Integer = 4,
        Double = 5,
        String = 6,
        XmlDoc = 7,
        Date = 8,
        Array = 9,
        Object = 10,
        Xml = 11,
        ByteArray = 12,
        VectorInt = 13,
        VectorUInt = 14,
        VectorDouble = 15,
        VectorObject = 16,
        Dictionary = 17,
    }

    public virtual StateBuffer? GetStateBuffer() => stateBuffer;

    public virtual void SetStateBuffer(StateBuffer? buffer) => stateBuffer = buffer;

    public abstract void SetStream(Stream? stream);

    public abstract void Clear();
}
