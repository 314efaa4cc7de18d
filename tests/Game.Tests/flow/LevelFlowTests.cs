/*
 * Plays the start and end of levels: winning, losing, broken bundles, overlapping loads, the order
 * of levels, and what money and quests carry over. Most tests begin in a level or at its start
 * window through In and AtStartOf. Those that change which levels can be played make a bare
 * Playthrough and stop at "Accept", because the first level is loaded only after AcceptTerms. Row
 * gives them the content row to change.
 */
using ObjectsInteractionsModule;
using QuarnGameBase;
using QuarnGameContent;
using QuarnGameUI;
using static Quarn.Game.Tests.Playthrough;

namespace Quarn.Game.Tests.Flow;

public sealed class LevelFlowTests
{
    [Fact]
    public void ALostLevelIsNotWonByWaiting()
    {
        using var game = In(level: 1);
        game.LoseBase();
        game.Wait(240);
        Assert.True(game.Service<QuarnPrototypeToSharedBridge>().IsDefeat);
        game.GoOn();
        // A defeat leads back to the same level, and the waiting has earned no coins.
        Assert.Equal(("two_gates", 0), (game.Level, game.Money(Coins)));
    }

    [Fact]
    public void ABlowInTheFrameOfTheWinLeavesTheBaseStanding()
    {
        using var game = In(level: 1);
        game.Win();
        // No frame passes between the two calls, so the blow meets a level that is already won.
        game.LoseBase();
        Assert.Equal(game.Base.MaxDurability, game.Base.CurrentDurability);
    }

    [Fact]
    public void ALevelWonBehindTheOptionsStandsStillAndItsHudStaysAway()
    {
        using var game = In(level: 1);
        game.Click("Settings");
        Assert.Equal(0, Time.Scale);
        game.Click("Close");
        Assert.Equal(1, Time.Scale);

        // The level is won with the options still open, so two windows hold the time at 0. Neither
        // may set it going again.
        game.Click("Settings");
        game.Win();
        game.Wait(1);
        Assert.Equal(0, Time.Scale);

        game.Click("Next");
        var waited = 0;
        // The check runs on each poll, so a "Settings" button that shows up for a single frame
        // fails the test. The count proves that the check ran at all and that the change took no
        // more than 60 polls.
        game.WaitUntil(() =>
        {
            waited++;
            Assert.Null(Scenes.Find("Settings"));
            return game.Window == QuarnGameUiWindows.StartWindow;
        });
        Assert.InRange(waited, 1, 60);
    }

    [Fact]
    public void ResourcesShareTheCapacityAndCoinsDoNot()
    {
        using var game = In(level: 1);
        var money = game.Service<QuarnMoneyManager>();
        // The numbers fit a capacity of 60: after 59 Moss only 1 of the 5 Ember has room, and the
        // next Moss has none. Spending -3 must not add any. The 30 coins come on top and are paid
        // out at the defeat, which empties the reward.
        money.AddMoney(Moss, 59, 0, 0, "");
        money.AddMoney(Ember, 5, 0, 0, "");
        money.AddMoney(Moss, 1, 0, 0, "");
        money.SpendMoney(Moss, -3, 0, 0, "");
        money.AddMoneyToReward(30);
        game.LoseBase();
        Assert.Equal((59, 1, 30, 0), (game.Money(Moss), game.Money(Ember), game.Money(Coins), money.RewardAmount));
    }

    [Fact]
    public void AThingThatFallsWhenTheLevelEndsPaysNothingInTheNext()
    {
        using var game = In(level: 1);
        game.Do(game.Player.Swallow(1));
        // The level has to end while a thing is on its way down; its pay would then fall due in
        // the next level.
        game.WaitUntil(() => Things().Exists(thing => thing.Controller!.IsReleasing));
        game.LoseBase();
        game.GoOn();
        game.Wait(2);
        Assert.Equal(0, game.Service<QuarnMoneyManager>().GetAllResourceValue());
        Assert.Empty(GameRun.Errors());
    }

    [Theory]
    [InlineData("")]
    [InlineData("absent.qbundle")]
    public void InPlaceOfABrokenLevelComesTheNext(string bundle)
    {
        using var game = new Playthrough();
        game.WaitFor("Accept");
        // Has to be set before the terms are accepted, as the first level is loaded right after
        // that.
        Row(game, 1).Bundle = bundle;
        game.AcceptTerms();
        game.Wait(1);
        Assert.Equal(("two_gates", QuarnGameUiWindows.StartWindow), (game.Level, game.Window));
        Assert.Contains(GameRun.Lines(), line => line.Contains(Localisation.Get("Quarn_LevelFailed")));
    }

    [Fact]
    public void WithoutAnyLevelAMessageStays()
    {
        using var game = new Playthrough();
        game.WaitFor("Accept");
        foreach (var level in game.Permanent.content!.GetMap<QuarnLevelsEntry>().Values)
            level.Bundle = "";
        game.AcceptTerms();
        // The long wait shows that the message isn't a passing one.
        game.Wait(20);
        var labels = new List<Label>();
        Scenes.FindAll(labels);
        Assert.Contains(labels, label => label.Text == Localisation.Get("Quarn_NoLevel"));
    }

