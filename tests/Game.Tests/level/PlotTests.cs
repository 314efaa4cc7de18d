/*
 * Follows plots from waiting through payment to the finished building, and back after a defeat.
 * Tests give money, put the pit on a plot and let time pass, then read status, sign, money spent
 * and the building's grade. A plot takes one unit at every fifth tenth-second tick while the pit
 * is in reach, so a price of 8 needs about four seconds, and the waits are chosen to fall before
 * or after that. A completed plot opens those that name it as their blocker.
 */
using System.Numerics;
using ObjectsInteractionsModule;
using QuarnBuildingModule;
using static ObjectsInteractionsModule.InteractiveObjectStatus;
using static Quarn.Game.Tests.Playthrough;

namespace Quarn.Game.Tests.Level;

/// <summary>In the second level. Plot 201 costs 8 moss and builds "left"; 203 waits for it, and costs 12.</summary>
public sealed class PlotTests
{
    private const int Keystones = QuarnGameContentMoney.Keystone;

    [Fact]
    public void PlotsAreFoundByStatusAndByThePlotThatUnlocksThem()
    {
        using var game = In(level: 1);
        var objects = game.Objects();
        Assert.True(objects.TryGetActivatedInteractivePointsAfterUnlockPoint(201, out var unlocked));
        Assert.Contains(game.Plot(203), unlocked);
        // The last plot is the blocker of none, so the search has to report failure.
        Assert.False(objects.TryGetActivatedInteractivePointsAfterUnlockPoint(game.Plots()[^1].Id, out _));

        Assert.True(objects.TryFindObjectsWithTypeOfStatus(InteractiveObjectsTypesEnum.Building, Pending, out var pending));
        Assert.Equal((false, true), (pending.Contains(game.Plot(201)), pending.Contains(game.Plot(203))));
        Assert.Equal((true, false), (objects.TryGetActivePoint(201, out _), objects.TryGetActivePoint(203, out _)));
    }

    [Fact]
    public void AViewThatIsShownAgainWhileItGrowsOvershootsOnceAndSettlesAtItsSize()
    {
        using var host = GameRun.Start(null);
        var plot = new SceneObject("Plot").AddComponent<ObjectInteractionComponent>(plot => plot.Object = new SceneObject("View"));
        var view = plot.Object!.Transform;
        plot.ShowView();
        host.Step(30);
        // Hidden in the middle of its growth. If that growth ran on, it would be 30 steps ahead of
        // the new one and disturb its size.
        plot.HideView();

        plot.ShowView();
        Assert.Equal((true, Vector3.Zero), (plot.Object.ActiveSelf, view.LocalScale));
        host.Step(42);
        // At step 42 the view is larger than its final size, and 20 steps later it must be exactly
        // 1.
        Assert.InRange(view.LocalScale.X, 1.15f, 1.2f);
        host.Step(20);
        Assert.Equal(Vector3.One, view.LocalScale);
    }

