/*
 * Runs the game's content loading on an Installation of its own, whose package a test may damage
 * before Start. Start begins a run, StepUntil and StepUntilPlaying carry it through the load
 * steps, and the tests then read rows, texts, log lines and reports. A second Start on the same
 * installation keeps the chosen settings, while LoadPermanent rebuilds the content within a
 * running game. WithRelease sets a static flag for the tests of the local patch and restores it.
 */
using System.Text;
using System.Text.RegularExpressions;
using GameSettingsCommon;
using Inventory;
using ObrelEngine;
using QuarnGameContent;
using SaveSystem;
using static Quarn.Game.Tests.Content.Installation;

namespace Quarn.Game.Tests.Content;

/// <summary>The game loads the content that it has come with.</summary>
public sealed class DeployTests : IDisposable
{
    /// <summary>
    /// Mixes good and bad input: speed_of_light is a field that its row does not have, "null"
    /// removes row 2, is_hard has to read 1 as true, quest 900 comes before 9, and the date must
    /// stay a string.
    /// </summary>
    private const string Patch = """
        {
          "version": "test",
          "quarn_player_level_settings": {"1": {"speed_of_light": 1, "points_for_upgrade": 20000001}, "2": "null"},
          "money": {"1": {"is_hard": 1}},
          "quarn_levels": {"77": {"id": 77, "name": "2026-01-02T03:04:05"}},
          "quarn_quest_settings": {"900": {"id": 900, "level": 77, "quest_type": "1"}, "9": {"level": 77}},
          "scenes": {"Awake": {"LogReporter": {"Name": "Patched"}}}
        }
        """;

    private readonly Installation game = new();

    /// <summary>
    /// Read anew at each use, because LoadPermanent replaces the content; a test that needs the old
    /// one must keep it in a local.
    /// </summary>
    private static global::Content Content => Permanent.content!;

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheStepsRunInTheirOrderAndLeaveUsableContent(bool besideMainThread)
    {
        game.Start();
        game.StepUntil(() => Context.root is not null);
        // Set once the root context exists and before the load has finished, so that the same
        // order is checked with and without parsing beside the main thread.
        DeployLoaderDeveloperSettings.asyncDeployParsing = besideMainThread;
        var raised = 0;
        Permanent.events.Subscribe<DeployLoaded>(() => raised++);
        game.StepUntil(() => IsDeployLoaded);

        string[] steps =
        [
            "AssetsModelStartTask", "LoadVersionTask", "CheckMaintenanceTask", "LoadDeployTask", "LoadLocaleDeployTask", "DeserializeStreamDeployTask",
            "LoadDeployBundlesTask", "LoadLocalPatchTask", "RaiseDeployDeserialized", "BindSettingsAndContentTask", "UpdateOnlineFlags", "ClearDeployTask", "RaiseDeployLoaded",
        ];
        var started = GameRun.Lines().Select(line => Regex.Match(line, @"Load deploy Start Task .*\b(\w+)$").Groups[1].Value);
        // Lines that do not match give an empty name and drop out here, as do the two waiting
        // tasks, so only the order of the working steps is compared.
        Assert.Equal(steps, started.Where(step => step is not ("" or "WaitFramesTask" or "WaitLoadFramesTask")));
        Assert.Contains(GameRun.Lines(), line => Regex.IsMatch(line, @"Found \d{3,} contents fabrics\.$"));

        game.Host.StepUntilPlaying();
        Assert.Equal(1, raised);
        var level = Content.Get<QuarnLevelsEntry>(1)!;
        // The way from the level to its first quest and back must lead to the same row object, not
        // to an equal copy.
        Assert.Same(level, level.QuarnQuestSettings.Item(0).Level.Entry);
        Assert.NotNull(ContentLink<IItemEntry>.New(Content.GetMap<ItemEntry>().Keys.First()).Entry);
        Assert.True(Content.TryGetSettings<SaveSystemSettingsEntry>(out _));
        Assert.Empty(game.Reports);
    }

    [Theory]
    [InlineData("tables", "cut")]
    [InlineData("texts", "cut")]
    [InlineData("texts", "missing")]
    public void ADamagedFileIsReportedOnceAndTheGameLoads(string kind, string damage)
    {
        var name = kind == "tables" ? Tables(Packaged) : Texts(Packaged);
        var path = Path.Combine(game.Package, name);
        // Three bytes off the end leave a file that is there but incomplete; the texts are also
        // tried with no file at all.
        if (damage == "cut")
            AtomicFile.Write(path, File.ReadAllBytes(path).AsSpan(..^3));
        else
            File.Delete(path);

        game.Start();
        game.Host.StepUntilPlaying();
        Assert.Single(game.Reports, report => $"{report.title} {report.data}".Contains(name));
    }

    [Fact]
    public void TablesThatEndBeforeTheLevelsLeaveAWordOnTheLoadingScreen()
    {
        var path = Path.Combine(game.Package, Tables(Packaged));
        var whole = File.ReadAllBytes(path);
        // Cut just before the first mention of quarn_levels, so that what comes ahead of it is
        // whole and the levels are missing.
        AtomicFile.Write(path, whole.AsSpan(0, whole.AsSpan().IndexOf("quarn_levels"u8)));
        game.Start();
        game.StepUntil(GameRun.AsksForConsent);
        game.Host.ClickWhenStill("Consent/Sheet/Accept");
        game.Host.ClickWhenStill("Consent/Sheet/Continue");
        game.StepUntil(() => ShownTexts().Contains(Localisation.Get("Quarn_NoLevel")));
    }

