namespace ObrelEngine.Infrastructure.FileSystem;

/// <summary>A file was requested. For one that is already loaded, <see cref="FileLoaded"/> comes first.</summary>
public sealed class FileAdded : GlobalEvent
{
    public static FileHolder? file;
    public static LoadType type;

    /// <summary>Raises the event, and then restores the fields: a handler may request a file itself, and the handlers after it still need this one.</summary>
    public static void Raise(Context context, FileHolder added, LoadType source)
    {
        var outer = (file, type);
        (file, type) = (added, source);
        context.InvokeEventInParents<FileAdded>();
        (file, type) = outer;
    }

    [ResetsStatics]
    private static void ResetStatics() => (file, type) = (null, LoadType.Undefined);
}

/// <summary>A file has loaded or failed, and the callbacks of one request are about to run.</summary>
public sealed class FileLoaded : GlobalEvent
{
    public static FileHolder? file;

    /// <inheritdoc cref="FileAdded.Raise"/>
    public static void Raise(Context context, FileHolder loaded)
    {
        var outer = file;
        file = loaded;
        context.InvokeEventInParents<FileLoaded>();
        file = outer;
    }

    [ResetsStatics]
    private static void ResetStatics() => file = null;
}

/// <summary>A download has failed and is being retried.</summary>
public sealed class LoadingRestarted : GlobalEvent;
