namespace ObrelEngine.Infrastructure.FileSystem;

/// <summary>The content of the list of shipped files.</summary>
public sealed class AssetFileListData
{
    public string deployVersion = "";

    /// <summary>Unix seconds.</summary>
    public long creationDateUtc;
    public AssetFileData[] assets = [];
}