    [Fact]
    public void APlotIsPaidItsSecondGradeWaitsForThePitToLeaveAndADefeatUndoesItAll()
    {
        using var game = In(level: 1);
        var (first, second) = (game.Plot(201), game.Plot(203));
        Assert.Equal((Active, "0/8", Pending, null), (first.Status, first.Sign(), second.Status, second.Sign()));
        Assert.False(second.Hierarchy.Object!.ActiveSelf);
        // Puts the second plot where the pit already stands, so that it opens underneath the pit.
        second.Hierarchy.Transform.Position = first.Position;

        // The money runs out on the way.
        game.Give(Moss, 3);
        game.PutPitAt(game.Plot(201).Position);
        game.Wait(3);
        Assert.Equal(("3/8", 3, 8), (first.Sign(), first.Hierarchy.PriceRing!.PaidPlates, first.Hierarchy.PriceRing.Plates));

        // 5 of the 8 are still owed, so 15 of these 20 remain. The second plot opens but takes
        // nothing, as the pit has not left since.
        game.Give(Moss, 20);
        game.Wait(5);
        Assert.Equal((Completed, null, 1, 15), (first.Status, first.Sign(), game.Grade("left"), game.Money(Moss)));
        Assert.Equal((Active, "0/12"), (second.Status, second.Sign()));
        Assert.True(second.Hierarchy.Object.ActiveSelf);
        // The sign is half faded while the pit stands on its plot, and fully visible once the pit
        // is away.
        Assert.InRange(second.BaseMarkerController!.Widget.Fade!.Alpha, 0.2f, 0.6f);

        game.PutPitAt(game.Plot(201).Position - new Vector3(0, 0, 2.9f));
        Assert.Equal(1, second.BaseMarkerController.Widget.Fade.Alpha);
        game.PutPitAt(game.Plot(201).Position);
        game.Wait(7);
        // The second plot's price of 12 leaves 3 of the 15.
        Assert.Equal((Completed, 2, 3), (second.Status, game.Grade("left"), game.Money(Moss)));

        game.LoseBase();
        game.GoOn();
        Assert.Equal((Active, "0/8", Pending, 0), (game.Plot(201).Status, game.Plot(201).Sign(), game.Plot(203).Status, game.Grade("left")));
        game.Click("Play");
        game.Give(Moss, 8);
        game.PutPitAt(game.Plot(201).Position);
        game.Wait(5);
        Assert.Equal((1, Active), (game.Grade("left"), game.Plot(203).Status));
        Assert.Empty(GameRun.Errors());
    }

    [Fact]
    public void EveryFifthTickPaysAndTicksOfAnEarlierVisitCount()
    {
        using var game = In(level: 1);
        game.Give(Moss, 7);
        var time = game.Service<ObrelEngine.Infrastructure.ITimeManager>();
        var ticks = 0;
        time.EachOneTenthSecondTick += () => ticks++;
        int PaidAfter(int more)
        {
            var end = ticks + more;
            // Looks for an exact tick, so it depends on the count rising by no more than one
            // between two looks.
            game.WaitUntil(() => ticks == end);
            return game.Plot(201).MoneySpent;
        }

        // Starts right after a tick, so that the visit below begins with a whole interval.
        PaidAfter(1);
        game.PutPitAt(game.Plot(201).Position);
        // The elements are evaluated from left to right, after 4, 5, 9, 10 and 14 ticks in all;
        // units fall due at 5 and 10.
        Assert.Equal([0, 1, 1, 2, 2], (int[])[PaidAfter(4), PaidAfter(1), PaidAfter(4), PaidAfter(1), PaidAfter(4)]);
        game.PutPitAt(game.Plot(201).Position - new Vector3(0, 0, 2.9f));
        // The ten ticks away from the plot do not count. The visit before ended at 14, so one tick
        // after the return makes 15 and pays the third unit.
        Assert.Equal(2, PaidAfter(10));
        game.PutPitAt(game.Plot(201).Position);
        Assert.Equal(3, PaidAfter(1));
    }

    /// <summary>
    /// At level 1 the reach ends between 2.4 and 2.5; level 2 still pays at 2.7.
    /// </summary>
    [Theory]
    [InlineData(1, 2.4f, true)]
    [InlineData(1, 2.5f, false)]
    [InlineData(2, 2.7f, true)]
    public void ThePitReachesAsFarAsItsLevelsRowSays(int pitLevel, float distance, bool pays)
    {
        using var game = In(level: 1);
        game.Give(Moss, 7);
        game.Pit.Level = pitLevel;
        game.PutPitAt(game.Plot(201).Position - new Vector3(distance, 0, 0));
        game.Wait(1);
        Assert.Equal(pays, game.Plot(201).MoneySpent > 0);
    }

