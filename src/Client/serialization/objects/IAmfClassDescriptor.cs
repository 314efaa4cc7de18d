namespace Vantel.Amf;

/// <summary>Serializes and deserializes the objects of one class.</summary>
public interface IAmfClassDescriptor
{
    string Alias { get; }

    /// <summary>Makes the empty instance, to which members may refer before it is filled.</summary>
    object BeginDeserialization(AmfTraits traits);

    /// <param name="dynamicMembers">Null unless the traits are dynamic.</param>
    void EndDeserialization(AmfTraits traits, object deserializingTo, Dictionary<string, object?> staticMembers, Dictionary<string, object?>? dynamicMembers);

    /// <param name="traits">Always the same object, so that it is written once.</param>
    void SerializeObject(object value, out AmfTraits traits, out Dictionary<string, object?> staticMembers, out Dictionary<string, object?>? dynamicMembers);
}
