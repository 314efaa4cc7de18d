using Newtonsoft.Json;
using ObrelEngine.Utils;

namespace ObrelEngine.Infrastructure.FileSystem;

/// <summary>
/// Which files there are and which of them are in the package. What the list does not name has to be downloaded,
/// even if the file lies there.
/// </summary>
public sealed class AssetsModel : SharedObject
{
    private const string fileName = "AssetsModel.txt";

    /// <summary>By path.</summary>
    public readonly Dictionary<string, AssetFileData> assets = [];

    /// <summary>The list has been read.</summary>
    public bool loaded;

    /// <summary>In UTC.</summary>
    public DateTime creationTime;

    /// <summary>The version that the package was made for.</summary>
    public string? deployVersion;

    private bool loadedFromResources_;

    public AssetsModel()
    {
        if (AssetFileData.obsoleteLimit == 0)
            AssetFileData.obsoleteLimit = int.MaxValue;
    }

    public static string GetFileName() => fileName;

    public static string GetRelativeFilePath() => fileName;

    public static string GetAbsoluteFilePath() => Application.StreamingAssetsPath + "/" + fileName;

    /// <summary>Replaces all entries by those of the list. Of two with one path the last holds. An unreadable list changes nothing.</summary>
    public void Parse(string source)
    {
        AssetFileListData list;
        try
        {
            list = JsonRecords.Read<AssetFileListData>(source);
        }
        catch (JsonException failure)
        {
            Log.Error("The list of shipped files cannot be read: {0}", failure.Message);
            return;
        }

        assets.Clear();
        foreach (var asset in list.assets ?? [])
            if (!string.IsNullOrEmpty(asset?.p))
                assets[asset.p] = asset;
        creationTime = TimeUtils.UnixTimeStampToDateTime(list.creationDateUtc);
        deployVersion = list.deployVersion;
        loaded = true;
    }

    /// <summary>Takes the built-in list of paths while there is no better one.</summary>
    public void LoadResources()
    {
        if (loadedFromResources_ || assets.Count > 0)
            return;
        loadedFromResources_ = true;
        creationTime = Time.UtcNow;
        var paths = Resources.LoadText("AssetsPaths") ?? "";
        foreach (var path in paths.Split(['\n', '\r'], StringSplitOptions.RemoveEmptyEntries))
            assets[path] = new AssetFileData(path, 1) { s = true };
    }

    /// <summary>The list as the package holds it.</summary>
    public string Render(string deployVersion) => JsonRecords.Write(
        new AssetFileListData
        {
            deployVersion = deployVersion,
            creationDateUtc = TimeUtils.GetCurrentTime(),
            assets = [.. assets.Values],
        },
        indented: true);
}
