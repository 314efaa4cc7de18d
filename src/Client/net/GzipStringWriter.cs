using System.Buffers.Binary;
using System.IO.Compression;
using System.Text;

namespace HttpNetwork;

/// <summary>Compresses texts and logs with gzip.</summary>
public static class GzipStringWriter
{
    /// <summary>An empty gzip file: header, an empty block and the trailer. For empty input the library writes none of these.</summary>
    private static ReadOnlySpan<byte> SmallestFile => [0x1F, 0x8B, 8, 0, 0, 0, 0, 0, 0, 0xFF, 3, 0, 0, 0, 0, 0, 0, 0, 0, 0];

    public static byte[] Zip(string str) => Zip(Encoding.UTF8.GetBytes(str));

    public static byte[] Zip(byte[] bytes)
    {
        if (bytes.Length == 0)
            return SmallestFile.ToArray();

        using var packed = new MemoryStream();
        using (var zip = new GZipStream(packed, CompressionMode.Compress))
            zip.Write(bytes);
        return packed.ToArray();
    }

    public static string Unzip(byte[] bytes)
    {
        using var unpacked = new MemoryStream();
        using (var zip = new GZipStream(new MemoryStream(bytes), CompressionMode.Decompress))
            CopyTo(zip, unpacked);

        // The library reads cut data without complaint. The last four bytes tell the length.
        if (bytes.Length < SmallestFile.Length || BinaryPrimitives.ReadUInt32LittleEndian(bytes.AsSpan(^sizeof(uint)..)) != (uint)unpacked.Length)
            throw new InvalidDataException("The packed text is cut.");
        return Encoding.UTF8.GetString(unpacked.GetBuffer(), 0, (int)unpacked.Length);
    }

    /// <summary>Copies all that is left in the source.</summary>
    public static void CopyTo(Stream src, Stream dest) => src.CopyTo(dest);
}
