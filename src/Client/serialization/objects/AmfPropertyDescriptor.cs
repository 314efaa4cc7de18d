/*
 * Gets and sets one property by reflection under its serialized name, converting decoded numbers
 * to the property's type on the way in.
 */
using System.Globalization;
using System.Reflection;

namespace Vantel.Amf;

/// <summary>One serialized property of a class.</summary>
public sealed class AmfPropertyDescriptor(PropertyInfo property, AmfPropertyAttribute attribute)
{
    public string SerializedName { get; } = attribute.SerializedName ?? property.Name;

    public static string[] GetUsedPropertyNames(AmfPropertyDescriptor descriptor) => [descriptor.SerializedName];

    public object? SerializeProperty(object instance) => property.GetValue(instance);

    public void DeserializeProperty(object instance, object? value)
    {
        // Large integers are written as reals.
        var type = Nullable.GetUnderlyingType(property.PropertyType) ?? property.PropertyType;
        // For a long property 5.0 becomes 5, and a number outside the target's range makes
        // ChangeType throw. Null, strings and values for non-primitive types such as decimal or
        // enums are passed on unchanged.
        if (value is int or double && type.IsPrimitive)
            value = Convert.ChangeType(value, type, CultureInfo.InvariantCulture);

        property.SetValue(instance, value);
    }
}
