using ObrelEngine.Utils;

namespace ObrelEngine.Infrastructure.FileSystem;

/// <summary>
/// Where a context asks for its files. They come from memory, the shipped package, the cache or a server, in this order,
/// and end with the context that asked for them first.
/// </summary>
[MultipleInstances]
[Placeholder("file service")]
public sealed class FilesManager : SharedObjectWithDisposeFlagCheck
{
    /// <summary>Runs the loads of requests that name no queue, one at a time.</summary>
    public ITaskQueue DefaultQueue { get; private set; } = null!;

    /// <summary>Asks for a file. The holder is filled later, or was already; none when the file cannot be had.</summary>
    public FileHolder? AddLoadTask(LoadFileArgs args) => AddLoadTask(args, out _);

    public FileHolder? AddLoadTask(LoadFileArgs args, out LoadType type)
    {
        type = LoadType.Undefined;
        args.callback.SafeInvoke(null);
        return null;
    }

    public FileHolder? AddLoadBundleTask(string fileUrl, Action<FileHolder?>? callback) =>
        AddLoadTask(new LoadFileArgs(fileUrl, FileType.UncompressedBundle) { callback = callback });

    /// <summary>Ends a file and everything loaded from it, although others may use it.</summary>
    public void Unload(FileHolder holder)
    {
    }

    /// <summary>The same, but a file that is still loading ends only after it has reached the cache.</summary>
    public void UnloadSafe(FileHolder holder)
    {
    }

    /// <summary>For the reader of a file who finds it damaged: unloads it and deletes it from the cache, so that it is fetched anew.</summary>
    public void Discard(FileHolder holder)
    {
    }

    /// <summary>Whether this context has asked for the file.</summary>
    public bool Contains(string fileUrl, out FileHolder? holder)
    {
        holder = null;
        return false;
    }

    /// <summary>Whether the package or the cache has the file.</summary>
    [DebugMethod]
    public bool ExistLocally(string fileUrl) => false;
}
