namespace Pordex.Serialization;

/// <summary>Reads objects of one type.</summary>
public interface IDeserializer
{
    /// <summary>Reads one object into the given instance, or into a new one.</summary>
    object? Deserialize(IParser parser, object? deserializable);

    /// <summary>Takes one member, whose key and value are in the parser's buffer, and returns the instance.</summary>
    object DeserializationCallback(IParser parser, object? deserializable);

    Type GetTargetType();
}
