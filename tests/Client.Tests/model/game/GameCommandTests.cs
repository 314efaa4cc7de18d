/*
 * Runs game commands and controllers against a fresh PlayerState and checks the records, reports
 * and queue entries they leave. Covered are building grades and object states up to a reset, the
 * stored time offset, the order of queued commands, the spending of tickets and the choice of a
 * test group. Where a rule depends on settings, the test loads them as a small text table through
 * PlayerState.With.
 */
using AbTestsSharedModule;
using BonusRouletteModule;
using ObrelEngine.Infrastructure;
using QuarnSharedModule;
using SharedModel;

namespace Quarn.Client.Tests.Model.Game;

public sealed class GameCommandTests
{
    [Fact]
    public void BuildingsAndObjectsAreKeptUntilTheLevelIsReset()
    {
        using var state = new PlayerState();
        var buildings = state.Records.GetNodes<BuildingSharedModel>();
        // One command instance is run twice here and once more after the reset, so it must carry
        // no state from run to run. North reaches grade 2, south 1.
        var upgrade = state.Run(new UpdateBuildingCommand("north", 5));
        state.Run(upgrade);
        state.Run(new UpdateBuildingCommand("south", 5));
        state.Run(new SetInteractiveObjectStatusCommand(4, 1));
        state.Run(new SetInteractiveObjectStatusCommand(4, 2));
        Assert.Equal([2, 1], buildings.Values.Select(building => building.Grade));
        var plot = Assert.Single(state.Records.GetNodes<InteractiveObjectSharedModel>()).Value;
        Assert.Equal((4, 2), (plot.EntryId, plot.Status));

        state.Run(new ResetAllCommand());
        // The reset dropped the old grade, so the same command starts again at 1. The collection
        // fetched at the start shows this without being fetched again.
        state.Run(upgrade);
        Assert.Equal(1, Assert.Single(buildings).Value.Grade);
        Assert.Empty(state.Records.GetNodes<InteractiveObjectSharedModel>());
    }

    [Fact]
    public void TheTimeMachinesOffsetIsRestoredFromThePlayersRecord()
    {
        using var state = new PlayerState();
        var now = state.Now;
        TimeMachineDebug.Go(0, 1, 0, 0);
        // Go has shifted the time by one hour. Setting the manager's offset to 0 leaves the record
        // as the source from which Create must bring back the 3600 seconds.
        state.Context.GetSharedObject<TimeManagerWithOffset>().SetTimeOffset(0);
        new TimeMachineActivator().Create(state.Context, state.Records);
        Assert.Equal(now + 3600, state.Now);
    }

    [Fact]
    public void CommandsQueuedForAServerLeaveInOrderAndOnlyThroughTheirOwnManager()
    {
        using var state = new PlayerState();
        var queue = state.Context.shared.Add<SharedLogicCommandsQueue>();
        object first = new(), second = new();
        foreach (var manager in (object[])[first, second, first])
            queue.Enqueue(manager, new QueuedCommand { command = new ResetAllCommand() });

        // The oldest entry belongs to the first manager, so the second gets nothing although it
        // has one waiting. After one dequeue the first has one entry left and the head is number
        // 2.
        Assert.False(queue.TryDequeue(second, out _));
        Assert.True(queue.TryDequeue(first, out var oldest));
        Assert.Equal((1, 1, 2), (oldest!.seq, queue.GetCount(first), queue.PeekNextCommand()!.seq));
    }

    [Theory]
    [InlineData(4, "Not enough tickets", 0)]
    [InlineData(0, "Ads tickets not set in settings. Check cms", 1)]
    public void ATicketIsSpentOnlyWhenThereIsOne(int ticketMoney, string refusal, int left)
    {
        using var state = new PlayerState().With($"""
            money id
              4
            common_ads_settings id ads_tickets
              1 {ticketMoney}
            """);
        // One ticket is earned and two are asked for. With money 4 set as the ticket, the second
        // attempt is refused at 0; with 0 as the setting, both are refused and the ticket stays.
        state.Run(new AddMoneyCommand(4, 1, "test", 0, 0));
        state.Run(new SpendTicketCommand());
        state.Run(new SpendTicketCommand());
        Assert.Equal((refusal, left), (state.Reports.All[^1].title, state.Money(4)));
    }

    [Theory]
    [InlineData(null, 4)]
    [InlineData(true, 3)]
    [InlineData(false, 0)]
    public void TheTestGroupIsDrawnOnceByTheDevicesClock(bool? forced, int group)
    {
        using var state = new PlayerState();
        var now = state.Now;
        state.With($"""
            ab_test id sort chance start_time end_time
              1 0 100 {now + 1} {now + 99}
              2 3 100 {now} {now}
              3 1 -1 {now} {now}
              4 2 100 {now} {now}
            """);
        // Game time moves 50 seconds on, into the window of test 1, which must still not be drawn.
        // Tests 2 to 4 start and end at the same second, so both ends count as inside. By sort
        // order 3 comes first, but its chance of -1 leaves 4 unless a test is forced.
        TimeMachineDebug.Go(0, 0, 0, 50);
        AbTestsDeveloperSettings.forceAbTest = forced;
        AbTestsController.Init(state.Context);
        // The second Init runs with a contrary setting (null becomes true, true becomes false,
        // false becomes true), so a repeated draw would show as another group.
        AbTestsDeveloperSettings.forceAbTest = forced != true;
        AbTestsController.Init(state.Context);
        // The setting is static and would carry over into other tests.
        AbTestsDeveloperSettings.forceAbTest = null;

        Assert.Equal(group, state.Records.GetNode<AbTestSharedModel>().AbTestId);
        Assert.Equal(group != 0, LogReporterModel.TryGet("abtest", out _));
    }
}
