using static Quarn.Game.Tests.Playthrough;

namespace Quarn.Game.Tests.Level;

public sealed class TutorialTests
{
    [Fact]
    public void ArrowsAndMessagesLeadThroughTheTutorialAlsoWhenItIsPlayedAgain()
    {
        using var game = AtStartOf();
        var said = Listen(game);
        var pointers = game.Service<ObjectPointerManager>();
        for (var round = 0; round < 2; round++)
        {
            Assert.Equal(0, Arrows());
            game.Click("Play");
            Assert.Equal(30, Arrows());

            game.Gather(Moss, 8);
            var plot = game.Plot(101).Hierarchy.Object!.Transform;
            var lying = game.Objects().AllResources.Where(thing => thing.IsActive).Select(thing => thing.Transform!).ToArray();
            Assert.Equal(10, game.Quest);
            Assert.Equal([plot], pointers.Targets.Except(lying));
            Assert.Equal(lying.Length + 1, Arrows());

            game.SteerTo(-4, -1.6f);
            game.WaitUntil(() => game.Quest == 11);
            game.Host.Step();
            Assert.DoesNotContain(plot, pointers.Targets);
            Assert.Collection(
                said, text => Assert.StartsWith("Move the pit", text), text => Assert.StartsWith("Stay on", text), text => Assert.StartsWith("They are", text));

            said.Clear();
            game.LoseBase();
            game.GoOn();
        }

        Assert.Empty(pointers.Targets);
        Assert.Empty(GameRun.Errors());
    }

    [Fact]
    public void AStepWithoutItsObjectOnlySpeaksAndOtherLevelsSayNothing()
    {
        using var game = AtStartOf();
        var said = Listen(game);
        game.Objects().DisableAllObjects();
        Activate(game, quest: 10);
        Assert.Equal((1, 0), (said.Count, Arrows()));

        game.JumpTo(1);
        Activate(game, quest: 9);
        Assert.Equal((1, 0), (said.Count, Arrows()));
        Assert.Empty(GameRun.Errors());
    }

    private static void Activate(Playthrough game, int quest)
    {
        QuestActivatedGlobalEvent.QuestId = quest;
        game.Permanent.events.Invoke<QuestActivatedGlobalEvent>();
    }

    private static List<string> Listen(Playthrough game)
    {
        var said = new List<string>();
        game.Permanent.events.Subscribe<TutorialStepActivatedGlobalEvent>(() => said.Add(TutorialStepActivatedGlobalEvent.Args.TutorialMessage));
        return said;
    }

    private static int Arrows()
    {
        var arrows = new List<ObjectPointerHierrachy>();
        Scenes.FindAll(arrows);
        return arrows.Count;
    }
}
