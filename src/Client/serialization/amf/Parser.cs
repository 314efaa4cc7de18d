namespace Pordex.Serialization.Amf;

/// <summary>Reads the AMF3 subset of the content tables: anonymous objects, lists and scalars.</summary>
public sealed class Parser(Stream? stream, bool useStringKeys, bool useEncoding, int mapThreshold) : Amf(stream), IParser
{
    private readonly (bool, bool, int) settings = (useStringKeys, useEncoding, mapThreshold);

    public object? UserData { get; set; }

    public override void Clear() => throw new NotImplementedException(settings.ToString());

    public void ParseValue() => throw new NotImplementedException();

    public void ParseObjectElement() => throw new NotImplementedException();

    public int ParseListElement(int count) => throw new NotImplementedException();
}
