using System.Buffers.Binary;
using System.Globalization;
using System.IO.Compression;
using System.Numerics;
using System.Text;

namespace Quarn.Engine;

/// <summary>One file in a bundle.</summary>
/// <param name="Name">With folder and extension.</param>
internal readonly record struct BundleEntry(string Name, byte[] Content)
{
    /// <summary>With the folder, without extension.</summary>
    public string Path => Name[..^System.IO.Path.GetExtension(Name).Length];

    public string BareName => System.IO.Path.GetFileNameWithoutExtension(Name);

    /// <summary>The content as text, without a byte order mark.</summary>
    public string ReadText() => new StreamReader(new MemoryStream(Content, writable: false)).ReadToEnd();
}

/// <summary>
/// The bundle file format: a ZIP archive behind a 32-character header of magic text, format version and a checksum of the rest. The checksum is
/// needed because the ZIP library reads corrupted archives without complaint.
/// </summary>
internal static class BundleFile
{
    /// <summary>
    /// How many bytes the entries may have together. A web response has the same limit: a broken server may send without end, and a small file
    /// may claim any length. The largest files hold music, 40 MB for ten minutes.
    /// </summary>
    public const int GreatestLength = 64_000_000;

    private const string Magic = "Quarn asset bundle";
    private const int HeaderLength = 32;
    private const int ChecksumLength = 8;

    // The same content gives the same bytes, whenever it is packed.
    private static readonly DateTimeOffset Date = new(1980, 1, 1, 0, 0, 0, TimeSpan.Zero);

    public static byte[] Write(IEnumerable<BundleEntry> entries)
    {
        using var file = new MemoryStream();
        file.Position = HeaderLength;
        using (var archive = new ZipArchive(file, ZipArchiveMode.Create, leaveOpen: true, Encoding.UTF8))
        {
            foreach (var entry in entries)
            {
                var packed = archive.CreateEntry(entry.Name, CompressionLevel.Optimal);
                packed.LastWriteTime = Date;
                using var stream = packed.Open();
                stream.Write(entry.Content);
            }
        }

        byte[] bytes = file.ToArray();
        Encoding.ASCII.GetBytes(Magic + AssetBundle.FormatVersion + ChecksumOf(bytes), bytes);
        return bytes;
    }

    /// <summary>Opens a file and unpacks nothing yet. Throws an <see cref="InvalidDataException"/> for a damaged one.</summary>
    public static ZipArchive Open(byte[] file)
    {
        string header = Encoding.ASCII.GetString(file, 0, Math.Min(file.Length, HeaderLength));
        if (header.Length < HeaderLength || !header.StartsWith(Magic, StringComparison.Ordinal))
            throw new InvalidDataException("It is no asset bundle.");
        string version = header.Substring(Magic.Length, AssetBundle.FormatVersion.Length);
        if (version != AssetBundle.FormatVersion)
            throw new InvalidDataException($"It has version '{version}', expected '{AssetBundle.FormatVersion}'.");
        if (header[^ChecksumLength..] != ChecksumOf(file))
            throw new InvalidDataException("It is damaged.");

        var archive = new ZipArchive(new MemoryStream(file), ZipArchiveMode.Read, leaveOpen: false, Encoding.UTF8);

        // As doubles, because the sum of claimed lengths may be larger than any integer.
        double length = archive.Entries.Sum(entry => (double)entry.Length);
        return length <= GreatestLength ? archive : throw new InvalidDataException($"It unpacks to {length} bytes; {GreatestLength} are allowed.");
    }

    /// <summary>Unpacks a file. Throws an <see cref="InvalidDataException"/> for a damaged one.</summary>
    public static BundleEntry[] Read(byte[] file)
    {
        using var archive = Open(file);
        return archive.Entries.Select(entry => new BundleEntry(entry.FullName, Unpack(entry))).ToArray();
    }

    private static byte[] Unpack(ZipArchiveEntry entry)
    {
        // Never reads beyond the length that the entry has told.
        byte[] content = new byte[entry.Length];
        using var stream = entry.Open();
        stream.ReadExactly(content);
        return content;
    }

    private static string ChecksumOf(byte[] file)
    {
        var rest = file.AsSpan(HeaderLength);
        uint checksum = uint.MaxValue;
        for (; rest.Length >= sizeof(ulong); rest = rest[sizeof(ulong)..])
            checksum = BitOperations.Crc32C(checksum, BinaryPrimitives.ReadUInt64LittleEndian(rest));
        foreach (byte last in rest)
            checksum = BitOperations.Crc32C(checksum, last);
        return checksum.ToString("x8", CultureInfo.InvariantCulture);
    }
}
