namespace ObrelEngine.Infrastructure.FileSystem;

/// <summary>
/// Whether bundles, and what is made from them, are loaded at once or over several frames. The mode changes only when one
/// of the settings is written.
/// </summary>
public static class FilesLoadingSettings
{
    private static LoadingMode? preferedAsyncMode_;
    private static bool? splashScreenVisible_;
    private static bool? tempSynchronousLoading_;
    private static LoadingMode lastMode_;

    public static event Action<LoadingMode>? ModeChanged;

    /// <summary>The mode used while loading is not synchronous.</summary>
    public static LoadingMode? preferedMode
    {
        get => preferedAsyncMode_;
        set => Set(ref preferedAsyncMode_, value);
    }

    /// <summary>True while a loading screen is shown, behind which long frames do no harm.</summary>
    public static bool? splashScreenVisible
    {
        get => splashScreenVisible_;
        set => Set(ref splashScreenVisible_, value);
    }

    /// <summary>Asks for synchronous loading for the time being. Null counts as true.</summary>
    public static bool? tempSynchronousLoading
    {
        get => tempSynchronousLoading_;
        set => Set(ref tempSynchronousLoading_, value);
    }

    public static LoadingMode Mode
    {
        get
        {
            if (GetSyncLoading())
                return LoadingMode.Sync;
            return preferedAsyncMode_ ?? (splashScreenVisible_ == false ? LoadingMode.AsyncSoft : LoadingMode.AsyncHard);
        }
    }

    public static bool SyncLoading => lastMode_ == LoadingMode.Sync;

    public static bool SyncAssetLoading => lastMode_ != LoadingMode.AsyncSoft;

    public static bool GetSyncLoading() =>
        FilesDeveloperSettings.alwaysSyncLoading
        || (!FilesDeveloperSettings.alwaysAsyncLoading && (tempSynchronousLoading_ ?? true));

    public static void Update()
    {
        var mode = Mode;
        if (mode == lastMode_)
            return;
        lastMode_ = mode;
        ModeChanged.SafeInvoke(mode);
    }

    private static void Set<T>(ref T setting, T value)
    {
        setting = value;
        Update();
    }

    [ResetsStatics]
    private static void ResetStatics()
    {
        preferedAsyncMode_ = null;
        splashScreenVisible_ = tempSynchronousLoading_ = null;
        lastMode_ = LoadingMode.Undefined;
        ModeChanged = null;
    }
}
