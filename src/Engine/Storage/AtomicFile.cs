namespace Quarn.Engine;

/// <summary>Writes files that are either old or new after a crash, never half of each.</summary>
public static class AtomicFile
{
    public static void Write(string path, ReadOnlySpan<byte> content) => throw new NotImplementedException();

    public static void WriteText(string path, string text) => throw new NotImplementedException();
}
