using Quarn.ContentBuilder;
using Quarn.Game.Tests.Builder;
using Quarn.Game.Tests.Level;
using QuarnGameBase;
using QuarnGameContent;
using QuarnGameUI;
using Uimodule;
using static Quarn.Game.Tests.Playthrough;

namespace Quarn.Game.Tests.Flow;

public sealed class WholeRoadTests : IDisposable
{
    private const float OldestSaveSeconds = 7;

    private readonly string folder = Directory.CreateTempSubdirectory("quarn-road-").FullName;

    private string Data => Path.Combine(folder, "data");

    [Fact]
    public void FromTheConsentThroughAllLevelsAndBackToTheSecond()
    {
        int coins;
        using (var game = new Playthrough(Data))
        {
            game.AcceptTerms();
            AssertAtStart(game, "first_ring", coins: 0);
            PlayTutorial(game);
            AssertResult(game, isDefeat: false, coins: 10);

            game.GoOn();
            AssertAtStart(game, "two_gates", coins: 10);
            game.Click("Play");
            Assert.Equal((21, QuarnGameUiHudState.BuildingPhase), (game.Quest, HudStateChanged.current));
            game.Give(Moss, 8);
            game.SteerTo(game.Plot(201).Position);
            game.WaitUntil(() => game.Grade("left") == 1);
            game.WaitUntil(() => game.Quest == 22, seconds: 40);
            Assert.Equal(QuarnGameUiHudState.DefencePhase, HudStateChanged.current);
            game.LoseBase();
            AssertResult(game, isDefeat: true, coins: 10);

            game.GoOn();
            AssertAtStart(game, "two_gates", coins: 10);
            Assert.Equal(0, game.Grade("left"));
            var afterThreeLevels = Leftovers.Count(game);
            Assert.Equal([21, 22, 23, 24], QuestsWhileHoldingOut(game));
            coins = 10 + CoinsOfTheDead(game);
            AssertResult(game, isDefeat: false, coins);

            game.GoOn();
            AssertAtStart(game, "three_winds", coins);
            Assert.Equal(1, game.Grade("wall"));
            Assert.Equal([31, 32, 33, 34, 35], QuestsWhileHoldingOut(game));
            coins += CoinsOfTheDead(game);
            AssertResult(game, isDefeat: false, coins);

            var levels = new Sources(new ContentCopy().Files).Tables.Rows("quarn_levels").Where(level => level.Flag("is_active")).OrderBy(level => level.Int("order"));
            foreach (var level in levels.Skip(3))
            {
                game.GoOn();
                AssertAtStart(game, level["bundle"], coins);
                game.Click("Play");
                game.Win();
                AssertResult(game, isDefeat: false, coins);
            }

            game.GoOn();
            AssertAtStart(game, "two_gates", coins);
            Assert.Empty(Leftovers.Since(afterThreeLevels, game));
            Assert.Equal(0, game.Host.Quit());
            Assert.Empty(GameRun.Errors());
        }

        using var nextDay = new Playthrough(Data);
        AssertAtStart(nextDay, "two_gates", coins);
    }

