/*
 * Checks which deploy the game plays, given what the server answers, what the cache holds and
 * whether an earlier check left its note. Without the note a start plays the local deploy and
 * looks for a newer one in the background; MarkOutdated starts the game to write the note, so the
 * Load or Play after it fetches at once. Most outcomes are read from the played version, from
 * whether it counts as current, and from whether the served texts are shown. The cache outlives
 * the starts within a test, but each test has an installation of its own.
 */
using GameSettingsCommon;
using ObrelEngine;
using ObrelEngine.Infrastructure;
using ObrelEngine.Infrastructure.FileSystem;
using Quarn.ContentBuilder.Packages;
using static Quarn.Game.Tests.Content.Installation;

namespace Quarn.Game.Tests.Content;

/// <summary>Which deploy is played when the game has a server.</summary>
public sealed class VersionTests : IDisposable
{
    private static readonly string Newest = VersionUtil.UpMinor(Newer);

    private readonly Installation game = new();

    /// <summary>
    /// The served English file holds the package's Russian texts, so in an English game this is
    /// true only if the texts came from the server.
    /// </summary>
    private static bool ShowsServedTexts => Localisation.Get("UI_GDPR_Title") == TextsIn("ru")["UI_GDPR_Title"];

    public void Dispose() => game.Dispose();

    [Fact]
    public void ANewerDeployIsFoundInTheBackgroundLoadedAtTheNextStartAndKept()
    {
        game.ServeDeploy(Newer);
        game.Load();
        game.AwaitCheck();
        Assert.Equal((Packaged, false, false), (Played, IsCurrent, ShowsServedTexts));
        // The first start asks for the version alone; tables and texts are left to the next start.
        Assert.Equal(["versions.info"], game.Requests);

        game.Load();
        Assert.Equal((Newer, true, true), (Played, IsCurrent, ShowsServedTexts));

        // This start has only the cache, and the check that fails for want of a server must not
        // make the deploy count as outdated.
        game.StopServer();
        game.Load();
        game.AwaitCheck();
        Assert.Equal((Newer, true, true), (Played, IsCurrent, ShowsServedTexts));
    }

    [Theory]
    [InlineData(null)]
    [InlineData("<html>Please log in</html>")]
    [InlineData("null")]
    [InlineData("{}")]
    [InlineData("""{"deploy": "../../x", "deploy_min": "../../x"}""")]
    [InlineData("""{"deploy": "9.9.9/../../../../x", "deploy_min": "9.9.9\n"}""")]
    public void WithoutASoundAnswerTheLocalDeployIsPlayed(string? answer)
    {
        // With null the version file is not served, so the game gets a 404.
        game.Serve(answer);
        game.MarkOutdated();
        game.Load();

        Assert.Equal((Packaged, false), (Played, IsCurrent));
        Assert.Empty(game.Reports);
        // No path made from the answer may be requested, so the odd versions must be turned down
        // before a request is built from them.
        Assert.All(game.Requests, path => Assert.Equal("versions.info", path));
        // The parent of the data folder is the whole installation, so a table or text file written
        // beside the data folder is found as well.
        Assert.DoesNotContain(Directory.GetFiles(Path.GetDirectoryName(game.Data)!, "*.amf3", SearchOption.AllDirectories), path => !path.StartsWith(game.Package));
    }

    [Fact]
    public void AnAnswerOfAMillionCharactersIsNotEvenParsed()
    {
        game.ServeDeploy(Newer);
        // Replaces the short answer that ServeDeploy has just set. Trailing spaces leave the JSON
        // valid and the deploy can be had, so only the length can be the reason to refuse it.
        game.Serve(Naming(Newer) + new string(' ', 1_000_000));
        game.MarkOutdated();
        game.Load();
        Assert.Equal((Packaged, false), (Played, IsCurrent));
    }

    [Theory]
    [InlineData(null)]
    [InlineData("<html>Please log in</html>")]
    [InlineData("\n<html>Please log in</html>")]
    [InlineData("\n\v\u0001")]
    public void TablesThatCannotBeHadLeadBackToTheLocalDeploy(string? tables)
    {
        game.ServeDeploy(Newer);
        game.Served.TryRemove(Tables(Newer), out _);
        // The last case becomes the bytes 0x0A 0x0B 0x01, the head of an object with nothing after
        // it; the one before it shares only the first byte with such a head.
        if (tables is not null)
            game.Served[Tables(Newer)] = System.Text.Encoding.UTF8.GetBytes(tables);
        game.MarkOutdated();
        game.Load();
        game.AwaitCheck();

        Assert.Equal((Packaged, false, false), (Played, IsCurrent, ShowsServedTexts));
        Assert.NotEmpty(Permanent.content!.tables);
        // Tables left in the cache could be picked up by a later start.
        Assert.False(File.Exists(Service<FilesManagerModel>().GetCachedPath(Tables(Newer))));
    }

