using System.Globalization;
using Pordex.Share;

namespace Pordex.Serialization;

/// <summary>
/// The buffer through which parsers, composers, readers and writers pass each other the current key and value. It belongs to the exchanger
/// that it is attached to.
/// </summary>
public sealed class StateBuffer
{
    /// <summary>
    /// A member name read ahead of its turn. Size -1: the container that was just opened has none; 0: nothing is waiting.
    /// </summary>
    public KeyAndIndex TempKeyAndIndex;

    /// <summary>The number of elements of the list that was just opened, where the format tells it.</summary>
    public int arraySize;

    public KeyAndIndex KeyAndIndex;
    public EParseValueResult lastResult;

    // Only the field that valueType names is meaningful, the others keep what they had.
    internal long integer;
    internal double real;
    internal bool boolean;
    internal string? str;
    internal EBufferValueType valueType;

    public StateBuffer()
    {
        KeyAndIndex.Clear();
    }

    public EBufferValueType ValueType => valueType;

    public long Integer => valueType == EBufferValueType.Integer ? integer : throw Mismatch(EBufferValueType.Integer);

    public double Real => valueType == EBufferValueType.Real ? real : throw Mismatch(EBufferValueType.Real);

    public string String => valueType == EBufferValueType.String ? str! : throw Mismatch(EBufferValueType.String);

    public bool Boolean => valueType == EBufferValueType.Boolean ? boolean : throw Mismatch(EBufferValueType.Boolean);

    public void SetValue(long value)
    {
        integer = value;
        valueType = EBufferValueType.Integer;
    }

    public void SetValue(double value)
    {
        real = value;
        valueType = EBufferValueType.Real;
    }

    public void SetValue(bool value)
    {
        boolean = value;
        valueType = EBufferValueType.Boolean;
    }

    public void SetValue(string? value)
    {
        str = value;
        valueType = value == null ? EBufferValueType.Null : EBufferValueType.String;
    }

    public void SetNullValue() => valueType = EBufferValueType.Null;

    public void SetUndefinedValue() => valueType = EBufferValueType.Undefined;

    /// <summary>Forgets key, value and result, but not a name that was read ahead.</summary>
    public void Clear()
    {
        KeyAndIndex.Clear();
        valueType = EBufferValueType.Undefined;
        lastResult = EParseValueResult.Undefined;
    }

    public string ValueToString() => valueType switch
    {
        EBufferValueType.Integer => integer.ToString(CultureInfo.InvariantCulture),
        EBufferValueType.Real => real.ToString(CultureInfo.InvariantCulture),
        EBufferValueType.String => str!,
        EBufferValueType.Boolean => boolean.ToString(),
        _ => valueType.ToString(),
    };

    public override string ToString()
    {
        var key = KeyAndIndex.IsEmptyKey() ? KeyAndIndex.ToString() : $"\"{KeyAndIndex}\"";
        return $"{{Buffer: {key}: <{valueType}> {ValueToString()} [{lastResult}]}}";
    }

    private InvalidOperationException Mismatch(EBufferValueType wanted) =>
        new($"StateBufer: the value type mismatch ({valueType}!={wanted})!");
}
