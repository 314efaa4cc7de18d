/*
 * Plays the tutorial of the first level and checks the arrows over things, the spoken messages and
 * the step from one quest to the next. Each test opens the playthrough it needs, since some begin
 * before Play is clicked and others inside the level. Messages are gathered by a listener on the
 * permanent events, and arrows are counted in the scene. In these tests the quest goes from 9,
 * gathering, to 10, paying for the plot, and then to 11.
 */
using System.Numerics;
using Quarn.Game.Scripting;
using static Quarn.Game.Tests.Playthrough;

namespace Quarn.Game.Tests.Level;

public sealed class TutorialTests
{
    [Fact]
    public void ArrowsAndMessagesLeadThroughTheTutorialAlsoWhenItIsPlayedAgain()
    {
        using var game = AtStartOf();
        // Subscribed once for both rounds, because the permanent events outlast a level; hence the
        // list is cleared at the end of each round.
        var said = Listen(game);
        var pointers = game.Service<ObjectPointerManager>();
        for (var round = 0; round < 2; round++)
        {
            Assert.Equal(0, Arrows());
            game.Click("Play");
            Assert.Equal(Things().Count, Arrows());

            game.Gather(Moss, 8);
            var plot = game.Plot(101).Hierarchy.Object!.Transform;
            // Things still lying about keep their arrows after the quest changes, so they are
            // taken out before the plot is compared.
            var lying = game.Objects().AllResources.Where(thing => thing.IsActive).Select(thing => thing.Transform!).ToArray();
            Assert.Equal(10, game.Quest);
            Assert.Equal([plot], pointers.Targets.Except(lying));
            Assert.Equal(lying.Length + 1, Arrows());

            game.SteerTo(game.Plot(101).Position);
            game.WaitUntil(() => game.Quest == 11);
            // One more frame lets the pointers follow the change of quest.
            game.Host.Step();
            Assert.DoesNotContain(plot, pointers.Targets);
            Assert.Equal(from step in (string[])["first", "second", "third"] select Localisation.Get($"tutorial_{step}_step"), said);

            said.Clear();
            // Losing the base ends the round, and going on leads back to where Play can be clicked
            // again.
            game.LoseBase();
            game.GoOn();
        }

        Assert.Empty(pointers.Targets);
        Assert.Empty(GameRun.Errors());
    }

    [Fact]
    public void AThingLosesItsArrowAsSoonAsItHasFallenIntoThePit()
    {
        using var game = In();
        game.Wait(1);
        // The pointers are collected once and kept, so Shown has to ask whether each still exists
        // before it reads its arrow.
        var (things, pointers) = (Things(), new List<ObjectPointerHierrachy>());
        Scenes.FindAll(pointers);
        Assert.Equal(things.Count, Shown());

        var thing = things.Where(thing => thing.Controller!.IsActive).MinBy(thing => Vector2.Distance(Running.OnFloor(thing), game.PitPlace))!;
        // The pit is moved under the nearest thing, at floor height, so no player has to steer it
        // there.
        game.Pit.Transform.Position = thing.Transform.Position with { Y = 0 };
        game.WaitUntil(() => thing.Transform.Position.Y < -0.2f);
        game.Host.Step();
        game.WaitUntil(() =>
        {
            // Checked at each poll until the thing is switched off, so its arrow must go during
            // the fall. At least this one is missing; up to two neighbours may fall in along with
            // it.
            Assert.InRange(Shown(), things.Count - 3, things.Count - 1);
            return !thing.SceneObject.ActiveSelf;
        });

        int Shown() => pointers.Count(pointer => pointer.Exists() && pointer.Arrow.SceneObject.ActiveInHierarchy);
    }

    [Theory]
    [InlineData(720, 1280)]
    [InlineData(1600, 900)]
    public void InWhateverOrderThingsAreSwallowedThePlotIsInViewAndCanBePaid(int width, int height)
    {
        using var game = Shipped();
        game.AcceptTerms();
        game.WaitFor("Play");
        game.Host.Input.Resize(width, height);
        // Seeded with the width, so a failing order of things comes up again in the next run.
        var random = new RandomSource(width);
        for (var round = 0; round < 6; round++)
        {
            game.JumpTo(0);
            game.Click("Play");
            while (game.Quest == 9)
            {
                // Things that are already falling have sunk to zero or below and are no longer
                // steered to.
                var lying = Things().FindAll(thing => thing.Transform.Position.Y > 0 && thing.Controller!.IsActive);
                var steps = lying.Count == 0 ? ScriptedPlayer.Wait(1) : game.Player.SteerTo(Running.OnFloor(lying[random.Next(lying.Count)]));
                // The appended step makes an empty route still yield one, or the loop could spin
                // without the game moving on. TakeWhile drops the rest of the route once the quest
                // changes.
                game.Do(steps.Append(default).TakeWhile(_ => game.Quest == 9));
            }

            var plot = game.Plot(101);
            Assert.False(plot.IsUnderAPanel());
            // The plot's position is projected to the screen and must lie within the camera's
            // rectangle, wherever the pit ended up.
            Assert.True(Camera.Main!.PixelRect.Contains(Camera.Main.WorldToScreen(plot.Position).AsVector2()), $"The plot is not seen from {game.PitPlace}.");
            game.SteerTo(plot.Position);
            game.WaitUntil(() => game.Quest == 11);
        }
    }

    [Fact]
    public void AStepWithoutItsObjectOnlySpeaksAndOtherLevelsSayNothing()
    {
        using var game = AtStartOf();
        var said = Listen(game);
        game.Objects().DisableAllObjects();
        // With all objects disabled the step has nothing to point at: its message comes, but no
        // arrow.
        Activate(game, quest: 10);
        Assert.Equal((1, 0), (said.Count, Arrows()));

        game.JumpTo(1);
        // In the next level the same event must add nothing, so the count stays at the one message
        // from before.
        Activate(game, quest: 9);
        Assert.Equal((1, 0), (said.Count, Arrows()));
        Assert.Empty(GameRun.Errors());
    }

    private static void Activate(Playthrough game, int quest)
    {
        // The event carries no argument; its handlers read the static id, which therefore has to
        // be set before the call.
        QuestActivatedGlobalEvent.QuestId = quest;
        game.Permanent.events.Invoke<QuestActivatedGlobalEvent>();
    }

    private static List<string> Listen(Playthrough game)
    {
        var said = new List<string>();
        // The message is read from the static arguments while the event is being raised, as a
        // later step may replace them. The returned list goes on growing.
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