    [Fact]
    public void WithoutAnyContentTheGameSaysSoAndCanBeClosed()
    {
        Directory.Delete(game.Package, recursive: true);
        game.Start();
        game.Host.Step(60);

        Assert.False(IsDeployLoaded);
        Assert.Contains(game.Reports, report => report.key == ExcMap.UNABLE_TO_CHECK_VERSION);
        Assert.Contains(TextsIn("en")["UI_NoContent"], ShownTexts());
        Assert.Equal(0, game.Host.Quit());
    }

    /// <summary>
    /// The second value is the language expected after the restart: a name that has no texts, such
    /// as ../x, falls back to en.
    /// </summary>
    [Theory]
    [InlineData("ru", "ru")]
    [InlineData("../x", "en")]
    public void AChosenLanguageComesWithTheNextStart(string chosen, string used)
    {
        var texts = TextsIn(used);
        game.Start();
        game.Host.StepUntilPlaying();
        Service<GameSettingsManager>().SetValue(GameSettings.Lang, chosen);
        // The running game keeps its English texts; the choice takes effect with the Start below.
        Assert.Equal(TextsIn("en")["quest_panel_label"], Localisation.Get("quest_panel_label"));

        game.Start();
        game.StepUntil(() => Context.root is not null && Localisation.LangSettled.IsCompleted);
        game.Host.Step();
        // The loading screen must already use the new language, before the game is playing.
        Assert.Contains(ShownTexts(), text => text.StartsWith(texts["UI_Loading"]));
        game.Host.StepUntilPlaying();
        Assert.Equal(used, Localisation.Lang);
        Assert.Equal(texts["quest_panel_label"], Localisation.Get("quest_panel_label"));
        Assert.Equal(texts["game_settings.title.1"], Service<GameSettingsManager>().GetSetting(GameSettings.Lang)!.Entry!.Title);
        Assert.Empty(game.Reports);
    }

    [Fact]
    public void TheLettersOfALanguageAreDrawnBeforeAnyTextShowsThem()
    {
        game.Start();
        game.Host.StepUntilPlaying();
        Service<GameSettingsManager>().SetValue(GameSettings.Lang, "ru");
        game.Start();
        game.Host.StepUntilPlaying();

        // Some are in texts that no screen has shown yet.
        Assert.All(string.Concat(TextsIn("ru").Values).Where(char.IsLetter).Distinct(), letter => Assert.True(Font.IsPrepared(new Rune(letter))));
    }

    [Fact]
    public void ALocalPatchChangesRowsAndTheSceneDespiteOneWrongField() => WithRelease(false, () =>
    {
        game.Load(Patch);

        Assert.Equal(20000001, Content.Get<QuarnPlayerLevelSettingsEntry>(1)!.PointsForUpgrade);
        Assert.Null(Content.Get<QuarnPlayerLevelSettingsEntry>(2));
        Assert.True(Content.Get<MoneyContent.MoneyEntry>(1)!.IsHardBool);
        var added = Content.Get<QuarnLevelsEntry>(77)!;
        Assert.Equal("2026-01-02T03:04:05", added.Name);
        // In the order of their ids, though the patch names 900 first.
        Assert.Equal([9, 900], added.QuarnQuestSettings.Select(quest => quest.Id));
        Assert.Equal(1, added.QuarnQuestSettings.Item(1).QuestType.Entry!.Id);
        Assert.NotNull(Scenes.Find("Patched"));
        // The unknown field costs one report and nothing else: points_for_upgrade, which follows
        // it in the same row, has been applied.
        Assert.Contains("unknown prop SpeedOfLight", Assert.Single(game.Reports).exc!.Message);
        game.Host.StepUntilPlaying();
    });

    [Fact]
    public void AReleaseBuildIgnoresTheLocalPatch() => WithRelease(true, () =>
    {
        game.Load(Patch);
        Assert.Null(Content.Get<QuarnLevelsEntry>(77));
    });

    [Fact]
    public void PermanentBuiltAnewHasNothingOfTheOldDeploy()
    {
        game.Start();
        game.Host.StepUntilPlaying();
        ContentLink<QuarnLevelsEntry> link = 1;
        var oldRow = link.Entry;
        var text = Localisation.Get("quest_panel_label");
        ContentMap.SetLocale("lang_texts", null, "quest_panel_label", "old");

        Scenes.FindFirst<Executor>()!.LoadPermanent();
        // The link outlives the content: it finds no row until the next load, and then the new
        // one.
        Assert.Null(link.Entry);
        Assert.False(Localisation.TryGet("quest_panel_label", out _));

        game.Host.StepUntilPlaying();
        Assert.NotSame(oldRow, link.Entry);
        Assert.Same(Content.Get<QuarnLevelsEntry>(1), link.Entry);
        Assert.Equal(text, Localisation.Get("quest_panel_label"));
        Assert.Empty(game.Reports);
    }

    [Fact]
    public void ReadingBesideTheMainThreadIsGivenUpWithItsContext()
    {
        game.Start();
        game.StepUntil(() => Context.root is not null);
        DeployLoaderDeveloperSettings.asyncDeployParsing = true;
        game.StepUntil(() => GameRun.Lines().Any(line => line.EndsWith("contents fabrics.")));
        var abandoned = Content;

        Scenes.FindFirst<Executor>()!.LoadPermanent();
        game.Host.StepUntilPlaying();
        // The reading that was given up must not have filled the old content later on, while the
        // new load ran to its end.
        Assert.Empty(abandoned.tables);
        Assert.Empty(game.Reports);
    }

    private static void WithRelease(bool release, Action test)
    {
        var before = CompileConstants.RELEASE;
        CompileConstants.RELEASE = release;
        try
        {
            test();
        }
        finally
        {
            // The flag is static and would otherwise reach later tests, also when this one fails.
            CompileConstants.RELEASE = before;
        }
    }
}
