using System.Diagnostics.CodeAnalysis;

namespace ObrelEngine.Infrastructure.FileSystem;

/// <summary>The file holders that one files manager has created and will dispose.</summary>
internal sealed class LayerMemory
{
    private readonly Dictionary<string, FileHolder> files = [];

    /// <summary>Holders that a newer one with the same URL has replaced, but that may still be in use.</summary>
    private readonly HashSet<FileHolder> replaced = new(ReferenceEqualityComparer.Instance);

    public IEnumerable<FileHolder> All => files.Values.Concat(replaced);

    public bool TryGet(string fileUrl, [NotNullWhen(true)] out FileHolder? holder) =>
        files.TryGetValue(fileUrl, out holder) && !holder.disposed;

    public void Add(string fileUrl, FileHolder holder)
    {
        if (files.TryGetValue(fileUrl, out var old) && !old.disposed)
            replaced.Add(old);
        files[fileUrl] = holder;
    }

    /// <summary>Keeps the holder, but no longer under its address.</summary>
    public void Replace(FileHolder holder)
    {
        if (Remove(holder))
            replaced.Add(holder);
    }

    /// <summary>Removes exactly this holder. Returns false for one of another manager.</summary>
    public bool Remove(FileHolder holder)
    {
        var fileUrl = holder.args.fileUrl;
        if (files.TryGetValue(fileUrl, out var known) && ReferenceEquals(known, holder))
            return files.Remove(fileUrl);
        return replaced.Remove(holder);
    }
}
