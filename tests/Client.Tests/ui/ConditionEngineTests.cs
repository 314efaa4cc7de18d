/*
 * Runs the condition trackers on a saved game with small tables and checks which conditional
 * objects, called gates here, are fulfilled. A change of money, test group, offer or time reaches
 * a tracker, which stores the new status through a command, and the gate's Fulfilled follows from
 * it. The constructor loads the tables and the game but leaves trackers.Start to the tests,
 * because they first set up the state the trackers should find. Finished commands are collected,
 * so a test can also tell that nothing was stored.
 */
using AbTestsSharedModule;
using Conditions;
using ConditionsModule;
using ConditionsSharedLogic;
using MoneySharedLogic;
using ObrelEngine.Infrastructure;
using Quarn.Client.Tests.Model;
using Quarn.Client.Tests.Model.Save;
using SharedModel;
using ShopSharedLogic;

namespace Quarn.Client.Tests.Ui;

public sealed class ConditionEngineTests : IDisposable
{
    /// <summary>
    /// Ids of the rows in conditional_objects; the row with the same number in conditions holds
    /// what the gate asks for.
    /// </summary>
    private const int Rich = 1, InGroup = 2, TwoDaysOld = 3, DiscountOver = 4, EarnedMore = 5;
    private const int Day = TimeUtils.SECONDS_IN_ONE_DAY;

    /// <summary>The shop announces the first four objects.</summary>
    private const string Tables = """
        money id
          1
          2
        condition_types id key_id object_type comparison_type comparison_type_max
          1 hvmnabs money 1 2
          2 ab ab_test 0 2
          3 dslftfrmoffractvcn offers 1 2
          4 hvdscntstts shop_items 0 2
        conditional_objects id
          1
          2
          3
          4
          5
        conditions id conditional_object_id condition_type object_id status description
          1 1 1 1 100 %count%/%status%
          2 2 2 3 1 -
          3 3 3 1 2 -
          4 4 4 1 2 -
          5 5 1 2 10 -
        shop_items id consumable
          1 1
        shop_inner_items id condition
          1 1
          2 2
          3 3
        shop_item_inapps id shop_item condition
          1 1 4
        """;

    private readonly SavedGame game = new();
    private readonly ConditionsTrackersController trackers;
    private readonly List<ISharedCommand> commands = [];

    public ConditionEngineTests()
    {
        State.With(Tables);
        ConditionsModuleController.Execute(State.Context);
        trackers = State.Context.GetSharedObject<ConditionsTrackersController>();
        game.Load();
        // Subscribed after Load, so the list does not begin with commands from loading.
        State.Commands.CommandFinished += commands.Add;
    }

    private PlayerState State => game.State;

    private ConditionsSharedModelHandler Handler => State.Context.GetSharedObject<ConditionsSharedModelHandler>();

    /// <summary>
    /// Gate 5 is left out: no shop table names it, so it is not tracked until a test registers it.
    /// </summary>
    private string OpenGates => string.Join(' ', Enumerable.Range(1, 4).Where(id => Gate(id).Fulfilled));

    /// <summary>
    /// The status the trackers have stored, which can lag behind the money in the records.
    /// </summary>
    private long StoredMoney => trackers.GetStatusFromCache(1, 1);

    public void Dispose() => game.Dispose();

    [Fact]
    public void EachTrackerOpensItsGateAndAQuietSecondCostsNoCommand()
    {
        game.Earn(150);
        trackers.Start();
        Assert.Equal($"{Rich}", OpenGates);

        State.Run(new InitAbTestCommand(3));
        State.Run(new ActivateOfferCommand(1, 1));
        // The discount ends one day from now, so ten seconds short of that its gate is still shut,
        // and Pass(10) opens it. The offer condition asks for 2 days and is met after the further
        // day below.
        State.Run(new SetShopItemDicountTimerCommand(1, State.Now + Day));
        Pass(Day - 10);
        Assert.Equal($"{Rich} {InGroup}", OpenGates);
        Pass(10);
        Assert.Equal($"{Rich} {InGroup} {DiscountOver}", OpenGates);

        State.Run(new InitAbTestCommand(5));
        // 150 - 51 = 99 is one short of 100 and closes the first gate, as group 5 in place of 3
        // closes the second.
        game.Earn(-51);
        Pass(Day);
        Assert.Equal($"{TwoDaysOld} {DiscountOver}", OpenGates);

        commands.Clear();
        // No jump in time, just two seconds of ticks in which nothing has changed.
        Pass(0);
        Assert.Empty(commands);
        Assert.Empty(State.Reports.All);
    }

