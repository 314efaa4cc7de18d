/*
 * Plays the shipped game from the first consent through all its levels, and restarts it from saved
 * folders. The first test carries a running sum of coins from level to level and compares it at
 * each start and result, then opens the same folder again as on the next day. The second copies
 * the folder at many moments and later starts a game from each copy. PlayTutorial, PlayAllQuests
 * and the two Assert methods are the shared steps, and all data lies in one temporary folder that
 * Dispose deletes.
 */
using ObjectsInteractionsModule;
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
    /// <summary>
    /// Long enough for the progress to have reached the disk; a copy made after this wait must hold
    /// the new state, one made earlier need not.
    /// </summary>
    private const float OldestSaveSeconds = 7;

    /// <summary>Their names, in the order in which they are played.</summary>
    private static readonly string[] Levels =
    [
        .. new Sources(new ContentCopy().Files).Tables.Rows("quarn_levels")
            .Where(level => level.Flag("is_active")).OrderBy(level => level.Int("order")).Select(level => level["bundle"]),
    ];

    private readonly string folder = Directory.CreateTempSubdirectory("quarn-road-").FullName;

    /// <summary>
    /// A folder of its own beside the copies, so that CopyData never copies earlier copies into a
    /// new one.
    /// </summary>
    private string Data => Path.Combine(folder, "data");

    [Fact]
    public void FromTheConsentThroughAllLevelsAndBackToTheSecond()
    {
        // Declared outside the block because the second start, after the first game has been
        // closed, must find the same sum.
        int coins;
        using (var game = Shipped(Data))
        {
            game.AcceptTerms();
            AssertAtStart(game, Levels[0], coins: 0);
            PlayTutorial(game);
            coins = CoinsOfTheDead(game);
            Assert.NotEqual(0, coins);
            AssertResult(game, isDefeat: false, coins);

            game.GoOn();
            AssertAtStart(game, Levels[1], coins);
            game.Click("Play");
            var plot = game.Plots()[0];
            game.Give(plot.Entry.MoneyType.Id, plot.Entry.Price);
            game.PutPitAt(plot.Position); // on its way another plot would take the money
            game.WaitUntil(() => plot.Status == InteractiveObjectStatus.Completed);
            // A defeat keeps the coins but takes back the plot, which is for sale again when the
            // same level restarts.
            game.LoseBase();
            AssertResult(game, isDefeat: true, coins);

            game.GoOn();
            AssertAtStart(game, Levels[1], coins);
            Assert.Equal(InteractiveObjectStatus.Active, game.Plots()[0].Status);
            // Counted after three openings, so that whatever is loaded once and kept is already
            // there. The many levels after it may add nothing to this count.
            var afterThreeLevels = Leftovers.Count(game);
            foreach (var level in Levels[1..])
            {
                AssertAtStart(game, level, coins);
                // Two levels are really defended; the others are won at once, which keeps the test
                // short but still runs their quests and changes of level.
                PlayAllQuests(game, holdsOut: level == Levels[1] || level == Levels[2]);
                coins += CoinsOfTheDead(game);
                AssertResult(game, isDefeat: false, coins);
                game.GoOn();
            }

            // After the last level the road returns to the second one, since the first is the
            // tutorial.
            AssertAtStart(game, Levels[1], coins);
            Assert.Empty(Leftovers.Since(afterThreeLevels, game));
            Assert.Equal(0, game.Host.Quit());
            Assert.Empty(GameRun.Errors());
        }

        using var nextDay = Shipped(Data);
        AssertAtStart(nextDay, Levels[1], coins);
    }

    /// <summary>A copy of the player's folder, made while the game runs, is what a killed process leaves.</summary>
    [Fact]
    public void AGameKilledAtAnyStationStartsAgainWithItsCoins()
    {
        var kills = new List<(string Folder, bool AsksAgain, string? Level, int[] Coins)>();
        using (var game = Shipped(Data))
        {
            game.Host.Step(3);
            Kill(asksAgain: true, Levels[0], 0);
            game.WaitFor("Accept");
            Kill(asksAgain: true, Levels[0], 0);
            game.AcceptTerms();
            game.WaitFor("Play");
            Kill(asksAgain: false, Levels[0], 0);
            PlayTutorial(game, atEachStep: () => Kill(asksAgain: false, Levels[0], 0));
            var coins = game.Money(Coins);
            // Right after the victory the save may or may not be written. Both sums are therefore
            // allowed and the level is left open; after the wait below only the new state will do.
            Kill(asksAgain: false, null, 0, coins);
            game.Wait(OldestSaveSeconds);
            Kill(asksAgain: false, Levels[1], coins);
            game.Click("Next");
            Kill(asksAgain: false, Levels[1], coins);
            game.Click("Play");
            game.Click("Settings");
            Kill(asksAgain: false, Levels[1], coins);
        }

        // The copies are played after the first game has been closed, so two games never run at
        // once.
        foreach (var kill in kills)
        {
            using var game = Shipped(kill.Folder);
            if (kill.AsksAgain)
                game.AcceptTerms();
            game.WaitFor("Play");
            Assert.Contains(game.Money(Coins), kill.Coins);
            // For a kill with an open level the game's own level is passed in, so the check covers
            // the rest of the starting state.
            AssertAtStart(game, kill.Level ?? game.Level, game.Money(Coins));
            // A tutorial broken off at any step starts afresh, even if its plot had been paid for.
            if (game.Level == Levels[0])
                Assert.Equal(InteractiveObjectStatus.Active, game.Plots()[0].Status);
            Assert.Empty(GameRun.Errors());
        }

        // The copy is made at the moment of the call, and the number of kills so far gives each
        // its own folder name.
        void Kill(bool asksAgain, string? level, params int[] coins) => kills.Add((CopyData($"kill {kills.Count}"), asksAgain, level, coins));
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);

    private static void PlayTutorial(Playthrough game, Action? atEachStep = null)
    {
        game.Click("Play");
        Assert.Equal((9, QuarnGameUiHudState.StartCoreGameplay), (game.Quest, HudStateChanged.current));
        // The quests run 9, 10, 11: swallowing, buying the plot, defending. Swallowing goes on
        // until the game itself moves to the next.
        while (game.Quest == 9)
        {
            game.Do(game.Player.Swallow(1));
            game.Wait(1.5f);
        }

        Assert.Equal(10, game.Quest);
        atEachStep?.Invoke();

        game.SteerTo(game.Plots()[0].Position);
        // The callback comes here without waiting for the purchase, so that a kill can also hit it
        // halfway.
        game.Wait(1.5f);
        atEachStep?.Invoke();
        game.WaitUntil(() => game.Quest == 11);
        Assert.Equal((InteractiveObjectStatus.Completed, QuarnGameUiHudState.DefencePhase), (game.Plots()[0].Status, HudStateChanged.current));
        game.Wait(OldestSaveSeconds);
        atEachStep?.Invoke();
        game.HoldOut();
    }

    /// <param name="holdsOut">False ends them at once.</param>
    private static void PlayAllQuests(Playthrough game, bool holdsOut)
    {
        var quests = new List<int>();
        // Subscribed before Play is clicked, or the first quest would be missed. The id is static
        // and is read inside the handler, before a later quest can replace it.
        using var watch = game.Permanent.events.Subscribe<QuestActivatedGlobalEvent>(() => quests.Add(QuestActivatedGlobalEvent.QuestId));
        var expected = game.Service<QuarnLevelsProvider>().CurrentLevel.QuarnQuestSettings.Select(quest => quest.Id).ToArray();
        game.Click("Play");
        if (holdsOut)
            game.HoldOut();
        else
            game.Win();
        Assert.Equal(expected, quests);
    }

    /// <summary>
    /// Reads the enemies of the level just ended, so it must be called before GoOn opens the next
    /// one.
    /// </summary>
    private static int CoinsOfTheDead(Playthrough game) => game.Service<QuarnMobsManager>().Enemies.Values
        .Where(enemy => !enemy.IsAlive)
        .Sum(enemy => ((QuarnMobsEntry)enemy.MobViewController!.MobEntry!).RewardAmount);

    private static void AssertAtStart(Playthrough game, string level, int coins)
    {
        game.WaitFor("Play");
        game.Wait(4);
        // The first scene stays loaded throughout; after it there may be the expected level and
        // nothing else.
        Assert.Equal([level], Scenes.All.Skip(1).Select(scene => scene.Name));
        Assert.Equal((QuarnGameUiWindows.StartWindow, QuarnGameUiHudState.Idle, 0), (game.Window, HudStateChanged.current, game.Quest));
        // Coins alone are carried over; the other two currencies start each level at zero.
        Assert.Equal((coins, 0, 0), (game.Money(Coins), game.Money(Moss), game.Money(Ember)));
        var durability = game.Permanent.content!.Get<QuarnPlayerBaseSettingsEntry>(1)!.Durability;
        Assert.Equal((1, durability, 1f), (game.Pit.Level, game.Base.CurrentDurability, Time.Scale));
    }

    private static void AssertResult(Playthrough game, bool isDefeat, int coins)
    {
        Assert.Equal((QuarnGameUiWindows.WinDefeatWindow, QuarnGameUiHudState.WinDefeat, 0), (game.Window, HudStateChanged.current, game.Quest));
        Assert.Equal((isDefeat, coins, 0f), (game.Service<QuarnPrototypeToSharedBridge>().IsDefeat, game.Money(Coins), Time.Scale));
    }

    private string CopyData(string name)
    {
        var copy = Directory.CreateDirectory(Path.Combine(folder, name)).FullName;
        // An early kill can come before the game has made its folder, and enumerating a missing
        // one would throw.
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
