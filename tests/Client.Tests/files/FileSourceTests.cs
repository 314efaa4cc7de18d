/*
 * Checks where a file is taken from when several places have it, and what happens to the bytes
 * once they are there. The order is package, cache, server, and flags of the request can skip or
 * force a place. Further tests cover decoding before saving, many loads begun inside one engine
 * event, and an object that a hook supplies instead of a file.
 */
using ObrelEngine.Infrastructure;
using ObrelEngine.Infrastructure.FileSystem;
using Quarn.Testing;

namespace Quarn.Client.Tests.Files;

public sealed class FileSourceTests
{
    /// <summary>
    /// Hides System.IO.Path within this class.
    /// </summary>
    private const string Path = "content/a.txt";

    /// <param name="where">The places that have the file: Package, Unlisted (there, but not on its list), Cache, Server.</param>
    [Theory]
    [InlineData("Package Cache Server", "", "Package", LoadType.StreamingAssets)]
    [InlineData("Unlisted Cache Server", "", "Cache", LoadType.Cache)]
    [InlineData("Cache Server", "", "Cache", LoadType.Cache)]
    [InlineData("Server", "", "Server", LoadType.Remote)]
    [InlineData("Unlisted Server", "forceStreamingAssets", "Unlisted", LoadType.StreamingAssets)]
    [InlineData("Package Cache Server", "forceRemote", "Server", LoadType.Remote)]
    [InlineData("Cache Server", "noCache", "Server", LoadType.Remote)]
    [InlineData("Cache Server", "forceLocal", "Cache", LoadType.Cache)]
    [InlineData("Unlisted Server", "forceLocal", null, LoadType.Undefined)]
    public void TheFirstPlaceThatHasTheFileServesIt(string where, string how, string? expected, LoadType expectedType)
    {
        // The server runs in each row but answers 404 unless the row names it, so a wrong turn to
        // the network shows up as missing text.
        using var server = new LoopbackServer(request =>
            request.Path == "/" + Path && where.Contains("Server") ? new ServerAnswer(200, "Server") : new ServerAnswer(404));
        using var game = new FileGame(null, server.Address + "/");
        // Each copy holds the name of its place as text, so the loaded text tells where it came
        // from.
        foreach (var place in where.Split(' '))
        {
            if (place == "Cache")
                game.Cache(Path, FileGame.Bytes(place));
            else if (place != "Server")
                game.Ship(Path, FileGame.Bytes(place), listed: place == "Package");
        }

        // At most one flag is set in a row; an empty word leaves the defaults, with the cache
        // being read.
        var request = new LoadFileArgs(Path, FileType.Text)
        {
            forceRemote = how == "forceRemote",
            forceLocal = how == "forceLocal",
            forceStreamingAssets = how == "forceStreamingAssets",
            readCache = how != "noCache",
        };
        FileHolder? answer = null;
        // Counted because a second callback for the same request would be an error that the text
        // alone would not show.
        var answers = 0;
        request.callback = holder =>
        {
            answer = holder;
            answers++;
        };
        // The type is known as soon as the call returns, before the content has arrived. It is
        // Undefined if no permitted place has the file, as with forceLocal when there is only an
        // unlisted copy.
        game.files.AddLoadTask(request, out var type);
        Assert.True(game.StepUntil(() => answers > 0));
        Assert.Equal((expected, expectedType, 1), (answer?.loadedText, type, answers));
        // This holds for the forceLocal row without a source too: it is answered with no text but
        // does not count as a failure worth reporting.
        Assert.Empty(game.reports.All);
    }

    [Theory]
    [InlineData(FileType.Text, "words", 0)]
    [InlineData(FileType.Texture, null, 0)]
    [InlineData((FileType)99, null, 1)]
    public void OnlyADownloadThatDecodesIsSaved(FileType type, string? text, int reports)
    {
        // The same five letters are sent for each type: they decode as text but not as a texture.
        // The unknown type 99 has no decoder, and this is the one case with a report.
        using var server = new LoopbackServer(_ => new ServerAnswer(200, "words"));
        using var game = new FileGame();
        using var download = new HttpNetwork.WebRequestHttpDownloadTask(server.Address + "/" + Path);
        download.StartGet(0, type);
        Assert.True(game.StepUntil(() => download.Completed));

        var holder = new FileHolder(new LoadFileArgs(Path, type));
        byte[]? saved = null;
        // Fills the holder from the download and hands the bytes to the last argument only if
        // decoding has worked, so nothing unreadable gets saved.
        FileWwwUtils.SaveLoadedToFile(holder, download, download.Url, bytes => saved = bytes);
        Assert.Equal((text, reports), (holder.loadedText, game.reports.All.Count));
        Assert.Equal(text is null ? null : FileGame.Bytes(text), saved);
    }

    [Fact]
    public void HundredsOfLoadsCanBeginInOneFrameEvent()
    {
        using var game = new FileGame();
        // Has to come after the constructor, which sets the mode to Sync.
        FilesLoadingSettings.preferedMode = LoadingMode.AsyncSoft;
        var bundle = FileGame.Bundle("a.txt", "a");
        var loaded = 0;
        // The loads begin while the update event is being delivered, so whatever they subscribe or
        // start meets an event in progress.
        game.playground.permanent.events.SubscribeNextCall<EngineUpdateEvent>(() =>
        {
            var fork = new ForkHelper(game.playground.permanent);
            for (var i = 0; i < 300; i++)
            {
                game.Ship(i + AssetBundle.Extension, bundle);
                game.files.AddLoadTask(new LoadFileArgs(i + AssetBundle.Extension, FileType.UncompressedBundle) { queue = fork, callback = _ => loaded++ });
            }
        });

        Assert.True(game.StepUntil(() => loaded == 300));
        // An exception that was merely logged on the way fails the test even if the 300 callbacks
        // have run.
        Assert.DoesNotContain(EngineConsole.RecentLines(), line => line.Kind == LogKind.Exception);
    }

    [Fact]
    public void ASuppliedObjectTakesThePlaceOfItsFile()
    {
        using var game = new FileGame();
        var supplied = new SceneObject("Supplied");
        // The bundle is set for each address, but the return value decides whether it is used,
        // here for one address. No file of that name exists anywhere, so the load can succeed only
        // through this hook.
        game.model.infiltrate = (string url, [System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out EngineObject? bundle, out string? meta) =>
        {
            (bundle, meta) = (supplied, null);
            return url == Path;
        };
        var holder = game.Load(new LoadFileArgs(Path, FileType.UncompressedBundle))!;
        Assert.Equal(LoadState.Loaded, holder.State);
        // The holder gives back the very object that was supplied, not a copy.
        Assert.Same(supplied, holder.GetBundle());
    }
}
