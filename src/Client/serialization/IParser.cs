namespace Pordex.Serialization;

/// <summary>
/// A pull parser: reads a document step by step and reports each step through <see cref="StateBuffer.lastResult"/>. After the start of a
/// list or object the caller reads it to its end before it asks for the next sibling.
/// </summary>
public interface IParser : IExchanger
{
    /// <summary>A free slot for the caller.</summary>
    object? UserData { get; set; }

    void ParseValue();

    /// <summary>Reads the next member's key and value, or reports the end of the object.</summary>
    void ParseObjectElement();

    /// <summary>
    /// Reads the next element, or reports the end of the list. <paramref name="count"/> is what the previous call
    /// returned, -1 for the first element.
    /// </summary>
    int ParseListElement(int count);
}
