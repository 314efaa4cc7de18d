namespace Pordex.Serialization;

/// <summary>Writes objects of one type.</summary>
public interface ISerializer
{
    void Serialize(IComposer composer, object? value);

    /// <summary>Writes the members of the instance.</summary>
    void SerializationCallback(IComposer composer, object value);
}
