using System.Diagnostics.CodeAnalysis;
using ObrelEngine;
using ObrelEngine.Infrastructure.FileSystem;

namespace SpriteAtlasModule;

/// <summary>Loads the icons that have a bundle of their own, each once.</summary>
public sealed class DiscreteIconsController : SharedObjectWithDisposeFlagCheck
{
    private const string TextureTag = "DiscreteIcons";

    private readonly Dictionary<string, Sprite> spriteCache_ = [];
    private ImageRequests imageRequests_ = null!;

    /// <summary>
    /// Loads an icon and assigns it to the image, which is disabled meanwhile. If the image is destroyed or given another icon before then,
    /// neither callback runs.
    /// </summary>
    /// <param name="bundleNotLoadedCallback">Runs instead when the icon cannot be loaded; the image stays disabled then.</param>
    public void AssignSpriteUponLoad(SpritesEntry icon, Image image, Action? callback = null, Action? bundleNotLoadedCallback = null)
    {
        if (!image.Exists())
            return;
        var request = imageRequests_.Begin(image);
        if (!TryGetCached(icon.GetFullBundlePath(), out _))
            request.HideImage();
        Load(icon, allowSyncLoad: true, sprite =>
        {
            if (!imageRequests_.TryFinish(request))
                return;
            if (sprite.Exists())
            {
                image.Sprite = sprite;
            }
            else if (bundleNotLoadedCallback is not null)
            {
                bundleNotLoadedCallback.SafeInvoke();
                return;
            }

            request.RestoreImage();
            callback.SafeInvoke();
        });
    }

    /// <param name="callback">Gets null when the icon cannot be loaded.</param>
    public void LoadIcon(SpritesEntry icon, Action<Sprite?> callback) => Load(icon, allowSyncLoad: false, callback);

    public void AssignTextureUponLoad(SpritesEntry icon, MeshRenderer meshRenderer, Action? callback = null) => LoadIcon(icon, sprite =>
    {
        if (sprite.Exists() && meshRenderer.Exists())
            meshRenderer.Material.MainTexture = sprite.Texture;
        callback.SafeInvoke();
    });

    protected override void Initialize() => imageRequests_ = GetSharedObject<SpriteAtlasPrimeController>().ImageRequests;

    protected override void OnDispose() => spriteCache_.Clear();

    private void Load(SpritesEntry icon, bool allowSyncLoad, Action<Sprite?> callback)
    {
        var path = icon.GetFullBundlePath();
        if (TryGetCached(path, out var sprite))
        {
            callback.SafeInvoke(sprite);
            return;
        }

        // Not fetched at the start: the icons are set up before the files are.
        GetSharedObject<FilesManager>().AddLoadTask(new LoadFileArgs(path, FileType.UncompressedBundle)
        {
            allowSyncBundleLoad = allowSyncLoad,
            callback = holder => callback(TakeSprite(holder, path)),
        });
    }

    /// <summary>Gets a cached sprite, unless it was destroyed when its bundle was unloaded.</summary>
    private bool TryGetCached(string path, [NotNullWhen(true)] out Sprite? sprite) =>
        spriteCache_.TryGetValue(path, out sprite) && sprite.Exists();

    private Sprite? TakeSprite(FileHolder? holder, string path)
    {
        var sprites = holder?.loadedAssetBundle.OrNone()?.LoadAll<Sprite>() ?? [];
        if (sprites.Count == 0)
        {
            Exc.Report(SpriteAtlasController.MissingIconReport, "Loaded empty bundle from path: " + path);
            return null;
        }

        if (sprites.Count > 1)
            Exc.Report(SpriteAtlasController.MissingIconReport, $"Discrete icon bundle [{path}] contains more than one sprite");
        var texture = sprites[0].Texture;
        if (!texture.Name.Contains(TextureTag, StringComparison.Ordinal))
            texture.Name = $"[{TextureTag}]{texture.Name}";
        return spriteCache_[path] = sprites[0];
    }
}