    /// <summary>
    /// The numbers stand for levels 1 to 3. Orders 5, 9, 2 play 3, 1, 2 and start over with 3;
    /// equal orders go by id. A tutorial can be the first level but is then passed over: with 1 and
    /// 2 as tutorials, 3 follows 1 and repeats. If all are tutorials, they take turns like any
    /// others.
    /// </summary>
    [Theory]
    [InlineData(new[] { 5, 9, 2 }, new[] { 0, 0, 0 }, new[] { 3, 1, 2, 3 })]
    [InlineData(new[] { 0, 1, 1 }, new[] { 0, 0, 0 }, new[] { 1, 2, 3, 1 })]
    [InlineData(new[] { 0, 1, 2 }, new[] { 1, 1, 0 }, new[] { 1, 3, 3, 3 })]
    [InlineData(new[] { 0, 1, 2 }, new[] { 1, 1, 1 }, new[] { 1, 2, 3, 1 })]
    public void LevelsFollowTheirOrder(int[] orders, int[] tutorials, int[] played)
    {
        using var game = new Playthrough();
        game.WaitFor("Accept");
        // Other levels are switched off, so that only the three of the row take part.
        foreach (var level in game.Permanent.content!.GetMap<QuarnLevelsEntry>().Values)
            level.IsActive = level.Id <= 3 ? 1 : 0;
        for (var i = 0; i < 3; i++)
            (Row(game, i + 1).Order, Row(game, i + 1).IsTutorialLevel) = (orders[i], tutorials[i]);
        game.AcceptTerms();
        foreach (var id in played)
        {
            game.Click("Play");
            Assert.Equal(id, game.Service<QuarnLevelsProvider>().CurrentLevel.Id);
            game.Win();
            game.Click("Next");
        }
    }

    [Fact]
    public void AQuestCountsOnlyWhileItIsActiveAndHandsNothingOn()
    {
        using var game = In();
        var quests = game.Service<QuestManager>();
        var events = game.Permanent.events;
        for (var i = 0; i < 4; i++)
            events.Invoke<ResourceCollectedGlobalEvent>();
        var text = Localisation.Get("quest_collect_resources_description").Replace("%progress_value%", "4").Replace("%complete_value%", "8");
        Assert.Equal(text, quests.CurrentQuest!.GetProgressDescription());

        // Ten resources in all, two more than the quest asks for. Neither these two nor the
        // upgrade raised before the next frame may count for the following quest, which has to
        // start at 0.
        for (var i = 0; i < 6; i++)
            events.Invoke<ResourceCollectedGlobalEvent>();
        events.Invoke<QuarnBuildingModule.BuildingUpgradedGlobalEvent>();
        game.Host.Step(5);
        Assert.Equal((10, 0), (game.Quest, quests.CurrentQuest.ProgressValue));
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(1, false)]
    [InlineData(1, true)]
    public void ALoadThatOvertakesAnotherLeavesOneLevel(int firstLevel, bool isBroken)
    {
        using var game = AtStartOf();
        if (isBroken)
            Row(game, firstLevel + 1).Bundle = "absent.qbundle";
        // The reports are collected from here on, before the first load can fail.
        var (levels, reports, pits) = (game.Service<QuarnLevelsProvider>(), Level.LevelSteps.Reports(), new List<PlayerQuarn>());
        // The second load comes 0 to 6 frames after the first, to catch it at different stages.
        // With 0 both are asked for in the same frame.
        for (var frames = 0; frames < 7; frames++)
        {
            levels.LoadQuarnLevel(firstLevel);
            game.Host.Step(frames);
            levels.LoadQuarnLevel(0);
            game.Wait(1);
            Scenes.FindAll(pits);
            Assert.Same(game.Pit, Assert.Single(pits));
            Assert.Equal("first_ring", game.Level);
        }

        // A broken level has to be reported even when its load was overtaken, and a sound one must
        // not be reported for that.
        Assert.Equal(isBroken, reports.Count > 0);
    }

    [Fact]
    public void WaitingCountsFromTheFirstAttackOn()
    {
        using var game = AtStartOf();
        // Made beside the level's own quests, so it is active before any attack. It is disposed
        // before the game, as using declarations end in reverse order.
        using var quest = game.Service<QuestManager>().CreateQuest(new QuarnQuestSettingsEntry { QuestType = 1, CompleteValue = 5 });
        quest.Activate();
        game.Wait(3);
        Assert.Equal(0, quest.ProgressValue);
        game.Permanent.events.Invoke<DefencePhaseStartedGlobalEvent>();
        game.Wait(3);
        Assert.InRange(quest.ProgressValue, 2, 3);
    }

    /// <summary>
    /// The id counts from 1, while the level index that the tests pass counts from 0. Changes to
    /// the row take effect in the game.
    /// </summary>
    private static QuarnLevelsEntry Row(Playthrough game, int id) => game.Permanent.content!.Get<QuarnLevelsEntry>(id)!;
}