    /// <summary>A copy of the player's folder, made while the game runs, is what a killed process leaves.</summary>
    [Fact]
    public void AGameKilledAtAnyStationStartsAgainWithItsCoins()
    {
        var kills = new List<(string Folder, bool AsksAgain, string? Level, int[] Coins)>();
        using (var game = new Playthrough(Data))
        {
            game.Host.Step(3);
            Kill(asksAgain: true, "first_ring", 0);
            game.WaitFor("Accept");
            Kill(asksAgain: true, "first_ring", 0);
            game.AcceptTerms();
            game.WaitFor("Play");
            Kill(asksAgain: false, "first_ring", 0);
            PlayTutorial(game, atEachStep: () => Kill(asksAgain: false, "first_ring", 0));
            Kill(asksAgain: false, null, 0, 10);
            game.Wait(OldestSaveSeconds);
            Kill(asksAgain: false, "two_gates", 10);
            game.Click("Next");
            Kill(asksAgain: false, "two_gates", 10);
            game.Click("Play");
            game.Click("Settings");
            Kill(asksAgain: false, "two_gates", 10);
        }

        foreach (var kill in kills)
        {
            using var game = new Playthrough(kill.Folder);
            if (kill.AsksAgain)
                game.AcceptTerms();
            game.WaitFor("Play");
            Assert.Contains(game.Money(Coins), kill.Coins);
            AssertAtStart(game, kill.Level ?? game.Level, game.Money(Coins));
            if (game.Level == "first_ring")
                Assert.Equal(0, game.Grade("left"));
            Assert.Empty(GameRun.Errors());
        }

        void Kill(bool asksAgain, string? level, params int[] coins) => kills.Add((CopyData($"kill {kills.Count}"), asksAgain, level, coins));
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);

    private static void PlayTutorial(Playthrough game, Action? atEachStep = null)
    {
        game.Click("Play");
        Assert.Equal((9, QuarnGameUiHudState.StartCoreGameplay), (game.Quest, HudStateChanged.current));
        game.Gather(Moss, 8);
        Assert.Equal((10, 0), (game.Quest, game.Grade("left")));
        atEachStep?.Invoke();

        game.SteerTo(game.Plot(101).Position);
        game.Wait(1.5f);
        atEachStep?.Invoke();
        game.WaitUntil(() => game.Quest == 11);
        Assert.Equal((1, QuarnGameUiHudState.DefencePhase), (game.Grade("left"), HudStateChanged.current));
        Assert.InRange(game.Money(Moss), 0, 3);
        game.Wait(OldestSaveSeconds);
        atEachStep?.Invoke();
        game.HoldOut();
    }

    private static List<int> QuestsWhileHoldingOut(Playthrough game)
    {
        var quests = new List<int>();
        using var watch = game.Permanent.events.Subscribe<QuestActivatedGlobalEvent>(() => quests.Add(QuestActivatedGlobalEvent.QuestId));
        game.Click("Play");
        game.HoldOut();
        return quests;
    }

    private static int CoinsOfTheDead(Playthrough game) => game.Service<QuarnMobsManager>().Enemies.Values
        .Where(enemy => !enemy.IsAlive)
        .Sum(enemy => ((QuarnMobsEntry)enemy.MobViewController!.MobEntry!).RewardAmount);

    private static void AssertAtStart(Playthrough game, string level, int coins)
    {
        game.WaitFor("Play");
        game.Wait(4);
        Assert.Equal([level], Scenes.All.Skip(1).Select(scene => scene.Name));
        Assert.Equal((QuarnGameUiWindows.StartWindow, QuarnGameUiHudState.Idle, 0), (game.Window, HudStateChanged.current, game.Quest));
        Assert.Equal((coins, 0, 0), (game.Money(Coins), game.Money(Moss), game.Money(Ember)));
        Assert.Equal((1, 240, 1f), (game.Pit.Level, game.Base.CurrentDurability, Time.Scale));
    }

    private static void AssertResult(Playthrough game, bool isDefeat, int coins)
    {
        Assert.Equal((QuarnGameUiWindows.WinDefeatWindow, QuarnGameUiHudState.WinDefeat, 0), (game.Window, HudStateChanged.current, game.Quest));
        Assert.Equal((isDefeat, coins, 0f), (game.Service<QuarnPrototypeToSharedBridge>().IsDefeat, game.Money(Coins), Time.Scale));
    }

    private string CopyData(string name)
    {
        var copy = Directory.CreateDirectory(Path.Combine(folder, name)).FullName;
        Directory.CreateDirectory(Data);
        foreach (var file in Directory.EnumerateFiles(Data, "*", SearchOption.AllDirectories))
        {
            var target = Path.Combine(copy, Path.GetRelativePath(Data, file));
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            File.Copy(file, target);
        }

        return copy;
    }
}
