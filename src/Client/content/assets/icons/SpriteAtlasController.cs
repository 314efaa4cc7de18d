using System.Globalization;
using ObrelEngine;
using ObrelEngine.Infrastructure.FileSystem;

namespace SpriteAtlasModule;

/// <summary>One atlas. If it could not be loaded, that is reported once, and not again for each of its sprites.</summary>
public sealed class SpriteAtlasController(int atlasId)
{
    /// <summary>The length of "yyyyMMdd_HHmmss.qbundle", with which the name of an atlas bundle ends.</summary>
    public const int ATLAS_PATH_SAFELENGTH = 23;

    /// <summary>The row of "exceptions" under which missing icons are reported.</summary>
    internal const int MissingIconReport = 1;

    public readonly SpriteAtlasModel model = new();

    public int AtlasId => atlasId;

    public bool HasAtlas => Atlas.Exists();

    private SpriteAtlas? Atlas => model.spriteHolder.OrNone()?.spriteAtlas;

    public void BundleLoaded(FileHolder fileHolder)
    {
        if (fileHolder.loadedAssetBundle.OrNone() is { } bundle)
        {
            ReadCreationTime(fileHolder.args);
            model.spriteHolderName = bundle.AssetNames.FirstOrDefault(name => name.EndsWith(".asset", StringComparison.Ordinal));
            model.spriteHolder = model.spriteHolderName is null ? null : bundle.Load<SpriteHolder>(model.spriteHolderName);
        }

        // A load that has failed has told so itself.
        if (!HasAtlas && fileHolder.FileTask.ErrorMessage is null)
            Exc.Report(ExcMap.CONTENT_CORRUPT_GRAPHICS, $"Bundle {fileHolder.args.fileUrl} holds no sprite atlas");
    }

    public SpriteHolderRecord? GetRecord(SpritesEntry icon) => GetRecord(icon.FilePath);

    /// <param name="spriteName">May carry the extension of the picture that the sprite was made from.</param>
    public SpriteHolderRecord? GetRecord(string? spriteName)
    {
        if (Atlas.OrNone() is not { } atlas)
            return null;
        if (spriteName is not null && atlas.Find(spriteName.Replace(".png", "").Replace(".jpg", "")) is { } sprite)
            return new SpriteHolderRecord(spriteName, sprite);

        Exc.Report(
            MissingIconReport,
            $"Could not locate Sprite: [{spriteName}] within Atlas: [{atlasId}]. Atlas creation time: [{model.atlasCreationTime}]");
        return null;
    }

    public void AssignSprite(string? spriteName, Image image)
    {
        image.Sprite = GetRecord(spriteName)?.sprite;
        if (image.Sprite.Exists())
            image.Enabled = true;
    }

    public void AssignSprite(string? spriteName, Action<Sprite?> callback) => callback.SafeInvoke(GetRecord(spriteName)?.sprite);

    private void ReadCreationTime(in LoadFileArgs file)
    {
        var path = file.absoluteLocalFileName;
        if (path.Length < ATLAS_PATH_SAFELENGTH)
            return;
        var stamp = path[^ATLAS_PATH_SAFELENGTH..].Replace(AssetBundle.Extension, "").Replace("_", "");
        if (!DateTime.TryParseExact(stamp, "yyyyMMddHHmmss", CultureInfo.InvariantCulture, DateTimeStyles.AssumeLocal, out model.atlasCreationTime))
            Exc.Report(ExcMap.RUNTIME_WARNING, $"The name of the atlas bundle {file.fileUrl} ends in no time stamp");
    }
}

public sealed class SpriteAtlasModel
{
    public SpriteHolder? spriteHolder;
    public string? spriteHolderName;

    /// <summary>The atlas's creation time, from its file name. Shows in a report whether the atlas is older than the tables.</summary>
    public DateTime atlasCreationTime;
}

/// <summary>A sprite of an atlas, with the name under which it was asked for.</summary>
public sealed class SpriteHolderRecord(string name, Sprite sprite)
{
    public readonly string name = name;
    public readonly Sprite sprite = sprite;

    /// <summary>The asset that shows the sprite inline in a text.</summary>
    public SpriteAsset? spriteAsset;
}
