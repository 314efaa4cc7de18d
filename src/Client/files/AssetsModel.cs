using Newtonsoft.Json;
using ObrelEngine.Utils;

namespace ObrelEngine.Infrastructure.FileSystem;

/// <summary>
/// The manifest of the game's files, and which of them are in the package. A file that it does not list has to be downloaded, even if it is
/// there.
/// </summary>
public sealed class AssetsModel : SharedObject
{
    private const string FileName = "AssetsModel.txt";

    /// <summary>The files by path.</summary>
    public readonly Dictionary<string, AssetFileData> assets = [];

    /// <summary>The list has been read.</summary>
    public bool loaded;

    /// <summary>When the list was created, in UTC.</summary>
    public DateTime creationTime;

    /// <summary>The version that the package was made for.</summary>
    public string? deployVersion;

    private bool loadedFromResources_;

    public AssetsModel()
    {
        if (AssetFileData.obsoleteLimit == 0)
            AssetFileData.obsoleteLimit = int.MaxValue;
    }

    public static string GetFileName() => FileName;

    public static string GetRelativeFilePath() => FileName;

    public static string GetAbsoluteFilePath() => Application.StreamingAssetsPath + "/" + FileName;

    /// <summary>Replaces all entries by those of the list. Of two with the same path the last wins. An unreadable list changes nothing.</summary>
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

    /// <summary>Loads the built-in list of paths, as a fallback while there is no better one.</summary>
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

    /// <summary>Serializes the list to the JSON that the package holds.</summary>
    public string Render(string deployVersion) => JsonRecords.Write(
        new AssetFileListData
        {
            deployVersion = deployVersion,
            creationDateUtc = TimeUtils.GetCurrentTime(),
            assets = [.. assets.Values],
        },
        indented: true);
}
