using System.Diagnostics.CodeAnalysis;
using System.Text;

namespace ObrelEngine.Infrastructure.FileSystem;

/// <summary>Supplies a ready object, and perhaps its animations, in place of a file.</summary>
public delegate bool TryInfiltrate(string fileUrl, [NotNullWhen(true)] out EngineObject? bundle, out string? animatorMeta);

/// <summary>What the files managers of all contexts share: the files in memory, the cache folder and the hosts.</summary>
public sealed class FilesManagerModel : SharedObjectWithDisposeFlagCheck
{
    // File systems take 255 bytes for a name, and macOS about 1,000 for an entire path.
    private const int LongestName = 200;
    private const int LongestPath = 1000;

    /// <summary>On disposal, also unload the files that are marked to stay.</summary>
    public bool allowTotalUnload;

    /// <summary>Base URLs for all files whose request names none.</summary>
    public string[] defaultHosting = [];

    /// <summary>The base URL that answered when those before it had not. It is asked first from then on.</summary>
    internal string? preferredHost;

    /// <summary>A hook that supplies objects in place of files, for tools and tests.</summary>
    public TryInfiltrate? infiltrate;

    /// <summary>A release build may download any file without a report.</summary>
    public bool allowLoadingFromProd;

    /// <summary>The newest holder of each file by URL, whichever context it belongs to.</summary>
    internal readonly Dictionary<string, FileHolder> allFiles_ = [];

    private readonly HashSet<string> refused_ = [];

    public string CacheFolder { get; private set; } = "";

    /// <summary>A file's path in the cache; empty for a name that cannot be cached. Names come from servers, so they are untrusted.</summary>
    public string GetCachedPath(string fileUrl)
    {
        var name = fileUrl.Replace("://", "_").Replace('\\', '/');
        name = string.Concat(name.Select(letter => char.IsControl(letter) || "?:*<>\"|".Contains(letter) ? '_' : letter));
        if (name.Length == 0 || name.Split('/').Any(part => Encoding.UTF8.GetByteCount(part) > LongestName))
            return "";
        var path = CombineInside(CacheFolder, name);
        return Encoding.UTF8.GetByteCount(path) > LongestPath || Path.EndsInDirectorySeparator(path) ? "" : path;
    }

    /// <summary>Where the package would have the file; empty for a name that leads out of it.</summary>
    internal string GetPackagedPath(string fileUrl) =>
        ReadsPackageByWeb
            ? $"{Application.StreamingAssetsPath}/{fileUrl}"
            : CombineInside(Application.StreamingAssetsPath, fileUrl);

    /// <summary>True on devices where the package is not a folder and is read through web requests.</summary>
    internal static bool ReadsPackageByWeb => CompileConstants.ANDROID && !CompileConstants.EDITOR;

    /// <summary>Deletes a file that is damaged or obsolete. Leaves everything outside the cache alone.</summary>
    internal void DeleteCached(string path)
    {
        if (!path.StartsWith(CacheFolder + Path.DirectorySeparatorChar, StringComparison.Ordinal))
            return;

        // Not a guarded operation: those end with the first failed write, and a full disk still lets files go.
        try
        {
            IOUtils.DeleteFile(path);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Warning("{0}", failure.Message);
        }
    }

    /// <summary>Removes exactly this holder; a newer one for the same file stays.</summary>
    internal void Forget(FileHolder holder)
    {
        var fileUrl = holder.args.fileUrl;
        if (allFiles_.TryGetValue(fileUrl, out var known) && ReferenceEquals(known, holder))
            allFiles_.Remove(fileUrl);
    }

    protected override void Initialize()
    {
        CacheFolder = IOUtils.Combine(
            CompileConstants.EDITOR ? Path.GetDirectoryName(Application.DataPath)!
                : CompileConstants.MOBILE ? Application.PersistentDataPath
                : Application.DataPath,
            "cache");
        CreateCacheFolder();
        Log.Info("[FilesManager {1}]: cache folder {0}", CacheFolder, context);
        AddDisposable(context.events.Subscribe<VersionLoaded>(Apply));
        Apply();
    }

    /// <summary>Disposes the files whose own context is already gone.</summary>
    protected override void DisposeIfInitialized()
    {
        foreach (var holder in allFiles_.Values.Where(holder => holder.context.disposed).ToArray())
        {
            holder.forbidUnload = false;
            holder.Dispose();
        }
    }

    /// <summary>
    /// Creates the cache folder. The packaged game runs without one; the player hears of a full disk when a download cannot be cached.
    /// </summary>
    private void CreateCacheFolder()
    {
        try
        {
            Directory.CreateDirectory(CacheFolder);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Warning("There is no cache folder: {0}", failure.Message);
        }
    }

    private void Apply() => defaultHosting = GetSharedObject<VersionModel>().contentUrls;

    private string CombineInside(string folder, string name)
    {
        try
        {
            return IOUtils.CombineInside(folder, name);
        }
        catch (ArgumentException refusal)
        {
            if (refused_.Add(name))
                Exc.Report(ExcMap.RUNTIME_WARNING, "A file's name leads elsewhere", data: refusal.Message);
            return "";
        }
    }
}
