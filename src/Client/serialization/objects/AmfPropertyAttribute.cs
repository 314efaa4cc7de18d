namespace Vantel.Amf;

/// <summary>Makes a public property a member of the written object.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class AmfPropertyAttribute : Attribute
{
    /// <summary>The member's name when it differs from the property's.</summary>
    public string? SerializedName { get; set; }
}
