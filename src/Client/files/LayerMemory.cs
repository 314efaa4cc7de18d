using System.Diagnostics.CodeAnalysis;

namespace ObrelEngine.Infrastructure.FileSystem;

/// <summary>The file holders that one files manager has created and will dispose.</summary>
internal sealed class LayerMemory
{
    private readonly Dictionary<string, FileHolder> files_ = [];

    /// <summary>Holders that a newer one with the same URL has replaced, but that may still be in use.</summary>
    private readonly HashSet<FileHolder> replaced_ = new(ReferenceEqualityComparer.Instance);

    public IEnumerable<FileHolder> All => files_.Values.Concat(replaced_);

    public bool TryGet(string fileUrl, [NotNullWhen(true)] out FileHolder? holder) =>
        files_.TryGetValue(fileUrl, out holder) && !holder.disposed;

    public void Add(string fileUrl, FileHolder holder)
    {
        if (files_.TryGetValue(fileUrl, out var old) && !old.disposed)
            replaced_.Add(old);
        files_[fileUrl] = holder;
    }

    /// <summary>Keeps the holder, but no longer under its address.</summary>
    public void Replace(FileHolder holder)
    {
        if (Remove(holder))
            replaced_.Add(holder);
    }

    /// <summary>Removes exactly this holder. Returns false for one of another manager.</summary>
    public bool Remove(FileHolder holder)
    {
        var fileUrl = holder.args.fileUrl;
        if (files_.TryGetValue(fileUrl, out var known) && ReferenceEquals(known, holder))
            return files_.Remove(fileUrl);
        return replaced_.Remove(holder);
    }
}
