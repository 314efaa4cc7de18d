/*
 * Checks how money records track their changes during a command and how the player's records are
 * looked up. The theory picks an action from Steps by name and runs it inside state.Do on a map
 * that already holds record "1" with value 5. It then compares two traces: the command's message,
 * which carries the outcome, and the value events, which carry the steps on the way. The other
 * tests cover writes made outside a command and searches by class, key and parent.
 */
using SharedModel;

namespace Quarn.Client.Tests.Model.Core;

public sealed class RecorderTests
{
    /// <summary>
    /// Attribute arguments cannot hold delegates, so InlineData names a step and the name must
    /// match a key here. The tuple assignments write from left to right: "written twice" takes the
    /// value from 5 to 7 to 8 within one command.
    /// </summary>
    private static readonly Dictionary<string, Action<SharedModelMapNode<MoneySharedModel>>> Steps = new()
    {
        ["nothing"] = _ => { },
        ["written twice"] = map => (map["1"].Value, map["1"].Value) = (7, 8),
        ["written back"] = map => (map["1"].Value, map["1"].Value) = (7, 5),
        ["added"] = map => map.Add("2", new MoneySharedModel("2") { Value = 3 }),
        ["added and written"] = map => map.GetOrAddNew("2", key => new MoneySharedModel(key) { EntryId = 2 }).Value = 3,
        ["removed"] = map => map.Remove("1"),
        ["put back"] = map =>
        {
            var money = map["1"];
            map.Remove("1");
            map.Add("1", money);
        },
        ["replaced"] = map =>
        {
            map["1"].Value = 6;
            map["1"] = new MoneySharedModel("1") { Value = 9 };
        },
    };

    /// <param name="diff">The command's message as text; none for a removed record.</param>
    /// <param name="events">Every raised change with its old and new value.</param>
    [Theory]
    [InlineData("nothing", "", "")]
    [InlineData("written twice", "1 Value: 8", "5>7 7>8")]
    [InlineData("written back", "1 Value: 5", "5>7 7>5")]
    [InlineData("added", "2", "")]
    [InlineData("added and written", "2 Value: 3", "0>3")]
    [InlineData("removed", "", "")]
    [InlineData("put back", "", "")]
    [InlineData("replaced", "1 EntryId: 0 Value: 9 Virgin: False", "5>6")]
    public void ACommandLeavesItsChangesAndRaisesThemInOrder(string step, string diff, string events)
    {
        using var state = new PlayerState();
        var map = state.Records.GetMap<MoneySharedModel>();
        List<string> raised = [];
        // Subscribing before any record exists lets the handler reach "1" and also a "2" that a
        // step adds. The starting 5 is set in the initializer, ahead of the subscription, so no
        // 0>5 is raised.
        using var watch = map.ManageNowAndNew((money, removed) =>
        {
            if (!removed)
                money.ValueChangedEvent.Subscribe(args => raised.Add($"{args.oldValue}>{args.newValue}"));
        });
        state.Do(_ => map.Add("1", new MoneySharedModel("1") { Value = 5 }));

        var act = state.Do(_ => Steps[step](map));
        Assert.Equal(CommandOutcome.Done, act.Outcome);
        var message = state.Commands.SharedModelMessagePool.TryGetMessage(act);
        var fields = message is MoneyUpdateMessage ? message.ToString()!.Replace("Money: {", "").Replace("}", "") : "";
        // Splitting on blanks and line ends and dropping empty words keeps the layout of the
        // message text out of the comparison. A message with a blank Id and no fields becomes "".
        Assert.Equal(diff, string.Join(' ', $"{message!.Id} {fields}".Split(' ', '\n').Where(word => word.Length > 0)));
        // Equal entries collapse into one, so a change heard through two subscriptions counts
        // once.
        Assert.Equal(events, string.Join(' ', raised.Distinct()));
    }

    [Fact]
    public void AWriteOutsideACommandChangesNeitherRecordNorMap()
    {
        using var state = new PlayerState();
        var map = state.Records.GetMap<MoneySharedModel>();
        state.Do(_ => map.Add("1", new MoneySharedModel("1")));
        Action[] writes =
        [
            () => map["1"].Value = 5,
            () => map.Add("2", new MoneySharedModel("2")),
            () => map["1"] = new MoneySharedModel("1") { Value = 5 },
            () => map.Remove("1"),
            () => map.Add(KeyValuePair.Create("2", new MoneySharedModel("2"))),
            () => map.Remove(map.Single()),
            map.Clear,
        ];
        foreach (var write in writes)
            Assert.Equal("only modify model in shared commands!", Assert.Throws<InvalidOperationException>(write).Message);
        // The first Value is the record of the map's only pair, the second its balance: still 0,
        // and no "2" was added.
        Assert.Equal(0, Assert.Single(map).Value.Value);
    }

    [Fact]
    public void TheStateFindsRecordsByClassKeyAndParent()
    {
        using var state = new PlayerState();
        Assert.InRange(state.Records.Data.Count, 19, int.MaxValue);
        state.Do(records =>
        {
            // Parents are 7 for "1", 8 for "2" and none for "3", so a search for "7" must give
            // only "1" and a search for null only "3".
            records.GetOrAddNode<ConditionSharedModel>("1").ConditionalObjectId = "7";
            records.GetOrAddNode<ConditionSharedModel>("2").ConditionalObjectId = "8";
            records.GetOrAddNode<ConditionSharedModel>("3");
            Assert.Same(records.GetOrAddNode<ConditionSharedModel>("1"), records.GetNode(typeof(ConditionSharedModel), "1"));
        });
        Assert.Equal(["1"], state.Records.GetChildren<ConditionSharedModel>("7").Keys);
        Assert.Equal(["3"], state.Records.GetChildren<ConditionSharedModel>(null).Keys);
        Assert.Null(state.Records.GetNode<ConditionSharedModel>(""));
        Assert.Null(state.Records.GetNode<ConditionSharedModel>("4"));
        Assert.Empty(state.Reports.All);

        var old = state.Records.GetNode<TimeSharedModel>();
        state.Records.Clear();
        Assert.NotSame(old, state.Records.GetNode<TimeSharedModel>(""));
        Assert.Empty(state.Records.GetNodes<ConditionSharedModel>());
    }
}
