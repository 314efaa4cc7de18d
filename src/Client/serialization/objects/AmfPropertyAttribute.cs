namespace Vantel.Amf;

/// <summary>Marks a public property for serialization.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class AmfPropertyAttribute : Attribute
{
    /// <summary>The member's name when it differs from the property's.</summary>
    public string? SerializedName { get; set; }
}
