using System.Text;

namespace Quarn.Engine;

/// <summary>
/// Writes a bundle; the file appears, complete, with <see cref="Dispose"/>. If something could not be added, none appears.
/// Without a path, <see cref="ToBytes"/> gives the file's content.
/// </summary>
public sealed class AssetBundleWriter : IDisposable
{
    private readonly string? path;
    private readonly List<BundleEntry> entries = [];
    private bool hasFailed;
    private bool isDisposed;

    public AssetBundleWriter(string? path = null) => this.path = path;

    /// <param name="name">With folder and extension: "icons/coin.png".</param>
    public void Add(string name, byte[] content) => Add(name, () => content);

    /// <summary>What is added later refers to the template by this name.</summary>
    public void AddTemplate(string name, SceneObject root) => Add(name, () =>
    {
        root.FileName = name;
        return ToBytes([root]);
    }, AssetLoaders.TemplateExtension);

    public void AddScene(string path, IReadOnlyList<SceneObject> roots) => Add(path, () => ToBytes(roots), AssetLoaders.SceneExtension);

    public byte[] ToBytes() => hasFailed ? throw new InvalidOperationException("Something could not be added to the bundle.") : BundleFile.Write(entries);

    public void Dispose()
    {
        if (isDisposed)
            return;
        isDisposed = true;
        if (!hasFailed && path != null)
            AtomicFile.Write(path, BundleFile.Write(entries));
    }

    private static byte[] ToBytes(IReadOnlyList<SceneObject> roots) => Encoding.UTF8.GetBytes(ObjectFile.Write(roots));

    private void Add(string name, Func<byte[]> content, string? extension = null)
    {
        ObjectDisposedException.ThrowIf(isDisposed, this);

        // Stays so if an exception leaves this method.
        hasFailed = true;
        if (extension != null && Path.GetExtension(name) != extension)
            throw new ArgumentException($"'{name}' has to end in '{extension}'.", nameof(name));
        if (entries.Exists(entry => entry.Name == name))
            throw new ArgumentException($"'{path}' holds '{name}' already.", nameof(name));
        entries.Add(new BundleEntry(name, content()));
        hasFailed = false;
    }
}