    [Fact]
    public void TablesMayComeAsAnArrayWithNamedMembers()
    {
        game.ServeDeploy(Newer);

        // The heads of an anonymous dynamic object and of an array without dense elements; the members follow in the same form.
        game.Served[Tables(Newer)] = [0x09, 0x01, .. game.Served[Tables(Newer)][3..]];
        game.MarkOutdated();
        game.Load();
        Assert.Equal((Newer, true), (Played, IsCurrent));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(365)]
    public void TheDeployThatTheServerNamedLastStaysInPlayWhateverTheClockSays(int daysAhead)
    {
        // The second step goes back from Newest to Newer, so the higher version must not win over
        // the one that the server names.
        foreach (var version in (string[])[Newest, Newer, Newest, VersionUtil.UpMinor(Newest)])
        {
            game.ServeDeploy(version);
            game.MarkOutdated();
            game.Load();
            Assert.Equal(version, Played);
            game.Load();
            game.AwaitCheck();
            Assert.Equal((version, true), (Played, IsCurrent));

            // As if the clock had been ahead until now.
            var tables = Service<FilesManagerModel>().GetCachedPath(Tables(version));
            // With 365 days the tables of this round look a year newer than those fetched in the
            // next, so a choice by file date would pick the wrong deploy.
            File.SetLastWriteTimeUtc(tables, File.GetLastWriteTimeUtc(tables).AddDays(daysAhead));
        }
    }

    /// <summary>Deleted tables come back in each frame, as if they could not be deleted.</summary>
    [Fact]
    public void NoDeployIsTriedTwiceInAStart()
    {
        FetchNewerAndNewest();

        game.StopServer();
        // The cache paths are taken now, while the game that knows them is still running.
        var model = Service<FilesManagerModel>();
        string[] cached = [model.GetCachedPath(Tables(Newer)), model.GetCachedPath(Tables(Newest))];
        var tables = File.ReadAllBytes(cached[0]);
        // ServeDeploy offers only tables and texts, so both cached deploys rely on the package for
        // their levels, and without this bundle neither is whole.
        File.Delete(Bundle(game.Package, "quarn_levels", "two_gates"));
        game.Start();
        // The condition runs between frames and puts the tables back each time. The start must
        // therefore remember by itself which deploys have failed, or it would try them until the
        // frame limit.
        game.StepUntil(() =>
        {
            foreach (var path in cached)
                File.WriteAllBytes(path, tables);
            return IsDeployLoaded;
        });
        Assert.Equal(Packaged, Played);
    }

    [Fact]
    public void TwoFailuresInOneStartLeaveOneDeployOnly()
    {
        FetchNewerAndNewest();

        // No frame runs between the two failures, so both concern Newest. The second must not cost
        // the game Newer as well, which is next in the cache.
        for (var failure = 0; failure < 2; failure++)
            Service<ContentLoaderModel>().Guard(() => throw new InvalidOperationException("a step of the start"));
        game.StepUntil(() => Context.root is not null && Played != Newest && IsDeployLoaded);
        Assert.Equal(Newer, Played);
    }

    [Theory]
    [InlineData("cut")]
    [InlineData("the language file")]
    [InlineData("one empty table")]
    [InlineData("no active level")]
    public void DamagedTablesGiveWayToThePackageAndAreFetchedAnewAtTheNextStart(string damage)
    {
        game.ServeDeploy(Newer);
        var sound = game.Served[Tables(Newer)];
        // The cut file ends too early, while the language file can be read but holds texts in
        // place of tables. The last two are well-formed tables that lack what the game needs.
        game.Served[Tables(Newer)] = damage switch
        {
            "cut" => sound[..(sound.Length / 3)],
            "the language file" => game.Served[Texts(Newer)],
            "one empty table" => OneTable("money"),
            _ => OneTable("quarn_levels", new Dictionary<string, object> { ["id"] = 1, ["bundle"] = "two_gates" }),
        };
        game.MarkOutdated();
        game.Play();
        game.AwaitCheck();
        Assert.Equal((Packaged, false, false), (Played, IsCurrent, ShowsServedTexts));
        Assert.False(File.Exists(Service<FilesManagerModel>().GetCachedPath(Tables(Newer))));

        // No note is set by hand here: what the failed start and its check left behind must be
        // enough to fetch the mended tables.
        game.Served[Tables(Newer)] = sound;
        game.Load();
        Assert.Equal((Newer, true), (Played, IsCurrent));
        Assert.DoesNotContain(game.Reports, report => report.key == ExcMap.CONTENT_CORRUPT_GRAPHICS);
    }

    [Fact]
    public void ALanguageFileWithoutAnyTextGivesWayToThePackageAndLeavesTheCache()
    {
        game.ServeDeploy(Newer);
        // The two-byte head of an array, followed at once by the byte that ends its members.
        game.Served[Texts(Newer)] = [0x09, 0x01, 0x01];
        game.MarkOutdated();
        game.Load();
        Assert.Equal(TextsIn("en")["Quarn_StartGame"], Localisation.Get("Quarn_StartGame"));
        Assert.False(File.Exists(Service<FilesManagerModel>().GetCachedPath(Texts(Newer))));
    }

