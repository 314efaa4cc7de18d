/*
 * Publishes a release to an installed game through a loopback server and checks which content is
 * then played. xUnit makes a new instance for each test, so each has its own folder and server,
 * while the built release is shared and must not be changed in place. The constructor plays the
 * package once and lets the background check learn of the newer version, so a start that follows
 * in a test is the one that takes up the release. Tests alter what is served, start again and step
 * frames until the played version and the start window show the outcome.
 */
using FxcontentModule;
using ObjectsInteractionsModule;
using ObrelEngine;
using ObrelEngine.Infrastructure.FileSystem;
using Quarn.ContentBuilder.Pipeline;
using Quarn.Game.Tests.Builder;
using QuarnGameContent;
using QuarnGameUI;
using Uimodule;
using static Quarn.Game.Tests.Content.Installation;

namespace Quarn.Game.Tests.Content;

/// <summary>A release of content that is published to players who have the game.</summary>
public sealed class ReleaseTests : IDisposable
{
    /// <summary>With another base, and so with other levels.</summary>
    private static readonly Lazy<IDictionary<string, byte[]>> Release = new(() => ContentCopy.InBuildersCulture(() =>
        Package.Make(new ContentCopy().Change($"release.json deploy=\"{Newer}\"; models/base.json piles[0].thick=0.31").Files).Files()));

    private readonly Installation game = new();

    public ReleaseTests()
    {
        game.Serve(Naming(Newer));
        // Only what the package lacks is served. A bundle's name carries a stamp of its content,
        // so an unchanged bundle has the same path in both and is left out; a request for it would
        // get a 404.
        foreach (var (path, file) in Release.Value)
            if (!File.Exists(Path.Combine(game.Package, path)))
                game.Served[path] = file;
        game.Play();
        game.AwaitCheck();
    }

    private static bool IsStartWindowOpen => !LoadingStatusChangedEvent.IsLoading && GlobalWindowsEvent.currentWindow == QuarnGameUiWindows.StartWindow;

    private static float LoadingProgress => SystemUI.GameLoadingProgressEvent.progress;

    public void Dispose() => game.Dispose();

    [Fact]
    public void TheSecondStartFetchesWhatHasChangedAndLaterStartsNeedNoServer()
    {
        var asked = game.Requests.Count();
        game.Play();
        Assert.Equal(Newer, Played);
        var otherTexts = game.Served.Keys.Where(path => path.StartsWith("prod/")).Except([Tables(Newer), Texts(Newer)]);
        // Sorted lists are compared, not sets, so each expected file must be requested exactly
        // once, in whatever order.
        Assert.Equal(game.Served.Keys.Except(otherTexts).Order(), game.Requests.Skip(asked).Order());
        game.StopServer();

        // A new program may come with an older deploy; its package is then newer than the cache.
        game.DatePackage(4000000000);
        for (var start = 0; start < 2; start++)
        {
            game.Play();
            Assert.Equal(Newer, Played);
            var levels = Service<QuarnLevelsProvider>();
            // The wait below needs a new bundle name from each level: one name after level 0, two
            // after level 1. A level that opened an earlier bundle again would run into the frame
            // limit.
            var opened = new HashSet<string>();
            levels.OnLevelLoaded += () => opened.Add(levels.CurrentLevel.Bundle!);
            for (var level = 0; level < Permanent.content!.GetMap<QuarnLevelsEntry>().Values.Count(row => row.IsActiveBool); level++)
            {
                levels.LoadQuarnLevel(level);
                game.StepUntil(() => opened.Count > level);
            }

            Assert.Empty(game.Reports);
        }
    }

    [Theory]
    [InlineData("a level is missing")]
    [InlineData("all but the tables is missing")]
    [InlineData("no level can be opened")]
    [InlineData("the tables lack the windows")]
    [InlineData("a step of the start throws")]
    public void AReleaseThatCannotBePlayedGivesWayToThePackageInTheSameStart(string fault)
    {
        string[] levels = [.. game.Served.Keys.Where(path => path.Contains("quarn_levels"))];
        switch (fault)
        {
            case "a level is missing":
                game.Served.TryRemove(levels[^1], out _);
                break;
            case "all but the tables is missing":
                foreach (var path in game.Served.Keys.Except([Tables(Newer), "versions.info"]))
                    game.Served.TryRemove(path, out _);
                break;
            case "no level can be opened":
                // An effect's bundle is a sound bundle file, so this fault shows only when a level
                // is sought in it.
                foreach (var level in levels)
                    game.Served[level] = File.ReadAllBytes(Directory.GetFiles(Path.Combine(game.Package, EffectsEntry.BUNDLE_PATH))[0]);
                break;
            // The bytes belong to the release that all tests share, so they are copied before one
            // is changed.
            case "the tables lack the windows":
                // The reader skips a table that it does not know.
                var tables = game.Served[Tables(Newer)] = [.. game.Served[Tables(Newer)]];
                // The first letter goes up by one, which turns "windows" into "xindows" and keeps
                // the length of the file.
                tables[tables.AsSpan().IndexOf("windows"u8)]++;
                break;
        }

        game.Start();
        // The root is tested first because Played looks up its service through it and would throw
        // while there is none.
        game.StepUntil(() => Context.root is not null && Played == Newer);
        // The other faults lie in the served files; this one has to be raised by hand once the
        // release is loaded.
        if (fault == "a step of the start throws")
        {
            game.StepUntil(() => IsDeployLoaded);
            Service<ContentLoaderModel>().Guard(() => throw new InvalidOperationException(fault));
        }

        game.StepUntil(() => Context.root is not null && Played == Packaged && IsStartWindowOpen);
        Assert.Equal(1, LoadingProgress);

        // With the server gone, only the package and the cache are left, so this start shows that
        // the failed release is not taken up again.
        game.StopServer();
        game.Play();
        Assert.Equal((Packaged, true), (Played, IsStartWindowOpen));
    }

