/*
 * Runs the whole content builder on real folders and checks what lands in the output: equal bytes
 * for equal sources, new products only where a change reaches, and nothing from a failed build.
 * Each test edits an in-memory ContentCopy; Run saves it to SourceFolder, builds into OutputFolder
 * and insists on no problems. Hashes pictures the output so that two states can be compared. Tests
 * of faulty content call Build.Run or Make themselves, because Run would stop them at the first
 * problem.
 */
using System.Globalization;
using Quarn.ContentBuilder;
using Quarn.ContentBuilder.Pipeline;
using Quarn.ContentBuilder.Tables;
using Quarn.Game.Tests.Content;
using QuarnGameContent;

namespace Quarn.Game.Tests.Builder;

public sealed class BuildTests : IDisposable
{
    /// <summary>
    /// Six thumpers stand about 2.8 from the base at [0, 0], one every 60 degrees (for "b", the
    /// root of 1.4² + 2.4² is 2.78), so the ring has no gap to walk through.
    /// </summary>
    private const string RingAroundTheBase = """
        levels/first_ring.json base=[0, 0]; levels/first_ring.json buildings={
          "left": ["thumper", 2.8, 0], "b": ["thumper", 1.4, 2.4], "c": ["thumper", -1.4, 2.4],
          "d": ["thumper", -2.8, 0], "e": ["thumper", -1.4, -2.4], "f": ["thumper", 1.4, -2.4]
        }
        """;

    /// <summary>
    /// Must hold no comma and no "; ": Change writes the cell without quotes, so a comma would
    /// split the row, and "; " would begin another change.
    /// </summary>
    private const string TooLong = "Глотайте всех врагов и не давайте им подойти к базе ни с одной из сторон ни на один шаг и никогда больше и даже после этого не останавливайтесь " +
        "и глотайте их снова и снова пока не останется ни одного врага ни у ворот ни у стены ни у самой базы";

    private static readonly string Tables = Installation.Tables(Installation.Packaged);

    /// <summary>
    /// xUnit creates the class anew for each test, so no test meets the folder or the edits of
    /// another.
    /// </summary>
    private readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("quarn-build-");
    private readonly ContentCopy content = new();

    private string SourceFolder => Path.Combine(folder.FullName, "content");

    /// <summary>
    /// Lies beside SourceFolder and not in it, because ContentCopy.Save deletes the source folder
    /// before it writes.
    /// </summary>
    private string OutputFolder => Path.Combine(folder.FullName, "output");

    public void Dispose() => folder.Delete(recursive: true);

    [Fact]
    public void TwoCleanBuildsGiveTheSameBytesWhateverTheMachinesLanguage()
    {
        Run();
        var first = Hashes();
        // With the old output in place the second run would find nothing to make, and the
        // comparison would prove nothing.
        Directory.Delete(OutputFolder, recursive: true);
        var culture = CultureInfo.CurrentCulture;
        // Russian writes 7.75 as 7,75, so a number formatted in the machine's culture would change
        // the bytes.
        CultureInfo.CurrentCulture = new CultureInfo("ru-RU");
        try
        {
            Run();
        }
        finally
        {
            CultureInfo.CurrentCulture = culture;
        }

        Assert.Equal(first, Hashes());
    }

    [Fact]
    public void OnlyWhatAChangeReachesIsMadeAgainAndTheGameStartsWithIt()
    {
        Run();
        // Save has just written all sources again with equal bytes, so new file times alone must
        // not cause work.
        Assert.Empty(Run().Made);

        content.Change("quarn_player_settings 1 camera_zoom_time=7.75");
        var build = Run();
        Assert.Equal([Tables], build.Made.Select(product => product.Output.Path));
        // The first set is the limit: AssetsModel.txt may be written again but does not have to
        // be.
        Assert.Subset(new HashSet<string> { Tables, "AssetsModel.txt" }, build.Written.ToHashSet());

        content.Change("models/thumper_2.json colours=\"enemy\"");
        var holders = content.Files.Paths.Where(path => path.StartsWith("levels/") && content[path].Contains("\"thumper\"")).Select(Path.GetFileNameWithoutExtension);
        // Only the length of the sample ending counts: 24 characters are cut off, which leaves the
        // level's name.
        Assert.Equal(holders.Order(), Run().Written.Where(path => path.StartsWith("content/")).Select(path => Path.GetFileName(path)[..^"_12345678_123456.qbundle".Length]).Order());

        using var host = new HeadlessHost(new HostOptions { GameAssemblies = [typeof(Context).Assembly], ContentFolder = OutputFolder, FirstScene = "Awake" });
        Assert.True(host.StepUntil(() => ContentMap.findEntryMap != null, maxFrames: 600));
        // 7.75 is exact in binary, so the float can be compared without a tolerance.
        Assert.Equal(7.75f, ((ContentLink<QuarnPlayerSettingsEntry>)1).Entry!.CameraZoomTime);
        var source = new Sources(content.Files).Tables.Rows("quarn_enemy_spawner_settings").First();
        var wave = ((ContentLink<QuarnEnemySpawnerSettingsEntry>)source.Id).Entry!;
        Assert.Equal((source.Link("mob")!.Key, source.Float("spawn_radius")), (wave.Mob.Entry!.AdminTitle, wave.SpawnRadius));
    }

