namespace ObrelEngine.Infrastructure.FileSystem;

[Placeholder("file loading mode")]
public static class FilesLoadingSettings
{
    public static LoadingMode? preferedMode { get; set; }

    [ResetsStatics]
    private static void ResetStatics() => preferedMode = null;
}
