namespace Pordex.Serialization;

/// <summary>Names the field of a <see cref="StateBuffer"/> that holds the current value.</summary>
public enum EBufferValueType
{
    /// <summary>No value, or a list or object.</summary>
    Undefined = 0,

    Integer = 1,
    Real = 2,
    String = 3,
    Boolean = 4,
    Null = 5,
}
