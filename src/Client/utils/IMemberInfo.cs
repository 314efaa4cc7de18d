/*
 * Pairs an object with one of its members, so that a caller can read and write a property or a
 * field in the same way without knowing which it has.
 */
using System.Reflection;

/// <summary>A property or field of one object, accessed by reflection.</summary>
public interface IMemberInfo
{
    Type Type { get; }

    object? GetValue();

    void SetValue(object? value);
}

public sealed class PropertyInfoWrapper(object instance, PropertyInfo info) : IMemberInfo
{
    public Type Type => info.PropertyType;

    public object? GetValue() => info.GetValue(instance);

    public void SetValue(object? value)
    {
        // Reflection would also call a private setter, so this check refuses it, along with a
        // property that has no setter.
        if (info.SetMethod?.IsPublic != true)
            throw new ArgumentException($"{info.DeclaringType?.Name}.{info.Name} cannot be set.");
        info.SetValue(instance, value);
    }
}

public sealed class FieldInfoWrapper(object instance, FieldInfo info) : IMemberInfo
{
    public Type Type => info.FieldType;

    public object? GetValue() => info.GetValue(instance);

    public void SetValue(object? value) => info.SetValue(instance, value);
}
