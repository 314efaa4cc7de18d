namespace Pordex.Serialization;

/// <summary>What the last step of a parser found.</summary>
public enum EParseValueResult
{
    /// <summary>Nothing parsed yet.</summary>
    Undefined = 0,

    /// <summary>A scalar; its type and value are in the buffer.</summary>
    Next = 1,

    ListStart = 2,
    ObjectStart = 3,

    /// <summary>Reserved; no parser reports it.</summary>
    NextValue = 4,

    ListEnd = 5,
    ObjectEnd = 6,

    /// <summary>The document holds no value, or no further one.</summary>
    DataEnd = 7,

    /// <summary>Malformed or unsupported data; parsing cannot continue.</summary>
    Error = 8,
}
