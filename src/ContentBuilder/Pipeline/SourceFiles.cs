using System.Security.Cryptography;
using System.Text;

namespace Quarn.ContentBuilder.Pipeline;

/// <summary>The content folder as it was when the build began: what is saved meanwhile cannot get between a hash and its file.</summary>
/// <param name="files">By their paths below the folder, with "/".</param>
internal sealed class SourceFiles(IReadOnlyDictionary<string, byte[]> files)
{
    /// <summary>In ordinal order.</summary>
    public IReadOnlyList<string> Paths { get; } = [.. files.Keys.Order(StringComparer.Ordinal)];

    /// <summary>Hidden files, which editors and file managers leave behind, are no sources.</summary>
    public static SourceFiles Read(string folder) => new(Directory.EnumerateFiles(folder, "*", new EnumerationOptions { RecurseSubdirectories = true })
        .ToDictionary(file => Path.GetRelativePath(folder, file).Replace('\\', '/'), File.ReadAllBytes));

    public static string HashOf(ReadOnlySpan<byte> content) => Convert.ToHexStringLower(SHA256.HashData(content));

    public byte[]? Find(string path) => files.GetValueOrDefault(path);

    /// <param name="folder">Ends in "/".</param>
    public IEnumerable<string> Below(string folder) => Paths.Where(path => path.StartsWith(folder, StringComparison.Ordinal));

    /// <summary>Changes with the content of any of these files, and with the names in any of these folders.</summary>
    /// <param name="inputs">Folders end in "/". What is missing counts, too: it may come.</param>
    public string HashOf(IEnumerable<string> inputs)
    {
        var summary = new StringBuilder();
        foreach (string input in inputs)
            summary.AppendLine($"{input}: {(input.EndsWith('/') ? string.Join('|', Below(input)) : Find(input) is { } content ? HashOf(content) : "missing")}");
        return HashOf(Encoding.UTF8.GetBytes(summary.ToString()));
    }
}
