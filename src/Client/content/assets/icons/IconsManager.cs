using ObrelEngine;

namespace SpriteAtlasModule;

/// <summary>Puts the icons of the "sprites" table on images, wherever they come from. An image gets the one asked for last.</summary>
public sealed class IconsManager : SharedObjectWithDisposeFlagCheck
{
    private SpriteAtlasPrimeController atlasController_ = null!;
    private DiscreteIconsController iconsController_ = null!;

    /// <param name="callback">For an atlas icon it runs at once, even while the atlas is still loading.</param>
    /// <param name="bundleNotLoadedCallback">Runs instead of the other one when the icon's own bundle cannot be loaded.</param>
    public void AssignIcon(CachedContentLink<SpritesEntry> iconId, Image image, Action? callback = null, Action? bundleNotLoadedCallback = null)
    {
        if (iconId.Entry is not { } icon)
        {
            Exc.Report(ExcMap.RUNTIME_WARNING, $"Icon with ID: <{iconId}> does not exist");
        }
        else if (icon.IsAtlasIcon)
        {
            AssignIcon(icon.FilePath, image);
            callback.SafeInvoke();
        }
        else if (CompileConstants.PREVENT_ICON_BUNDLE_LOAD)
        {
            Exc.Report(ExcMap.RUNTIME_WARNING, $"Icon: [{icon.Id}] has been prevented from loading.");
            callback.SafeInvoke();
        }
        else
        {
            iconsController_.AssignSpriteUponLoad(icon, image, callback, bundleNotLoadedCallback);
        }
    }

    public void AssignIconAndResize(CachedContentLink<SpritesEntry> iconId, Image image) => AssignIcon(iconId, image, image.SetNativeSize);

    /// <param name="iconPath">The name of a sprite in the atlas of the project's icons.</param>
    public void AssignIcon(string? iconPath, Image image) => atlasController_.AssignSpriteUponLoad(SpriteAtlases.ProjectIcons, iconPath, image);

    /// <param name="callback">Gets null when the icon cannot be loaded. It may run before this returns.</param>
    public void GetIcon(SpritesEntry icon, Action<Sprite?> callback)
    {
        if (icon.IsAtlasIcon)
            atlasController_.AssignSpriteUponLoad(SpriteAtlases.ProjectIcons, icon.FilePath, callback);
        else
            iconsController_.LoadIcon(icon, callback);
    }

    protected override void Initialize()
    {
        atlasController_ = GetSharedObject<SpriteAtlasPrimeController>();
        iconsController_ = GetSharedObject<DiscreteIconsController>();

        // Made here, or the first level that asks for it would take the icons out of all texts when it ends.
        GetSharedObject<IconsSpriteManager>();
    }
}
