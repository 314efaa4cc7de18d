namespace ObrelEngine.Infrastructure.FileSystem;

/// <summary>A file was requested. For one that is already loaded, <see cref="FileLoaded"/> comes first.</summary>
public sealed class FileAdded : GlobalEvent
{
    public static FileHolder? file;
    public static LoadType type;

    [ResetsStatics]
    private static void ResetStatics() => (file, type) = (null, LoadType.Undefined);
}

/// <summary>A file has loaded or failed, and the callbacks of one request are about to run.</summary>
public sealed class FileLoaded : GlobalEvent
{
    public static FileHolder? file;

    [ResetsStatics]
    private static void ResetStatics() => file = null;
}

/// <summary>A download has failed and is being retried.</summary>
public sealed class LoadingRestarted : GlobalEvent;
