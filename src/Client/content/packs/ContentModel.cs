using System.Diagnostics.CodeAnalysis;
using ContentPacksModule;
using ObrelEngine.Infrastructure.FileSystem;

/// <summary>The content packs with their files, which are known only after the scan of the cache.</summary>
public sealed class ContentModel : SharedObject
{
    /// <summary>By id, in the order in which they are fetched.</summary>
    public readonly OrderedDictionary<int, ContentPackModel> packs = [];

    public bool TryFindPack(string path, [NotNullWhen(true)] out ContentPackEntry? entry)
    {
        entry = packs.Values.FirstOrDefault(pack => pack.assets.Exists(asset => asset.Path == path))?.entry;
        return entry is not null;
    }

    protected override void OnInit()
    {
        foreach (var entry in context.content!.GetSorted<ContentPackEntry>())
            packs[entry.Id] = new ContentPackModel(entry);
    }
}

public sealed class ContentPackModel(ContentPackEntry entry)
{
    public readonly ContentPackEntry entry = entry;
    public readonly List<AssetFileData> assets = [];
}
