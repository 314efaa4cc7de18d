namespace ObrelEngine.Infrastructure.FileSystem;

[Placeholder("file service")]
public sealed class FilesManagerModel : SharedObjectWithDisposeFlagCheck
{
    /// <summary>On release, files that are meant to stay go as well.</summary>
    public bool allowTotalUnload;
}
