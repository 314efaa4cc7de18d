/*
 * Checks when a conditional object counts as open, given the statuses stored for its conditions.
 * Measure writes a status through a command, and IsOpen asks
 * ConditionsSharedLogicUtils.CheckObject with the state's records and time manager. The tables set
 * thresholds, groups and negation. Further tests cover activation, which fixes the starting point
 * of relative conditions, and trackers, which supply a status when none is stored.
 */
using Conditions;
using ConditionsSharedLogic;
using Quarn.Client.Tests.Ui;
using SharedModel;

namespace Quarn.Client.Tests.Model.Conditions;

public sealed class ConditionTests
{
    private const int Equal = ConditionComparisonType.EQUALS;
    private const int AtLeast = ConditionComparisonType.MORE_OR_EQUALS;
    private const int More = ConditionComparisonType.MORE;
    private const int Below = ConditionComparisonType.LESS;
    private const int AtMost = ConditionComparisonType.LESS_OR_EQUALS;

    /// <summary>
    /// Condition 7 belongs to object 1 and asks for 10 kills of enemy 3, counted from the
    /// activation. Object 2 exists but has no conditions.
    /// </summary>
    private const string Progress = """
        condition_types id key_id object_type comparison_type relative
          1 kills enemy 1 1
        conditional_objects id
          1
          2
        conditions id conditional_object_id condition_type object_id status
          7 1 1 3 10
        """;

    /// <summary>
    /// A bound of 0 sets no limit beside threshold 5, but beside threshold 0 it counts: Below 0
    /// lets nothing through and AtMost 0 only 0. A bound of 3 under threshold 5 leaves nothing.
    /// Equal ignores the bound, and the unknown comparison 9 passes no status.
    /// </summary>
    [Theory]
    [InlineData(AtLeast, 5, Below, 0, "5 6 7 8 9 10 11")]
    [InlineData(More, 5, Below, 10, "6 7 8 9")]
    [InlineData(AtLeast, 5, AtMost, 10, "5 6 7 8 9 10")]
    [InlineData(AtLeast, 9, 2, 10, "9 10 11")]
    [InlineData(AtLeast, 5, AtMost, 3, "")]
    [InlineData(AtLeast, 0, Below, 0, "")]
    [InlineData(AtLeast, 0, AtMost, 0, "0")]
    [InlineData(Equal, 5, Below, 3, "5")]
    [InlineData(9, 5, Below, 0, "")]
    public void AStatusPassesBetweenThresholdAndBound(int comparison, int threshold, int upperComparison, int bound, string passing)
    {
        using var state = new PlayerState().With($"""
            condition_types id key_id comparison_type comparison_type_max
              1 count {comparison} {upperComparison}
            conditional_objects id
              1
            conditions id conditional_object_id condition_type status status_max
              1 1 1 {threshold} {bound}
            """);
        Assert.Equal(passing, string.Join(' ', Enumerable.Range(0, 12).Where(status =>
        {
            // The conditions row names no object_id, so its status is stored under 0. Each call
            // replaces the status before it.
            Measure(state, 0, status);
            return IsOpen(state, 1);
        })));
    }

    /// <param name="rows">A word for each: 1 holds, 0 fails, ? was never measured; ! negates, | ends a group.</param>
    [Theory]
    [InlineData("", true)]
    [InlineData("1 1", true)]
    [InlineData("1 0", false)]
    [InlineData("1 1| 0 1", true)]
    [InlineData("1 0| 1 0", false)]
    [InlineData("0| 1 1", true)]
    [InlineData("0| 0|", false)]
    [InlineData("?", false)]
    [InlineData("?! 0!", true)]
    public void OneGroupHasToHoldInFull(string rows, bool isOpen)
    {
        var words = rows.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        // The ids fall while sort_val rises, so ordering by id would break the groups. The two
        // leading spaces make Parse take the line as a row and not as a new table. A first word
        // "1|" gives "9 1 1 1 1 0 1 0".
        var lines = words.Select((word, i) => $"  {9 - i} 1 1 {i + 1} 1 {i} {(word.Contains('|') ? 1 : 0)} {(word.Contains('!') ? 1 : 0)}");
        using var state = new PlayerState().With($"""
            condition_types id key_id object_type
              1 has thing
            conditional_objects id
              1
            conditions id conditional_object_id condition_type object_id status sort_val logic negative
            {string.Join('\n', lines)}
            """);
        // Rows marked ? get no status at all, which differs from a stored 0; i + 1 is the
        // object_id written above.
        foreach (var (i, word) in words.Index().Where(row => row.Item[0] != '?'))
            Measure(state, i + 1, word[0] - '0');
        Assert.Equal(isOpen, IsOpen(state, 1));
    }