    [Theory]
    [InlineData("gone")]
    [InlineData("slow")]
    public void ALanguageThatTheCachedDeployLacksComesFromThePackage(string server)
    {
        game.ServeDeploy(Newer);
        game.MarkOutdated();
        game.Play();
        Service<GameSettingsManager>().SetValue(GameSettings.Lang, "ru");

        if (server == "gone")
            game.StopServer();
        // The Russian file is on offer, but its line never gets faster; in the case "gone" the
        // server has stopped and this has no effect.
        game.Served[Texts(Newer, "ru")] = new byte[10000];
        (game.SlowEnding, game.SlowUntil) = ("_ru.amf3", new TaskCompletionSource().Task);
        game.Start();
        Assert.True(game.Host.StepUntil(() => IsDeployLoaded, maxFrames: 200, seconds: 0.4f));
        // The version stays that of the cache while the texts are the package's, so a lacking
        // language does not cost the player the newer deploy.
        Assert.Equal((Newer, "ru", TextsIn("ru")["Quarn_StartGame"]), (Played, Localisation.Lang, Localisation.Get("Quarn_StartGame")));
    }

    [Fact]
    public void WithoutAPackageTheServerGivesTheDeployWhichStaysEvenIfItIsNotWhole()
    {
        game.RemovePackage();
        // RemovePackage deletes only the list of files, and the bundles stay. With this one gone
        // too the deploy is not whole, but there is no package to give way to.
        File.Delete(Bundle(game.Package, "quarn_levels", "two_gates"));
        game.ServeDeploy(Newer);
        game.Load();
        Assert.Equal((Newer, true), (Played, ShowsServedTexts));

        game.StopServer();
        game.Load();
        Assert.Equal((Newer, true), (Played, ShowsServedTexts));
    }

    [Fact]
    public void WithoutAnAddressNothingIsAskedAndTheNoteStays()
    {
        game.MarkOutdated();
        game.Load();
        // No server was set up, so the check must already be over when the deploy has loaded,
        // without any wait for it.
        Assert.Equal((Packaged, false, false), (Played, IsCurrent, Service<OnlineChecker>().IsChecking));
        Assert.Empty(game.Reports);
    }

    [Theory]
    [InlineData("\"build_min\": \"10.0.0\"", true)]
    [InlineData("\"build_min\": \"99.0.0\"", false)]
    [InlineData("\"maintenance\": 1", false)]
    [InlineData("\"maintenance_test\": 1", true)]
    public void TheServerCanStopTheStart(string demand, bool loads)
    {
        game.Serve(Demanding(demand));
        game.MarkOutdated();
        game.Start();
        // The answer must have been read first; otherwise a start that is merely waiting for it
        // would look like one that was stopped.
        game.StepUntil(() => Context.root is not null && Service<VersionModel>().VersionInfo is not null);
        Assert.Equal(loads, game.Host.StepUntil(() => IsDeployLoaded, 30));
    }

    [Theory]
    [InlineData(null)]
    [InlineData("\"maintenance\": 1")]
    public void ACheckThatGetsNowhereEndsAndHoldsUpNothing(string? demand)
    {
        game.Serve(demand is null ? null : Demanding(demand));
        game.Load();
        game.Host.StepUntilPlaying();
        // Play has begun and the check is still running, which shows that the game did not wait
        // for it.
        if (demand is null)
            Assert.True(Service<OnlineChecker>().IsChecking, "The game's files have waited for the check.");
        game.AwaitCheck();
        Assert.True(IsCurrent);

        var asked = game.Requests.Count();
        // The return of focus sets off another check, which shows in further requests to the
        // server.
        Permanent.events.Invoke<HasFocusChanged>();
        game.AwaitCheck();
        Assert.True(game.Requests.Count() > asked);
    }

    /// <summary>
    /// Leaves both deploys in the cache and Newest in play; the order matters, since the one named
    /// last is the one played.
    /// </summary>
    private void FetchNewerAndNewest()
    {
        foreach (var version in (string[])[Newer, Newest])
        {
            game.ServeDeploy(version);
            game.MarkOutdated();
            game.Load();
        }
    }

    /// <summary>
    /// Writes a readable tables file that holds a single table; without rows, that table is empty.
    /// </summary>
    private static byte[] OneTable(string key, params List<Dictionary<string, object>> rows) =>
        TablesFile.Write(ContentPackage.Schema, new Dictionary<string, List<Dictionary<string, object>>> { [key] = rows });

    // The rows before it are those of another platform and of one particular build.
    private static string Demanding(string demand)
    {
        var ours = $"\"pf\": \"{CompileConstants.PLATFORM}\", \"bid\": \"{ApplicationIdentifierUtils.GetIdentifier()}\"";
        // It names the packaged deploy, so only the demand can affect the start. The first two
        // entries are under maintenance and must be passed over: if either applied, the demand
        // "build_min" 10.0.0 would stop a start that is expected to load.
        return Naming(Packaged, $$""", "bundle_builds": [{"pf": "OTHER", "maintenance": 1}, { {{ours}}, "build": "3.0.0", "maintenance": 1}, { {{ours}}, {{demand}} }]""");
    }
}
