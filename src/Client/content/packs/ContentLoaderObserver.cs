using ContentPacksModule;
using ObrelEngine.Infrastructure.FileSystem;

/// <summary>Tells the statistics when the game has to wait for a file of a pack that was not fetched in time.</summary>
public sealed class ContentLoaderObserver : SharedObjectWithDisposeFlagCheck
{
    private readonly HashSet<string> observable_ = [];
    private ContentPacksStatistics statistics_ = null!;
    private ContentModel model_ = null!;

    protected override void Initialize()
    {
        statistics_ = GetSharedObject<ContentPacksStatistics>();
        model_ = GetSharedObject<ContentModel>();
        AddDisposable(context.events.Subscribe<FileAdded>(HandleFileAdded));
        AddDisposable(context.events.Subscribe<FileLoaded>(HandleFileLoaded));
    }

    private void HandleFileAdded()
    {
        if (FileAdded.type == LoadType.Remote && FileAdded.file is { args.silent: false } file && TryReport(ContentPackFileStatus.StartUrgent, file))
            observable_.Add(file.args.fileUrl);
    }

    // The event comes with every later request for the file, too; one download ends once.
    private void HandleFileLoaded()
    {
        if (FileLoaded.file is { } file && observable_.Remove(file.args.fileUrl) && file.HasContent)
            TryReport(ContentPackFileStatus.Complete, file);
    }

    private bool TryReport(int status, FileHolder file)
    {
        if (!model_.TryFindPack(file.args.fileUrl, out var pack) || pack.InBuildBool)
            return false;
        statistics_.SendFileDownload(status, pack.Id, pack.Level, file.args.fileUrl);
        return true;
    }
}
