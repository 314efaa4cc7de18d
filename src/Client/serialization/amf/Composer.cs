namespace Pordex.Serialization.Amf;

/// <summary>Writes what <see cref="Parser"/> reads. In stream mode nothing is written as a reference.</summary>
public sealed class Composer(Stream? stream, bool useEncoding, bool streamMode, int mapThreshold) : Amf(stream), IComposer
{
    private readonly (bool, bool, int) settings = (useEncoding, streamMode, mapThreshold);

    public object? UserData { get; set; }

    public override void Clear() => throw new NotImplementedException(settings.ToString());

    public bool BeginObject(object? value) => throw new NotImplementedException();

    public bool BeginList(object? list) => throw new NotImplementedException();

    public void AddValue() => throw new NotImplementedException();

    public void EndObject() => throw new NotImplementedException();

    public void EndList() => throw new NotImplementedException();

    public void Flush() => throw new NotImplementedException();
}
