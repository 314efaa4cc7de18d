using System.Diagnostics.CodeAnalysis;
using ObrelEngine.Infrastructure.FileSystem;

namespace SpriteAtlasModule;

/// <summary>Keeps the loaded atlases, and the requests that have come before their atlas.</summary>
public sealed class SpriteAtlasPrimeController : SharedObjectWithDisposeFlagCheck
{
    private readonly OrderedDictionary<int, SpriteAtlasController> iconAtlases_ = [];
    private readonly List<ImageLoadInfo> loadQueue_ = [];

    /// <summary>The pending requests for all icons, those with a bundle of their own included.</summary>
    internal ImageRequests ImageRequests { get; } = new();

    internal bool HasLoadedAtlas => iconAtlases_.Count > 0;

    /// <summary>Adds an atlas. It replaces an earlier one with this id, unless it is unusable.</summary>
    /// <param name="fileHolder">Without an atlas in it, those who wait get no sprite.</param>
    public void Add(int atlasId, FileHolder? fileHolder)
    {
        var atlas = new SpriteAtlasController(atlasId);
        if (fileHolder is not null)
            atlas.BundleLoaded(fileHolder);
        if (!atlas.HasAtlas && iconAtlases_.ContainsKey(atlasId))
            return;
        iconAtlases_[atlasId] = atlas;
        if (atlas.HasAtlas)
            Log.Info("Sprite atlas {0} is loaded.", atlasId);
        OnAtlasLoaded(atlas);
    }

    public void AssignSpriteUponLoad(int atlasId, string? spriteName, Image image)
    {
        if (iconAtlases_.ContainsKey(atlasId))
            AssignSprite(atlasId, spriteName, image);
        else if (image.Exists())
            loadQueue_.Add(new ImageLoadInfo(atlasId, spriteName, ImageRequests.Begin(image), null));
    }

    public void AssignSpriteUponLoad(int atlasId, string? spriteName, Action<Sprite?> callback)
    {
        if (iconAtlases_.ContainsKey(atlasId))
            AssignSprite(atlasId, spriteName, callback);
        else
            loadQueue_.Add(new ImageLoadInfo(atlasId, spriteName, null, callback));
    }

    /// <summary>Assigns a sprite from an atlas that is already loaded.</summary>
    public void AssignSprite(int atlasId, string? spriteName, Image image)
    {
        if (!image.Exists())
            return;
        ImageRequests.Cancel(image);
        iconAtlases_[atlasId].AssignSprite(spriteName, image);
    }

    /// <summary>Passes a sprite from an atlas that is already loaded to the callback.</summary>
    public void AssignSprite(int atlasId, string? spriteName, Action<Sprite?> callback) =>
        iconAtlases_[atlasId].AssignSprite(spriteName, callback);

    /// <summary>Finds the sprite in the first loaded atlas that has it.</summary>
    public bool TryGetRecord(SpritesEntry entry, [NotNullWhen(true)] out SpriteHolderRecord? record)
    {
        foreach (var atlas in iconAtlases_.Values)
            if ((record = atlas.GetRecord(entry)) is not null)
                return true;
        record = null;
        return false;
    }

    /// <summary>Serves those who wait for this atlas, the last one first.</summary>
    public void OnAtlasLoaded(SpriteAtlasController atlas)
    {
        // Taken out first: a callback may ask for more.
        var waiting = loadQueue_.FindAll(info => info.AtlasId == atlas.AtlasId);
        loadQueue_.RemoveAll(info => info.AtlasId == atlas.AtlasId);
        for (var i = waiting.Count - 1; i >= 0; i--)
        {
            var (_, spriteName, request, callback) = waiting[i];
            if (request is null)
                atlas.AssignSprite(spriteName, callback!);
            else if (ImageRequests.TryFinish(request))
                atlas.AssignSprite(spriteName, request.Image);
        }
    }

    /// <summary>A request that waits for its atlas. It has either an image or a callback.</summary>
    private readonly record struct ImageLoadInfo(int AtlasId, string? SpriteName, ImageRequest? Image, Action<Sprite?>? Callback);
}
