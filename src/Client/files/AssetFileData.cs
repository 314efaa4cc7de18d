namespace ObrelEngine.Infrastructure.FileSystem;

/// <summary>One file that the game knows of. The short fields are the keys in the list of shipped files.</summary>
public sealed class AssetFileData
{
    /// <summary>The pack id that stands for a missing content pack.</summary>
    public static readonly int MissingContentPack;

    /// <summary>Files of content packs from this number on are obsolete.</summary>
    public static int obsoleteLimit;

    /// <summary>The content pack; 0 is none.</summary>
    public int k;

    /// <summary>The package has the file.</summary>
    public bool s;

    /// <summary>Size in kilobytes.</summary>
    public int kb;

    /// <summary>The path that requests for the file use.</summary>
    public string p = "";

    /// <summary>True when the cache or the package has a usable copy. Determined anew in each run.</summary>
    [NonSerialized] public bool cached;

    public AssetFileData(string path, int pack)
    {
        p = path;
        Pack = pack;
    }

    private AssetFileData()
    {
    }

    public int Pack
    {
        get => k;
        set => k = value != 0 ? value : throw new ArgumentOutOfRangeException("pack", value, $"\"{p}\" needs a content pack.");
    }

    public bool Streaming => s;

    public int KiloByteSize => kb;

    public string Path => p;

    public bool Obsolete => k >= obsoleteLimit;

    public bool NeedToBeLoaded => !cached && !Obsolete;

    [ResetsStatics]
    private static void ResetStatics() => obsoleteLimit = 0;
}