    [Fact]
    public void ARelativeConditionCountsFromEachActivation()
    {
        using var state = new PlayerState().With(Progress);
        var condition = state.Context.content!.Get<ConditionsEntry>(7)!;
        Measure(state, 3, 40);
        // A stored status alone sets no starting point; only the activation does.
        Assert.False(ConditionsSharedLogicUtils.TryGetStartingStatus(condition, state.Records, out _));

        state.Run(new ActivateConditionalObjectCommand(1));
        Assert.True(ConditionsSharedLogicUtils.TryGetStartingStatus(condition, state.Records, out var start));
        Assert.Equal(40, start);
        Measure(state, 3, 49);
        Assert.False(IsOpen(state, 1));
        Measure(state, 3, 50);
        Assert.True(IsOpen(state, 1));

        // Activating again moves the start from 40 to 50, so the progress is 0 of 10 and the
        // object closes.
        state.Run(new ActivateConditionalObjectCommand(1));
        Assert.False(IsOpen(state, 1));
    }

    [Fact]
    public void OneWrongIdRefusesTheWholeList()
    {
        using var state = new PlayerState().With(Progress);
        // Fetched once and read after later commands, so the test also relies on this being a live
        // view.
        var active = state.Records.GetNodes<ConditionalObjectSharedModel>();
        state.Run(new ActivateConditionalObjectCommand([1, 5]));
        Assert.Empty(active);

        // The second has no conditions, so it never becomes active.
        state.Run(new ActivateConditionalObjectCommand([1, 2]));
        state.Run(new DeactivateConditionalObjectCommand([1, 2]));
        // Object 2 is not active, so the whole list is refused and object 1 stays active.
        Assert.Equal(["1"], active.Keys);
        state.Run(new DeactivateConditionalObjectCommand(1));
        Assert.Empty(active);
        Assert.Equal(["Conditional object 5 not defined! ", "Conditional object 2 not active!"], state.Reports.All.Select(report => report.title));
    }

    [Fact]
    public void StatusesAreStoredAndRemovedByKeyAndAnUnknownTypeIsSkipped()
    {
        using var state = new PlayerState().With(Progress);
        state.Run(new SetConditionStatusCommand(
        [
            new() { TypeId = 1, EntryId = 3, Status = 1 },
            new() { TypeId = 9, Status = 2 },
            new() { TypeId = 1, Status = long.MaxValue },
            new() { TypeId = 1, EntryId = 3, Remove = true },
        ]));
        // The last entry removes what the first one stored, and type 9 has no row. What remains is
        // the status without an EntryId, kept under the bare key "kills" and not cut to an int.
        var counter = Assert.Single(state.Records.GetNodes<ConditionCounterSharedModel>()).Value;
        Assert.Equal(("kills", 1, long.MaxValue), (counter.Id, counter.ConditionTypeId, counter.Status));
        Assert.Equal([ExcMap.RUNTIME_WARNING], state.Reports.Keys);
    }

    [Fact]
    public void ATrackerAnswersOnlyWhileNoStatusIsStored()
    {
        using var state = new PlayerState().With(Progress);
        // The tracker is found by the key_id "kills" and reports 10 for enemy 3, which meets the
        // condition. The stored 9 then wins over it, although it is lower.
        SharedConditionsManager.Init(new Trackers());
        Assert.True(IsOpen(state, 1));
        Measure(state, 3, 9);
        Assert.False(IsOpen(state, 1));
    }

    private static void Measure(PlayerState state, int objectId, long status) =>
        state.Run(new SetConditionStatusCommand([new() { TypeId = 1, EntryId = objectId, Status = status }]));

    private static bool IsOpen(PlayerState state, int id) => ConditionsSharedLogicUtils.CheckObject(
        SharedConditionArgs.Object(state.Records, state.Commands.TimeManager, state.Context.content!.Get<ConditionalObjectsEntry>(id)!));

    private sealed class Trackers : FixedScanner
    {
        public override Dictionary<string, Type> GetTypesMapByNameSafe<T>() => new() { ["kills"] = typeof(Kills) };
    }

    private sealed class Kills : ISharedConditionTracker
    {
        public int GetStatus(SharedConditionArgs args) => args.entryId == 3 ? 10 : 0;
    }
}
