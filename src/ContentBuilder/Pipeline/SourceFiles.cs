using System.Buffers.Binary;
using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Quarn.ContentBuilder.Pipeline;

/// <summary>A snapshot of the content folder at the start of the build, so that a file saved meanwhile cannot differ from its hash.</summary>
/// <param name="files">The files' contents, by their paths relative to the folder, with "/".</param>
internal sealed class SourceFiles(IReadOnlyDictionary<string, byte[]> files)
{
    /// <summary>All paths, in ordinal order.</summary>
    public IReadOnlyList<string> Paths { get; } = [.. files.Keys.Order(StringComparer.Ordinal)];

    /// <summary>Reads a folder. Skips hidden files, which editors and file managers leave behind.</summary>
    public static SourceFiles Read(string folder) => new(Directory.EnumerateFiles(folder, "*", new EnumerationOptions { RecurseSubdirectories = true })
        .ToDictionary(file => Path.GetRelativePath(folder, file).Replace('\\', '/'), File.ReadAllBytes));

    public static string HashOf(ReadOnlySpan<byte> content) => Convert.ToHexStringLower(SHA256.HashData(content));

    /// <summary>14 digits of the content's hash, in the form of a date and time, which the client takes for the end of a name.</summary>
    public static string StampOf(byte[] content) =>
        (BinaryPrimitives.ReadUInt64LittleEndian(SHA256.HashData(content)) % 100_000_000_000_000).ToString("_00000000_000000", CultureInfo.InvariantCulture);

    /// <summary>The same files, with the path of each finished bundle under its path without stamp. Whatever names a bundle reads it there.</summary>
    public SourceFiles With(IEnumerable<Product> bundles) => new(files
        .Concat(bundles.Where(bundle => bundle.Content != null).Select(bundle => KeyValuePair.Create(bundle.Output.Path, Encoding.UTF8.GetBytes(bundle.Path))))
        .ToDictionary());

    public byte[]? Find(string path) => files.GetValueOrDefault(path);

    /// <param name="folder">Ends in "/".</param>
    public IEnumerable<string> Below(string folder) => Paths.Where(path => path.StartsWith(folder, StringComparison.Ordinal));

    /// <summary>A hash of the content of these files and of the file names in these folders.</summary>
    /// <param name="inputs">Folders end in "/". Missing files count too, since they may appear later.</param>
    public string HashOf(IEnumerable<string> inputs)
    {
        var summary = new StringBuilder();
        foreach (string input in inputs)
            summary.AppendLine($"{input}: {(input.EndsWith('/') ? string.Join('|', Below(input)) : Find(input) is { } content ? HashOf(content) : "missing")}");
        return HashOf(Encoding.UTF8.GetBytes(summary.ToString()));
    }
}
