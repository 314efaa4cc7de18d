using System.Globalization;
using System.Runtime.InteropServices;
using Pordex.Serialization;

namespace Pordex.Container;

/// <summary>
/// A node of a document tree: null, boolean, number, string, dictionary or list. It reads itself from any parser and writes itself to any
/// composer. Containers are shared, not copied.
/// </summary>
public sealed class Node : IDeserializer, ISerializer
{
    private const double DoubleTolerance = 1e-8;

    private static readonly Type targetType_ = typeof(Node);

    private NodeType nodeType;
    private UnionStruct union;
    private string? stringValue;
    private Dictionary<string, Node?>? dictionaryValue;
    private List<Node?>? listValue;

    public Node()
    {
    }

    public Node(bool value) => SetValue(value);

    public Node(long value) => SetValue(value);

    public Node(double value) => SetValue(value);

    public Node(string? value) => SetValue(value);

    public NodeType NodeType => nodeType;

    public List<Node?>? ListValue => nodeType == NodeType.List ? listValue : null;

    public Dictionary<string, Node?>? DictionaryValue => nodeType == NodeType.Dictionary ? dictionaryValue : null;

    public bool BoolValue => nodeType == NodeType.Boolean && union.boolValue;

    public double DoubleValue => nodeType switch
    {
        NodeType.Double => union.doubleValue,
        NodeType.Long => union.longValue,
        _ => 0,
    };

    public int IntValue => nodeType == NodeType.Double ? (int)union.doubleValue : (int)LongValue;

    public long LongValue => nodeType switch
    {
        NodeType.Long => union.longValue,
        NodeType.Double => (long)union.doubleValue,
        _ => 0,
    };

    public string? StringValue => nodeType == NodeType.String ? stringValue : null;

    public void SetValue() => SetType(NodeType.Null);

    public void SetValue(bool value)
    {
        SetType(NodeType.Boolean);
        union.boolValue = value;
    }

    public void SetValue(long value)
    {
        SetType(NodeType.Long);
        union.longValue = value;
    }

    public void SetValue(double value)
    {
        SetType(NodeType.Double);
        union.doubleValue = value;
    }

    public void SetValue(string? value)
    {
        SetType(NodeType.String);
        stringValue = value;
    }

    public void SetValue(List<Node?>? value)
    {
        SetType(NodeType.List);
        listValue = value;
    }

    public void SetValue(Dictionary<string, Node?>? value)
    {
        SetType(NodeType.Dictionary);
        dictionaryValue = value;
    }

    /// <summary>Copies type and value from another node; a list or dictionary is then shared by both.</summary>
    public void SetValue(Node other)
    {
        nodeType = other.nodeType;
        union = other.union;
        stringValue = other.stringValue;
        dictionaryValue = other.dictionaryValue;
        listValue = other.listValue;
    }

    /// <summary>Deep comparison; floating-point numbers may differ by less than 1e-8.</summary>
    public bool Equals(Node? other)
    {
        if (ReferenceEquals(this, other))
            return true;

        if (other == null || nodeType != other.nodeType)
            return false;

        return nodeType switch
        {
            NodeType.Null => true,
            NodeType.Boolean => union.boolValue == other.union.boolValue,
            NodeType.Long => union.longValue == other.union.longValue,
            NodeType.Double => Math.Abs(union.doubleValue - other.union.doubleValue) < DoubleTolerance,
            NodeType.String => stringValue == other.stringValue,
            NodeType.Dictionary => Equal(dictionaryValue, other.dictionaryValue),
            NodeType.List => Equal(listValue, other.listValue),
            _ => throw new InvalidOperationException($"Equals() Unhandled nodeType '{nodeType}'"),
        };
    }

    public override string ToString() => nodeType switch
    {
        NodeType.Null => "Null",
        NodeType.Boolean => union.boolValue.ToString(),
        NodeType.Long => union.longValue.ToString(CultureInfo.InvariantCulture),
        NodeType.Double => union.doubleValue.ToString(CultureInfo.InvariantCulture),
        NodeType.String => stringValue ?? "",
        NodeType.Dictionary => $"\"dictionary[{dictionaryValue?.Count.ToString() ?? "null"}]\"",
        NodeType.List => $"\"list[{listValue?.Count.ToString() ?? "null"}]\"",
        _ => $"Unhandled<{nodeType}>",
    };

