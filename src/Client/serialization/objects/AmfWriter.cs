namespace Vantel.Amf;

/// <summary>Writes what <see cref="AmfReader"/> reads.</summary>
public sealed class AmfWriter
{
    public static byte[] Write(AmfRegistry registry, object? value) => throw new NotImplementedException();
}
