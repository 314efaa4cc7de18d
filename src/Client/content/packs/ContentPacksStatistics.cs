/*
 * Turns a download's status, pack, level and path into a statistics event and passes it to
 * StatisticsSender. ContentPacksLoader and ContentLoaderObserver both report through it.
 */
using StatisticsModule;

namespace ContentPacksModule;

public sealed class ContentPacksStatistics : ContextInstance
{
    public const int FILE_DOWNLOAD = 33;

    /// <param name="status">One of <see cref="ContentPackFileStatus"/>.</param>
    public void SendFileDownload(int status, int pack, int level, string file) =>
        SendFileDownload(new FileDownloadStatisticsArgs(status, pack, level, file));

    public void SendFileDownload(FileDownloadStatisticsArgs args) => GetSharedObject<StatisticsSender>().Send(FILE_DOWNLOAD, args);
}

public sealed record FileDownloadStatisticsArgs(int status, int pack, int level, string file) : IEventArguments
{
    public string GetName() => "file_download";

    /// <summary>
    /// The same four values under either set of keys: pack 7 is stored as "ip2" = 7 when codeName
    /// is true, and as "pack" = 7 otherwise.
    /// </summary>
    public Dictionary<string, object?> GetArguments(bool codeName) => new()
    {
        [codeName ? "ip1" : "status"] = status,
        [codeName ? "ip2" : "pack"] = pack,
        [codeName ? "ip3" : "level"] = level,
        [codeName ? "sp1" : "file"] = file,
    };
}