    [Fact]
    public void AFailedCheckLeavesTheLastGoodOutputAndFailsAgainUntilItIsMended()
    {
        Run();
        var good = Hashes();
        // The camera change is valid and waits beside the broken effect. It is saved directly
        // because Run accepts no problem.
        content.Change("quarn_player_settings 1 camera_zoom_time=7.75; effects/built.json time=-1").Save(SourceFolder);

        Assert.True(Build.Run(SourceFolder, OutputFolder).Problems.HasErrors);
        // The second try shows that a failed check is not remembered as done.
        Assert.True(Build.Run(SourceFolder, OutputFolder).Problems.HasErrors);
        Assert.Equal(good, Hashes());

        content.Change("effects/built.json time=1");
        // The camera change arrives only now, so the failed builds did not record the tables as
        // made.
        Assert.Contains(Tables, Run().Written);
    }

    [Fact]
    public void WhatAKilledBuildLeftIsMendedAndOutputsWithoutSourceGo()
    {
        Run();
        var good = Hashes();
        // Three kinds of damage: wrong bytes, a stray file and a missing one. Hashes lists paths
        // too, so the stray file has to go as well.
        File.WriteAllText(Path.Combine(OutputFolder, Tables), "of a build that wrote no record");
        File.WriteAllText(Path.Combine(OutputFolder, "half.new"), "");
        File.Delete(Path.Combine(OutputFolder, "AssetsModel.txt"));
        Run();
        Assert.Equal(good, Hashes());

        content.Change($"release.json deploy=\"{Installation.Newer}\"");
        Run();
        Assert.Equal([Installation.Newer], Directory.GetDirectories(Path.Combine(OutputFolder, "prod/deploy")).Select(Path.GetFileName));
    }

    [Fact]
    public async Task ASecondBuildWaitsForTheFirst()
    {
        Task<OutputFolder> second;
        using (new OutputFolder(OutputFolder))
        {
            second = Task.Run(() => new OutputFolder(OutputFolder));
            // While the first folder is held, the delay of 200 ms has to finish before the second
            // constructor does.
            Assert.NotSame(second, await Task.WhenAny(second, Task.Delay(200)));
        }

        (await second).Dispose();
    }

    [Fact]
    public void HowATableIsWrittenDoesNotChangeWhatIsShipped()
    {
        byte[] plain = ShippedTables.Write(new Sources(content.Change("quarn_mob_items 1 item=trudge; quarn_mob_items 3 mob=lob").Files));
        // Names the row by id instead of key. The quoted cell comes last because each table change
        // reads the table again and drops needless quotes.
        content.Change("quarn_mob_items 1 item=1; quarn_mob_items 3 mob=\"lob\"");
        content["tables/quarn_mob_items.csv"] = "\uFEFF" + content["tables/quarn_mob_items.csv"].Replace("\n", "\r\n") + ",,\r\n";

        Assert.Empty(content.Check());
        Assert.Equal(plain, ShippedTables.Write(new Sources(content.Files)));
    }

    [Fact]
    public void TheServersOfThePlayersGameAreNeeded() =>
        Assert.Contains(content.Change("resources/ServerConfig.asset fields.Configs=[]").Make(), problem => problem.Text.Contains("ServerConfig has no entry \"Prod\""));

    /// <summary>
    /// Make is used because these cases cover making as well as the rules. Where a case contains
    /// \n, the faulty child stands on a line of its own, so a message at the parent's line would
    /// not pass.
    /// </summary>
    [Theory]
    [InlineData("resources/ServerConfig.asset fields.Config=[]", "error: … no stored field \"Config\"", "resources/ServerConfig.asset")]
    [InlineData("resources/DamageTextTween.json tweens[0].ease=\"OutQuark\"", "error: … OutQuark")]
    [InlineData("behaviours/melee.json root={ \"task\": \"Sequence\", \"children\": [\n{ \"task\": \"FindTask\" }] }", "error: … FindTask", "behaviours/melee.json root.children[0]")]
    [InlineData("behaviours/melee.json variables.spare=1", "no field uses the variable \"spare\"")]
    [InlineData("behaviours/melee.json root={ \"task\": \"Sequence\", \"children\": [\n{ \"task\": \"EnemyNavMeshMoveTask\", \"checkPlayerDistance\": 3, \"escapFromPlayereDistance\": 4 }] }",
        "warning: escapFromPlayereDistance is 4", "behaviours/melee.json root.children[0]")]
    [InlineData("behaviours/flanker.json root={ \"task\": \"NavMeshPatrolTask\", \"way\": [[0, 0, 0]] }; quarn_enemy_spawner_settings 1 mob=flanker; levels/first_ring.json base=[0, 0]",
        "[0, 0, 0] cannot be reached in first_ring")]
    [InlineData(RingAroundTheBase, "There is no way from enemy point 0 to \"Base\"", "levels/first_ring.json enemyPoints[0]")]
    [InlineData("quarn_enemy_spawner_settings 1 spawn_radius=99", "spawn_radius is 99, so enemies may appear where they cannot walk")]
    [InlineData("texts.csv Quarn_NextButton ru=" + TooLong, "warning: Quarn_NextButton: ru")]
    [InlineData("texts.csv tutorial_third_step ru=" + TooLong, "warning: tutorial_third_step: ru")]
    public void WhatTheGameCannotReadOrShowIsFound(string change, string words, string? place = null) => content.Change(change).AssertTold(content.Make(), words, place ?? change);

    private Build Run()
    {
        content.Save(SourceFolder);
        var build = Build.Run(SourceFolder, OutputFolder);
        // Advice counts too, so a warning fails the test.
        Assert.Empty(build.Problems.All);
        return build;
    }

    private string[] Hashes()
    {
        var files = SourceFiles.Read(OutputFolder);
        return [.. files.Paths.Select(path => $"{path} {SourceFiles.HashOf(files.Find(path))}")];
    }
}
