/*
 * Checks which content files are downloaded, cleaned up and counted in the statistics. Files are
 * listed in AssetsModel under a pack, then ContentPacksManager.TryActivate starts the work for a
 * player level, and a loopback server answers the downloads. Each download event is recorded in
 * the shared list sent, so the tests can compare the exact order.
 */
using ContentPacksModule;
using ObrelEngine;
using ObrelEngine.Infrastructure.FileSystem;
using Quarn.Client.Tests.Files;
using Quarn.Testing;
using StatisticsModule;
using static ContentPackFileStatus;

namespace Quarn.Client.Tests.Content.Packs;

public sealed class ContentPackTests : IDisposable
{
    /// <summary>
    /// Equals allow_load_after_level in the settings below, so it is the lowest level at which
    /// background loading may start.
    /// </summary>
    private const int Level = 3;

    /// <summary>
    /// A path that contains "lost" gets a 404, any other gets a small text.
    /// </summary>
    private readonly LoopbackServer server = new(request => new ServerAnswer(request.Path.Contains("lost") ? 404 : 200, "downloaded"));
    private readonly List<(int Status, string File)> sent = [];
    private readonly FileGame game;

    public ContentPackTests()
    {
        game = new FileGame(null, server.Address + "/");
        // Pack 2 sorts before pack 1, so its files must be fetched first. One background thread
        // means one download at a time, which makes the order of the events predictable.
        Permanent.LoadTables("""
            {
              "content_pack": [{"id": 1, "sort": 2, "in_build": 1}, {"id": 2, "sort": 1, "level": 4}],
              "content_pack_settings": [{"id": 1, "allow_load_after_level": 3, "background_thread_count": 1}]
            }
            """);
        Permanent.GetSharedObject<StatisticsSender>().SendEvent = sending =>
        {
            // The cast expects download arguments, so an event of another kind would throw here.
            var download = (FileDownloadStatisticsArgs)sending.eventArguments!;
            sent.Add((download.status, download.file));
        };
    }

    private Context Permanent => game.playground.permanent;

    public void Dispose()
    {
        // The game goes first, so that it no longer needs the server when that closes.
        game.Dispose();
        server.Dispose();
    }

    [Fact]
    public void MissingFilesAreFetchedPackByPackWhileOnline()
    {
        game.Ship("shipped", [1]);
        game.Cache("cached", [1]);
        List(1, "late");
        List(2, "cached", "lost", "sub/early");
        var online = Permanent.GetSharedObject<OnlineModel>();

        // One level too low, and then the right level but offline: neither may start a download.
        Activate(Level - 1);
        online.hasInternetConnection.Set(false);
        Activate(Level);
        Assert.Empty(sent);

        online.hasInternetConnection.Set(true);
        Activate(Level);
        // The file late belongs to the pack that sorts last, so its completion means the others
        // are through.
        Assert.True(game.StepUntil(() => sent.Contains((Complete, "late"))));
        // The cached file is absent because it needs no download. The lost one has a start but no
        // completion, and the queue goes on after it.
        Assert.Equal([(StartBackground, "lost"), (StartBackground, "sub/early"), (Complete, "sub/early"), (StartBackground, "late"), (Complete, "late")], sent);
        Assert.Equal("downloaded", File.ReadAllText(game.model.GetCachedPath("sub/early")));
        // A background download is written to the cache on disk but not kept among the loaded
        // files.
        Assert.False(game.files.Contains("late", out _));
        Assert.Empty(game.reports.All);
    }

    /// <summary>
    /// Only the first row deletes the unlisted file: the package is a day newer and its list was
    /// read. An older package or an unread list keeps it.
    /// </summary>
    [Theory]
    [InlineData(1, true, false)]
    [InlineData(-1, true, true)]
    [InlineData(1, false, true)]
    public void FilesThatNobodyListsGoIfThePackageIsNewer(int packageDays, bool listWasRead, bool stays)
    {
        // The settings file is not listed either but must survive in each case.
        string[] files = ["sub/listed", VersionUtil.GetSettingsUrl("1.0.1", ""), "sub/unknown"];
        foreach (var file in files)
            game.Cache(file, [1]);
        List(2, "sub/listed");
        Permanent.GetSharedObject<AssetsModel>().loaded = listWasRead;
        // The package date is set relative to the creation time of a cached file, so the test does
        // not depend on the clock.
        Permanent.GetSharedObject<AssetsModel>().creationTime = File.GetCreationTimeUtc(game.model.GetCachedPath(files[0])).AddDays(packageDays);

        // A full disk still lets files go.
        IOUtils.TryOperation(() => throw new IOException("The disk is full."));
        Activate(Level);
        // No frame is stepped in between, so the files must be gone when Activate returns.
        Assert.Equal([true, true, stays], files.Select(file => File.Exists(game.model.GetCachedPath(file))));
    }

    [Fact]
    public void DownloadsThatTheGameWaitsForAreCountedOnceUnlessTheirPackIsInTheBuild()
    {
        List(1, "in_build");
        List(2, "urgent", "lost");
        Permanent.shared.Add<ContentLoaderObserver>();
        // Being offline keeps Activate from fetching these files in the background, which would
        // leave nothing urgent to count. The direct loads below still reach the server.
        Permanent.GetSharedObject<OnlineModel>().hasInternetConnection.Set(false);
        Activate(Level);

        foreach (var file in (string[])["in_build", "urgent", "urgent", "unlisted", "lost"])
            game.Load(new LoadFileArgs(file, FileType.Text));
        // The file in_build is left out because of its pack and unlisted because it has none. The
        // second load of urgent adds nothing, and lost starts without completing.
        Assert.Equal([(StartUrgent, "urgent"), (Complete, "urgent"), (StartUrgent, "lost")], sent);
    }

    private void Activate(int level) => Permanent.GetSharedObject<ContentPacksManager>().TryActivate(level);

    private void List(int pack, params string[] paths)
    {
        // Listing a path again replaces its entry, so a file belongs to one pack at a time.
        foreach (var path in paths)
            Permanent.GetSharedObject<AssetsModel>().assets[path] = new AssetFileData(path, pack);
    }
}
