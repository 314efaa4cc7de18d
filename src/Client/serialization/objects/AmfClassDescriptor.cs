/*
 * Translates between instances of a marked class and dictionaries of member values. The
 * constructor collects the marked public properties once and fixes the traits for writing. On
 * reading, BeginDeserialization creates the instance, and EndDeserialization checks the decoded
 * members against the properties before storing them. SerializeObject goes the other way.
 */
using System.Reflection;

namespace Vantel.Amf;

/// <summary>Handles a class marked with <see cref="AmfClassAttribute"/> through its marked properties.</summary>
public sealed class AmfClassDescriptor : IAmfClassDescriptor
{
    private readonly Type _type;
    private readonly AmfClassAttribute _classAttribute;
    private readonly List<AmfPropertyDescriptor> _properties = [];
    private readonly AmfTraits _serializationTraits;

    public AmfClassDescriptor(Type type)
    {
        _type = type;
        _classAttribute = type.GetCustomAttribute<AmfClassAttribute>()
            ?? throw new ArgumentException("The specified type is not marked with the AmfClassAttribute.", nameof(type));

        foreach (var property in type.GetProperties())
        {
            if (property.GetCustomAttribute<AmfPropertyAttribute>() is { } attribute)
                _properties.Add(new AmfPropertyDescriptor(property, attribute));
        }

        // Deriving from AmfObject is what gives a class a place for dynamic members.
        var kind = type.IsAssignableTo(typeof(AmfObject)) ? AmfTraitsKind.Dynamic : AmfTraitsKind.Static;
        _serializationTraits = new AmfTraits(Alias, kind, [.. _properties.Select(property => property.SerializedName)]);
    }

    public string Alias => _classAttribute.Alias;

    /// <summary>
    /// Needs a public parameterless constructor. AmfReader calls this before it reads the members,
    /// so that a member can refer back to the instance.
    /// </summary>
    public object BeginDeserialization(AmfTraits traits) => Activator.CreateInstance(_type)!;

    public void EndDeserialization(AmfTraits traits, object deserializingTo, Dictionary<string, object?> staticMembers, Dictionary<string, object?>? dynamicMembers)
    {
        // The received traits decide here, not those used for writing: a class derived from
        // AmfObject also accepts a static object.
        if (traits.Kind == AmfTraitsKind.Dynamic)
        {
            if (deserializingTo is not AmfObject target)
                throw new AmfException($"The AMF decoder received a dynamic object but the registered class for the object (\"{Alias}\") does not support dynamic properties (it does not inherit from AmfObject).");

            foreach (var (name, value) in dynamicMembers ?? [])
                target.Properties[name] = value;
        }

        // With equal counts the search can be skipped, because an unexpected name then means that
        // an expected one is missing. For properties a and b and received members a and c, the
        // loop below reports b.
        if (staticMembers.Count != _properties.Count && staticMembers.Keys.Except(_serializationTraits.MemberNames).FirstOrDefault() is { } unexpected)
            throw new AmfException($"The class registered for the alias \"{Alias}\" was received but was has an unexpected property (\"{unexpected}\").");

        // Values are stored one by one, so when a later member is missing, the earlier properties
        // are already set.
        foreach (var property in _properties)
        {
            if (!staticMembers.TryGetValue(property.SerializedName, out var value))
                throw new AmfException($"The class registered for the alias \"{Alias}\" was received but was missing an expected property (\"{property.SerializedName}\").");

            property.DeserializeProperty(deserializingTo, value);
        }
    }

    public void SerializeObject(object value, out AmfTraits traits, out Dictionary<string, object?> staticMembers, out Dictionary<string, object?>? dynamicMembers)
    {
        traits = _serializationTraits;
        // The keys are the names listed in the traits; two properties with the same serialized
        // name make ToDictionary throw.
        staticMembers = _properties.ToDictionary(property => property.SerializedName, property => property.SerializeProperty(value));
        dynamicMembers = (value as AmfObject)?.Properties;
    }
}
