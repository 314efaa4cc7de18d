/*
 * Loads files through the game's FilesManager and checks where they come from: the server, the
 * cache after a restart, or nowhere. The tests prepare the package or the served files first, then
 * start the game, and step the host until a load is done. One test uses loopback servers of its
 * own to see which downloads end together with the level context.
 */
using ObrelEngine.Infrastructure;
using ObrelEngine.Infrastructure.FileSystem;
using Quarn.Game.Tests.Content;
using Quarn.Testing;
using static Quarn.Game.Tests.Content.Installation;

namespace Quarn.Game.Tests.Core;

/// <summary>Where the running game gets its files from, and what it does when it gets none.</summary>
public sealed class FileRoadTests : IDisposable
{
    private const string Bundle = "content/extra" + AssetBundle.Extension;

    private readonly Installation game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void ABundleOfTheServerComesFromTheCacheAfterARestart()
    {
        game.Serve(Naming(Packaged));
        // Any real bundle will do as content; Min picks the same one each time, whatever order the
        // folder is listed in.
        game.Served[Bundle] = File.ReadAllBytes(Directory.GetFiles(game.Package, "*" + AssetBundle.Extension, SearchOption.AllDirectories).Min()!);
        game.Play();
        Assert.Equal(LoadType.Remote, Load(Bundle).loadType);

        // With the server gone before the second start, the content can only come from what the
        // first run stored.
        game.StopServer();
        game.Play();
        var cached = Load(Bundle);
        Assert.Equal((LoadType.Cache, true), (cached.loadType, cached.HasContent));
    }

    [Fact]
    public void AFileThatExistsNowhereCostsOneReport()
    {
        game.Play();
        Assert.False(Load(Bundle).HasContent);
        Assert.Equal(Bundle, Assert.Single(game.Reports).data);
    }

    [Fact]
    public void AnUnreadableListOfFilesCountsAsNone()
    {
        // The JSON breaks off inside a string and cannot be parsed. It must be in place before
        // Start, and the wait is for the text about missing content, not for a level.
        File.WriteAllText(Path.Combine(game.Package, AssetsModel.GetFileName()), """{"assets": [{"p""");
        game.Start();
        game.StepUntil(() => Context.root is not null && ShownTexts().Contains(Localisation.Get("UI_NoContent")));
        Assert.Equal(0, game.Host.Quit());
    }

    [Fact]
    public void TheEndOfTheLevelContextEndsOnlyTheDownloadsThatNobodyElseWaitsFor()
    {
        game.Play();
        // A null answer leaves the request open, so the level's own download is still running when
        // its context is disposed.
        using var silent = new LoopbackServer(_ => null);
        using var server = new LoopbackServer(_ => new ServerAnswer(200, "shared"));
        Assert.True(Context.root.TryFindContext("Level", out var level));
        var levelFiles = level.shared.Get<FilesManager>();
        var answers = new List<string?>();
        // A callback without a file adds null to the list, so even an empty answer to an ended
        // request would show in the final comparison.
        LoadFileArgs Request(LoopbackServer host) => new(host.Address + "/file", FileType.Text) { callback = file => answers.Add(file?.loadedText) };

        var own = levelFiles.AddLoadTask(Request(silent))!;
        // Both requests name the same address, one tied to the level and one made by the service.
        // After the level's end the download must go on for the second, which alone gets its
        // answer.
        levelFiles.AddLoadTask(Request(server) with { queue = new ForkHelper(level) });
        Service<FilesManager>().AddLoadTask(Request(server));
        level.Dispose();

        Assert.True(game.Host.StepUntil(() => answers.Count > 0, 5000, seconds: 0.001f));
        // Further steps give a late or second callback time to arrive before the list is compared.
        game.Host.Step(60);
        Assert.Equal(["shared"], answers);
        Assert.True(own.disposed);
        Assert.Empty(GameRun.Errors());
    }

    /// <summary>
    /// Steps the game until the holder is done, with or without content, so callers can read its
    /// load type and HasContent at once.
    /// </summary>
    private FileHolder Load(string path)
    {
        var holder = Service<FilesManager>().AddLoadBundleTask(path, null)!;
        Assert.True(game.Host.StepUntil(() => holder.Done, 5000, seconds: 0.001f));
        return holder;
    }
}
