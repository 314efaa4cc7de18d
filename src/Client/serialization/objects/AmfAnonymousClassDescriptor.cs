/*
 * Turns nameless objects into AmfObject instances and back. On reading, BeginDeserialization
 * supplies the empty instance and EndDeserialization merges the decoded members into it. On
 * writing, the members go out as dynamic ones under a fixed set of traits.
 */
namespace Vantel.Amf;

/// <summary>Handles objects without a class name, whose members all land in <see cref="AmfObject.Properties"/>.</summary>
public sealed class AmfAnonymousClassDescriptor : IAmfClassDescriptor
{
    private readonly AmfTraits _serializationTraits = new("", AmfTraitsKind.Dynamic, []);

    public string Alias => "";

    public object BeginDeserialization(AmfTraits traits) => new AmfObject();

    public void EndDeserialization(AmfTraits traits, object deserializingTo, Dictionary<string, object?> staticMembers, Dictionary<string, object?>? dynamicMembers)
    {
        var properties = ((AmfObject)deserializingTo).Properties;
        foreach (var (name, value) in staticMembers)
            properties[name] = value;

        // Dynamic members come second and so replace a static one of the same name; null counts as
        // none.
        foreach (var (name, value) in dynamicMembers ?? [])
            properties[name] = value;
    }

    public void SerializeObject(object value, out AmfTraits traits, out Dictionary<string, object?> staticMembers, out Dictionary<string, object?>? dynamicMembers)
    {
        traits = _serializationTraits;
        staticMembers = [];
        // Hands out the object's own dictionary, not a copy, so changes to it show in the object.
        dynamicMembers = ((AmfObject)value).Properties;
    }
}
