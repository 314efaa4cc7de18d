namespace Vantel.Amf;

/// <summary>Reads one AMF3 value into plain values, <see cref="AmfArray"/> and <see cref="AmfObject"/>.</summary>
public sealed class AmfReader
{
    public static object? Read(AmfRegistry registry, byte[] encodedBytes) => throw new NotImplementedException();

    public static object? Read(AmfRegistry registry, Stream stream) => throw new NotImplementedException();
}