    [Theory]
    [InlineData("quarn_levels", "half")]
    [InlineData("quarn_levels", "one wrong byte")]
    [InlineData("_en.amf3", "half")]
    [InlineData("_en.amf3", "a login page")]
    [InlineData("_en.amf3", "far too long")]
    public void ADamagedFileCountsAsMissingUntilItIsMended(string name, string damage)
    {
        var path = game.Served.Keys.First(path => path.Contains(name));
        var sound = game.Served[path];
        // Each case builds a new array, so the sound bytes stay intact for the second half. One
        // wrong byte at the end keeps the length, so a check of the size alone would not notice
        // it.
        game.Served[path] = damage switch
        {
            "half" => sound[..(sound.Length / 2)],
            "one wrong byte" => [.. sound[..^1], (byte)(sound[^1] + 1)],
            "far too long" => [.. sound, .. new byte[4_000_000]],
            _ => "<html>Please log in</html>"u8.ToArray(),
        };
        game.Play();
        Assert.Equal(Packaged, Played);

        game.Served[path] = sound;
        game.Play();
        Assert.Equal(Newer, Played);
    }

    [Fact]
    public void OnASlowLineThePackageIsPlayedWhileTheReleaseArrives()
    {
        // The slow ending is the whole path of one level, so the other files arrive at once and
        // only this one waits for the line.
        var line = new TaskCompletionSource();
        (game.SlowEnding, game.SlowUntil) = (game.Served.Keys.First(path => path.Contains("quarn_levels")), line.Task);

        // As if the clock were behind: what has arrived looks older than the package.
        game.DatePackage(4000000000);
        game.Start();
        game.StepUntil(() => game.Requests.Contains(game.SlowEnding));

        // The minute passes in one frame: on a busy machine, many short ones without a byte would end the download.
        game.Host.Step(1, 61);
        game.StepUntil(() => IsStartWindowOpen);
        Assert.Equal((Packaged, 1), (Played, LoadingProgress));

        line.SetResult();
        // The server stops as soon as the tables are cached. The next start can play the release
        // only if its other files were there by then.
        game.StepUntil(() => File.Exists(Service<FilesManagerModel>().GetCachedPath(Tables(Newer))));
        game.StopServer();
        game.Play();
        Assert.Equal(Newer, Played);
    }

    [Fact]
    public void AVersionThatOnlyTricklesInHoldsNobodyUp()
    {
        game.Serve(Naming(Newer) + new string(' ', 10000));
        (game.SlowEnding, game.SlowUntil) = ("versions.info", new TaskCompletionSource().Task);
        game.Start();
        // The bound is 200 frames instead of the 1500 that the installation's own wait allows, as
        // the line never gets faster.
        Assert.True(game.Host.StepUntil(() => Context.root is not null && IsStartWindowOpen, maxFrames: 200, seconds: 0.4f));
        Assert.Equal(Packaged, Played);
    }

    [Fact]
    public void AReleaseThatDoesNotFitOnTheDiskGivesWayToThePackage()
    {
        game.Start();
        game.StepUntil(() => Context.root is not null && Played == Newer);
        // The failure is raised once the release has been chosen but before the start window
        // opens.
        IOUtils.TryOperation(() => throw new IOException("The disk is full."));
        game.StepUntil(() => Context.root is not null && IsStartWindowOpen);
        Assert.Equal(Packaged, Played);
    }

    [Fact]
    public void ALevelThatIsDownloadedLateComesBehindTheLoadingScreen()
    {
        // The bundle moves from the package to the server under the same relative path, while the
        // game from the constructor is still running.
        var file = Bundle(game.Package, "quarn_levels", "two_gates");
        game.Served[Path.GetRelativePath(game.Package, file)] = File.ReadAllBytes(file);
        File.Delete(file);
        Service<QuarnLevelsProvider>().LoadQuarnLevel(1);
        game.Host.Step(1);
        Assert.True(LoadingStatusChangedEvent.IsLoading);
        game.StepUntil(() => IsStartWindowOpen && Scenes.Active.Name == "two_gates");
    }
}
