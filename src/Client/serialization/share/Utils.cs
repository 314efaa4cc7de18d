namespace Pordex.Share;

public static class Utils
{
    /// <summary>Reads exactly <paramref name="size"/> bytes and returns their number, or 0 when the stream ends before.</summary>
    public static int FillBufferFromStream(Stream stream, byte[] buffer, int offset, int size) =>
        stream.ReadAtLeast(buffer.AsSpan(offset, size), size, throwOnEndOfStream: false) == size ? size : 0;
}
