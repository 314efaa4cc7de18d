/*
 * Carries the input of a condition check from the callers to ConditionsSharedLogicUtils and on to
 * the trackers. The factories fill it for a whole conditional object, one condition, or a bare
 * type and object id. While an object is checked, SetCondition is called for each of its
 * conditions in turn. As a struct it is copied on each call, so those changes do not reach the
 * caller's value.
 */
using Conditions;
using ObrelEngine.Infrastructure;
using SharedModel;

namespace ConditionsSharedLogic;

/// <summary>The arguments of a condition check: what to check, and against which player state.</summary>
public struct SharedConditionArgs
{
    public ISharedModelManager manager;
    public ITimeManager timeManager;
    /// <summary>
    /// CheckCondition throws when this is null, and SharedConditionsManager finds the tracker
    /// through its type, not through conditionTypeId.
    /// </summary>
    public ConditionsEntry? condition;
    public ConditionalObjectsEntry? conditionalObject;

    /// <summary>The id of the object that the condition is about, such as a currency.</summary>
    public int? entryId;
    public int conditionTypeId;

    public static SharedConditionArgs Object(ISharedModelManager manager, ITimeManager timeManager, ConditionalObjectsEntry conditionalObject) =>
        new() { manager = manager, timeManager = timeManager, conditionalObject = conditionalObject };

    public static SharedConditionArgs Condition(ISharedModelManager manager, ITimeManager timeManager, ConditionsEntry condition)
    {
        var args = new SharedConditionArgs { manager = manager, timeManager = timeManager };
        args.SetCondition(condition);
        return args;
    }

    public static SharedConditionArgs EntryId(ISharedModelManager manager, ITimeManager timeManager, int? entryId, int conditionTypeId) =>
        new() { manager = manager, timeManager = timeManager, entryId = entryId, conditionTypeId = conditionTypeId };

    public static SharedConditionArgs EntryId(
        ISharedModelManager manager, ITimeManager timeManager, Content content, int entryId, string conditionKey) =>
        EntryId(manager, timeManager, entryId, ConditionsContentUtils.GetTypeId(conditionKey, content));

    public void SetCondition(ConditionsEntry condition)
    {
        // The condition, type and object id must change together, since trackers receive all
        // three.
        this.condition = condition;
        SetCondition(condition.ConditionType.Id, condition.ObjectId);
    }

    public void SetCondition(int typeId, int? entryId)
    {
        conditionTypeId = typeId;
        this.entryId = entryId;
    }
}
