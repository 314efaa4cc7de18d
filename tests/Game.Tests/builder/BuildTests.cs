using System.Globalization;
using ObjectsInteractionsContentModule;
using Quarn.ContentBuilder;
using Quarn.ContentBuilder.Pipeline;
using Quarn.ContentBuilder.Tables;
using Quarn.Game.Tests.Content;
using QuarnGameContent;

namespace Quarn.Game.Tests.Builder;

public sealed class BuildTests : IDisposable
{
    private const string RingAroundTheBase = """
        "a": ["thumper", 2.5, 0.4], "b": ["thumper", 1.1, 2.8], "c": ["thumper", -1.7, 2.8],
        "d": ["thumper", -3.1, 0.4], "e": ["thumper", -1.7, -2], "f": ["thumper", 1.1, -2]
        """;

    private static readonly string Tables = Installation.Tables(Installation.Packaged);

    private readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("quarn-build-");
    private readonly ContentCopy content = new();

    private string SourceFolder => Path.Combine(folder.FullName, "content");

    private string OutputFolder => Path.Combine(folder.FullName, "output");

    public void Dispose() => folder.Delete(recursive: true);

    [Fact]
    public void TwoCleanBuildsGiveTheSameBytesWhateverTheMachinesLanguage()
    {
        Run();
        var first = Hashes();
        Directory.Delete(OutputFolder, recursive: true);
        var culture = CultureInfo.CurrentCulture;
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
        Assert.Empty(Run().Made);

        content.Change("interactive_objects 203 price=11");
        var build = Run();
        Assert.Equal([Tables], build.Made.Select(product => product.Output.Path));
        Assert.Subset(new HashSet<string> { Tables, "AssetsModel.txt" }, build.Written.ToHashSet());

        content.Change("models/thumper_2.json|\"own\"|\"moss\"");
        var holders = content.Files.Paths.Where(path => path.StartsWith("levels/") && content[path].Contains("\"thumper\"")).Select(Path.GetFileNameWithoutExtension);
        Assert.Equal(holders.Order(), Run().Written.Where(path => path.StartsWith("content/")).Select(path => Path.GetFileName(path)[..^"_12345678_123456.qbundle".Length]).Order());

        using var host = new HeadlessHost(new HostOptions { GameAssemblies = [typeof(Context).Assembly], ContentFolder = OutputFolder, FirstScene = "Awake" });
        Assert.True(host.StepUntil(() => ContentMap.findEntryMap != null, maxFrames: 600));
        Assert.Equal(11, ((ContentLink<InteractiveObjectsEntry>)203).Entry!.Price);
        var wave = ((ContentLink<QuarnEnemySpawnerSettingsEntry>)4).Entry!;
        Assert.Equal(("lob", 1.5f), (wave.Mob.Entry!.AdminTitle, wave.SpawnRadius));
    }

    [Fact]
    public void AFailedCheckLeavesTheLastGoodOutputAndFailsAgainUntilItIsMended()
    {
        Run();
        var good = Hashes();
        content.Change("interactive_objects 203 price=11; effects/built.json|\"time\"|\"tiem\"").Save(SourceFolder);

        Assert.True(Build.Run(SourceFolder, OutputFolder).Problems.HasErrors);
        Assert.True(Build.Run(SourceFolder, OutputFolder).Problems.HasErrors);
        Assert.Equal(good, Hashes());

        content.Change("effects/built.json|\"tiem\"|\"time\"");
        Assert.Contains(Tables, Run().Written);
    }

    [Fact]
    public void WhatAKilledBuildLeftIsMendedAndOutputsWithoutSourceGo()
    {
        Run();
        var good = Hashes();
        File.WriteAllText(Path.Combine(OutputFolder, Tables), "of a build that wrote no record");
        File.WriteAllText(Path.Combine(OutputFolder, "half.new"), "");
        File.Delete(Path.Combine(OutputFolder, "AssetsModel.txt"));
        Run();
        Assert.Equal(good, Hashes());

        content.Change($"release.json|\"{Installation.Packaged}\"|\"{Installation.Newer}\"");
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
            Assert.NotSame(second, await Task.WhenAny(second, Task.Delay(200)));
        }

        (await second).Dispose();
    }

    [Fact]
    public void HowATableIsWrittenDoesNotChangeWhatIsShipped()
    {
        byte[] plain = ShippedTables.Write(new Sources(content.Files));
        content.Change("quarn_mob_items 2 item=2; quarn_mob_items 3 mob=\"lob\"");
        content["tables/quarn_mob_items.csv"] = "\uFEFF" + content["tables/quarn_mob_items.csv"].Replace("\n", "\r\n") + ",,\r\n";

        Assert.Empty(content.Check());
        Assert.Equal(plain, ShippedTables.Write(new Sources(content.Files)));
    }

    [Theory]
    [InlineData("resources/ServerConfig.asset|\"Prod\"|\"prod\"", "has no entry \"Prod\"")]
    [InlineData("resources/ServerConfig.asset|\"Configs\"|\"Config\"", "content/resources/ServerConfig.asset(1): error")]
    [InlineData("resources/DamageTextTween.json|OutQuart|OutQuark", "content/resources/DamageTextTween.json(9): error")]
    [InlineData("behaviours/melee.json|FindTargetTask|FindTask", "content/behaviours/melee.json(6): error")]
    [InlineData("behaviours/melee.json|\"variables\": {|\"variables\": { \"spare\": 1,", "no field uses the variable \"spare\"")]
    [InlineData("behaviours/melee.json|Distance\": 2.2|Distance\": 4", "melee.json(9): warning: escapFromPlayereDistance is 4")]
    [InlineData("quarn_enemy_spawner_settings 1 mob=flanker; behaviours/flanker.json|\"way\": [|\"way\": [[-4, 0, 1.8], ", "[-4, 0, 1.8] cannot be reached in first_ring")]
    [InlineData("levels/first_ring.json|\"left\":|" + RingAroundTheBase + ", \"left\":", "There is no way from enemy point 0 to \"Base\"")]
    [InlineData("quarn_enemy_spawner_settings 1 spawn_radius=2.5", "spawn_radius is 2.5, so enemies may appear where they cannot walk")]
    [InlineData("texts.csv|,Дальше|,Дальше и дальше к следующему уровню", "warning: Quarn_NextButton: ru")]
    [InlineData("texts.csv|врагов! |врагов! Глотайте их всех и каждого и не давайте им подойти к базе ни с одной из сторон ни на один шаг и никогда больше и даже после этого не останавливайтесь", "warning: tutorial_third_step: ru")]
    public void WhatTheGameCannotReadOrShowIsFound(string change, string message) =>
        Assert.Contains(content.Change(change).Make(), problem => problem.ToString().Contains(message));

    private Build Run()
    {
        content.Save(SourceFolder);
        var build = Build.Run(SourceFolder, OutputFolder);
        Assert.Empty(build.Problems.All);
        return build;
    }

    private string[] Hashes()
    {
        var files = SourceFiles.Read(OutputFolder);
        return [.. files.Paths.Select(path => $"{path} {SourceFiles.HashOf(files.Find(path))}")];
    }
}
