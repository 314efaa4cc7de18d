namespace ObrelEngine.Infrastructure.FileSystem;

[DeveloperSettings(1000)]
public static class FilesDeveloperSettings
{
    /// <summary>Write loads, unloads and cache writes to the log.</summary>
    public static bool debug;

    /// <summary>Write nothing to the cache. A new deploy is never played then, since its files have to be there first.</summary>
    public static bool disableCache;

    /// <summary>Log the files from memory, package and cache as well.</summary>
    public static bool debugEvenMore;

    /// <summary>Report each file that a release build would have to download.</summary>
    public static bool errorOnRemoteFileLoading;
    public static bool alwaysSyncLoading;
    public static bool alwaysAsyncLoading;

    /// <summary>The first attempt of each request never sends.</summary>
    public static bool debugRetryLoad;

    /// <summary>Each load waits for a second first.</summary>
    public static bool slowFileLoading;

    /// <summary>Simulate stalled downloads.</summary>
    public static bool debugLoadProgess;

    /// <summary>Has no effect.</summary>
    public static bool noRestartOnDeploy;

    /// <summary>Has no effect.</summary>
    public static bool skipDownloadHandlerCache;
}