    public void Serialize(IComposer composer) => Serialize(composer, this);

    public void Serialize(IComposer composer, object? value)
    {
        ExchangerUtils.StateBuffer(composer, out var buffer);
        if (value == null)
        {
            buffer.SetNullValue();
            composer.AddValue();
            return;
        }

        if (value.GetType() != targetType_)
            throw new ArgumentException("Wrong type for Serialize: " + value.GetType());

        SerializationCallback(composer, value);
    }

    public void SerializationCallback(IComposer composer, object value)
    {
        var node = (Node)value;
        switch (node.nodeType)
        {
            case NodeType.Null:
                SerializationUtils.Serialize(composer, (string?)null);
                break;
            case NodeType.Boolean:
                SerializationUtils.Serialize(composer, node.union.boolValue);
                break;
            case NodeType.Long:
                SerializationUtils.Serialize(composer, node.union.longValue);
                break;
            case NodeType.Double:
                SerializationUtils.Serialize(composer, node.union.doubleValue);
                break;
            case NodeType.String:
                SerializationUtils.Serialize(composer, node.stringValue);
                break;
            case NodeType.Dictionary:
                SerializationUtils.Serialize(composer, node.dictionaryValue, Serialize);
                break;
            case NodeType.List:
                SerializationUtils.Serialize(composer, node.listValue, Serialize);
                break;
            default:
                throw new InvalidOperationException("SerializationCallback() Unhandled instance.NodeType=" + node.nodeType);
        }
    }

    public Node Deserialize(IParser parser) => (Node)Deserialize(parser, this);

    public object Deserialize(IParser parser, object? deserializable)
    {
        ExchangerUtils.StateBuffer(parser, out var buffer);
        if (buffer.lastResult == EParseValueResult.Undefined)
            parser.ParseValue();

        if (buffer.lastResult == EParseValueResult.Error)
            throw new InvalidDataException("Node.Deserialize(): Error!");

        return DeserializationCallback(parser, deserializable);
    }

    public object DeserializationCallback(IParser parser, object? deserializable)
    {
        ExchangerUtils.StateBuffer(parser, out var buffer);
        var node = (Node?)deserializable ?? new Node();
        switch (buffer.lastResult)
        {
            case EParseValueResult.ListStart:
                node.SetValue(DeserializationUtils.GenericDeserializeList<List<Node?>, Node>(parser, this, node.listValue));
                return node;
            case EParseValueResult.ObjectStart:
                node.SetValue(DeserializationUtils.GenericDeserializeDictionary<Dictionary<string, Node?>, Node>(parser, this, node.dictionaryValue));
                return node;
        }

        switch (buffer.valueType)
        {
            case EBufferValueType.Integer:
                node.SetValue(buffer.integer);
                break;
            case EBufferValueType.Real:
                node.SetValue(buffer.real);
                break;
            case EBufferValueType.String:
                node.SetValue(buffer.str);
                break;
            case EBufferValueType.Boolean:
                node.SetValue(buffer.boolean);
                break;
            case EBufferValueType.Null:
                node.SetValue();
                break;
            default:
                throw new InvalidDataException($"Unhandled _buffer.ValueType: {buffer.valueType}");
        }

        return node;
    }

    public Type GetTargetType() => targetType_;

    private void SetType(NodeType type)
    {
        nodeType = type;
        stringValue = null;
        dictionaryValue = null;
        listValue = null;
    }

    private static bool Equal(Dictionary<string, Node?>? one, Dictionary<string, Node?>? other)
    {
        if (one == null || other == null)
            return one == other;

        return one.Count == other.Count && one.All(entry => other.TryGetValue(entry.Key, out var value) && Equal(entry.Value, value));
    }

    private static bool Equal(List<Node?>? one, List<Node?>? other)
    {
        if (one == null || other == null)
            return one == other;

        return one.Count == other.Count && one.Zip(other).All(pair => Equal(pair.First, pair.Second));
    }

    private static bool Equal(Node? one, Node? other) => one == null ? other == null : one.Equals(other);

    [StructLayout(LayoutKind.Explicit)]
    private struct UnionStruct
    {
        [FieldOffset(0)]
        public bool boolValue;

        [FieldOffset(0)]
        public long longValue;

        [FieldOffset(0)]
        public double doubleValue;
    }
}