    [Theory]
    [InlineData(7, 1)]
    [InlineData(5, 0)]
    public void OfTheReportsThatWaitedOnlyTheLastCounts(int last, int statusCommands)
    {
        game.Earn(5);
        trackers.Start();
        commands.Clear();

        State.Do(records =>
        {
            // Writes the money straight into the records and reports it twice within one State.Do.
            // The stored status stays 5 until that ends, and then the last value is compared with
            // it: 7 costs one command, while 5 is no change and costs none.
            foreach (var value in (int[])[6, last])
            {
                records.GetNode<MoneySharedModel>("1")!.Value = value;
                trackers.TryActualize(Gate(Rich).Conditions.Item(0));
            }

            Assert.Equal(5, StoredMoney);
        });

        Assert.Equal(last, StoredMoney);
        Assert.Equal(statusCommands, commands.Count(command => command is SetConditionStatusCommand));
        Assert.Empty(State.Reports.All);
    }

    [Fact]
    public void TheEngineGoesOnAfterOneOfItsCommandsHasThrown()
    {
        trackers.Start();
        // The throwing handler is attached to the counters for this one gain and goes away with
        // the using statement. The failed 5 is not lost: the next gain brings the stored status to
        // 105.
        using (State.Records.GetMap<ConditionCounterSharedModel>().ManageNowAndNew((_, _) => throw new InvalidOperationException(), skipIteration: true))
            game.Earn(5);
        Assert.Contains(commands, command => command is SetConditionStatusCommand { Outcome: CommandOutcome.Failed });

        game.Earn(100);
        Assert.Equal((105, $"{Rich}"), (StoredMoney, OpenGates));
    }

    [Fact]
    public void ALoadUnderRunningTrackersKeepsTheSaveAndIsFollowed()
    {
        game.Earn(800);
        trackers.Start();
        game.Await(game.Saves.Save());
        game.Earn(-790);
        // Wipes the money and the counters while the trackers run, so the load has to bring back
        // both.
        State.Do(records =>
        {
            records.GetNodes<MoneySharedModel>().Clear();
            records.GetNodes<ConditionCounterSharedModel>().Clear();
        });
        Assert.Equal("", OpenGates);

        game.Load();
        Assert.Equal((800, $"{Rich}", false), (State.Money(1), OpenGates, File.Exists(game.Aside)));
        // 800 - 750 = 50 is under 100, so the gate closes, which shows that the trackers follow
        // the loaded records.
        game.Earn(-750);
        Assert.Equal((50, ""), (StoredMoney, OpenGates));
        Assert.Empty(State.Reports.All);
    }

    [Fact]
    public void AnObjectsHandlerHearsOfChangesAndItsCounterGoesWithIt()
    {
        State.Run(new AddMoneyCommand(2, 4, "test"));
        trackers.Start();
        // A counter is named by the key of its condition type and the object id. None exists for
        // money 2 yet, as the shop does not announce gate 5.
        Assert.Null(State.Records.GetNode<ConditionCounterSharedModel>("hvmnabs_2"));

        List<bool> told = [];
        var gate = Gate(EarnedMore);
        (gate.obj, gate.fulfilledHandler) = (this, (_, fulfilled) => told.Add(fulfilled));
        trackers.SyncActivatedObject(gate, refresh: false);
        // The amount goes from 4 to 5 to 10 against a threshold of 10, so the handler is told
        // false once and then true.
        State.Run(new AddMoneyCommand(2, 1, "test"));
        State.Run(new AddMoneyCommand(2, 5, "test"));
        Assert.Equal([false, true], told);

        State.Run(new DeactivateConditionalObjectCommand(EarnedMore));
        Assert.Null(State.Records.GetNode<ConditionCounterSharedModel>("hvmnabs_2"));
    }

    [Theory]
    [InlineData(40, "40/100")]
    [InlineData(250, "100/100")]
    public void ProgressIsACountForThresholdsAndYesOrNoForTheRest(int money, string title)
    {
        game.Earn(money);
        trackers.Start();
        var (counted, plain) = (Gate(Rich).Conditions.Item(0), Gate(InGroup).Conditions.Item(0));

        // The title caps the count at the threshold, so 250 reads 100/100, while
        // TryGetCounterValues hands out the full 250.
        Assert.Equal(title, Handler.GetTitle(counted));
        Assert.True(Handler.TryGetCounterValues(counted, out var current, out var max));
        Assert.Equal((money, 100), (current, max));
        // A condition without a count gives 0 of 1 while it is not met.
        Assert.True(Handler.TryGetCounterValues(plain, out current, out max));
        Assert.Equal((0, 1), (current, max));
    }

    private ConditionalObjectsEntry Gate(int id) => State.Context.content!.Get<ConditionalObjectsEntry>(id)!;

    /// <summary>Moves the clock on, and lets it tick.</summary>
    private void Pass(int seconds)
    {
        // The jump is relative to the present time. The 20 frames of 0.1 seconds after it give the
        // trackers two seconds to notice.
        var clock = State.Context.GetSharedObject<ITimeManager>();
        clock.SetTime(clock.TrueCurrentTimestamp + seconds);
        game.Host.Step(20, 0.1f);
    }
}
