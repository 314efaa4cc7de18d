using ContentPacksModule;
using ObrelEngine.Infrastructure.FileSystem;

/// <summary>Once the player has come far enough, tidies the cache and fetches the files that the package lacks.</summary>
public sealed class ContentPacksManager : SharedObject
{
    private bool activated_;

    /// <summary>Starts the clean-up and the downloads at the first level that is high enough. May be called with every level.</summary>
    public void TryActivate(int currentLevel)
    {
        if (activated_ || !context.content!.GetSettings<ContentPackSettingsEntry>(out var settings))
            return;
        if (!(ContentPacksLoaderDeveloperSettings.enabled ?? currentLevel >= settings.AllowLoadAfterLevel))
            return;

        AssetFileData.obsoleteLimit = int.MaxValue;
        activated_ = true;
        var scanner = GetSharedObject<CacheScanner>();
        scanner.ReadCache();
        scanner.TryDeleteObsoleteFiles();
        GetSharedObject<ContentPacksLoader>().Start();
    }
}