    [Fact]
    public void APlateFliesForEachUnitButTheLastAlthoughNothingWasSwallowedYet()
    {
        using var game = In(level: 1);
        // Whatever is not in this list later on is a plate in flight.
        var lying = Things();
        game.Give(Moss, 8);
        game.PutPitAt(game.Plot(201).Position - new Vector3(2, 0, 0));
        var flights = 0;
        while (game.Grade("left") == 0)
        {
            game.WaitUntil(() => game.Grade("left") == 1 || game.Plot(201).MoneySpent > flights);
            // Units are half a second apart, so after 0.35 seconds the plate has reached the plot
            // and the next has not set out. Two at once would make SingleOrDefault throw.
            game.Wait(0.35f);
            // The last unit sends no plate; by then the building stands and the loop ends. So 8
            // units give 7 flights.
            if (Things().Except(lying).SingleOrDefault() is not { } plate)
                continue;
            flights++;
            Assert.InRange(Vector3.Distance(plate.Transform.Position, game.Plot(201).Position), 0, 0.01f);
            Assert.False(plate.SceneObject.GetComponent<Collider>()!.Enabled || plate.Controller!.IsActive);
        }

        game.Wait(2);
        Assert.Equal((7, 0), (flights, game.Money(Moss)));
        Assert.Equal(lying, Things());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void BehindTheResultAPlotTakesNothingAndInTheNextLevelItDoes(bool wins)
    {
        using var game = In(level: 1);
        game.Give(Keystones, 1);
        game.PutPitAt(KeystonePlot());
        if (wins)
            game.Win();
        else
            game.LoseBase();
        game.Wait(2);
        Assert.Equal(1, game.Money(Keystones));

        game.GoOn();
        game.Click("Play");
        game.PutPitAt(KeystonePlot());
        game.Wait(1);
        Assert.Equal(0, game.Money(Keystones));

        Vector3 KeystonePlot()
        {
            // Looked up anew for each visit, because the plots belong to the level loaded at that
            // time.
            var plot = game.Plots().First(plot => plot.IsActive);
            plot.Entry.MoneyType = new(Keystones);
            return plot.Position;
        }
    }

    [Fact]
    public void APlotBoughtInAPauseLeavesNoTwoPlotsWithOneMarker()
    {
        using var game = In(level: 1);
        var open = Open();
        game.Give(Ember, 8);
        game.PutPitAt(game.Plot(202).Position);
        // Three seconds pay about 6 of the 8 units, so the purchase is completed only while the
        // settings are open.
        game.Wait(3);
        game.Click("Settings");
        game.WaitUntil(() => game.Plot(202).Status == Completed);
        game.LoseBase();
        game.GoOn();

        Assert.Equal(open, Open());
        // As many markers as open plots, and below no two plots sharing one: nothing is left of
        // the plot that was bought.
        Assert.Equal(open.Count, game.Service<MarkersManager>().buildingMarkers.Count);
        Assert.Distinct(game.Plots().Where(plot => plot.IsActive).Select(plot => plot.BaseMarkerController));

        List<(int, string?)> Open() => [.. game.Plots().Where(plot => plot.IsActive).Select(plot => (plot.Id, plot.Sign()))];
    }

    [Theory]
    [InlineData(true, 0)]
    [InlineData(false, 1)]
    public void ALockedPlotAndOneWithAMissingBlockerStayClosed(bool isLocked, int reported)
    {
        using var game = In(level: 1);
        var waiting = game.Plot(203);
        if (isLocked)
            waiting.Hierarchy.Locked = true;
        else
            waiting.Hierarchy.BlockerObjects = [.. waiting.Hierarchy.BlockerObjects, null!];
        // Listening starts after the blockers have been changed. Repeated reports of the same text
        // count once.
        var reports = LevelSteps.Reports();
        game.Give(Moss, 8);
        game.PutPitAt(game.Plot(201).Position);
        // Long enough for 201 to be completed, which would otherwise open 203.
        game.Wait(5);
        Assert.Equal((Completed, Pending, reported), (game.Plot(201).Status, waiting.Status, reports.Distinct().Count()));
    }

    [Fact]
    public void StandingOnAPlotWithoutMoneyAllocatesNothingWhileArrowsBobAndTheBaseIsPointedAt()
    {
        using var game = In(level: 0);
        game.Base.Transform.Position = new Vector3(0, 0, -40);
        game.Service<MarkersManager>().AddTargetMarker(1, game.Base.Transform.Position, null, "FFFFFF", "FFCF02", true, 6);
        game.PutPitAt(game.Plot(101).Position);
        // The pit settles on the plot first, so that what is allocated on arrival stays out of the
        // 120 measured frames.
        game.Wait(8);
        Assert.True(game.Plot(101).HasPlayerInteractor);

        Assert.Equal(0, Garbage.Of(() => game.Host.Step(frames: 120)));
    }
}
