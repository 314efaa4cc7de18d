using Conditions;
using ObrelEngine.Infrastructure;
using SharedModel;

namespace ConditionsSharedLogic;

/// <summary>Decides whether conditions hold for the player. Changes nothing.</summary>
public static class ConditionsSharedLogicUtils
{
    public static bool HasConditions(CachedContentLink<ConditionalObjectsEntry> conditionalObject) =>
        conditionalObject.Entry is { Conditions.HasItems: true };

    /// <summary>Returns whether the conditions of the arguments' conditional object hold. An object without conditions always passes.</summary>
    public static bool CheckObject(SharedConditionArgs args)
    {
        var gate = args.conditionalObject ?? throw new ArgumentException("There is no conditional object to check.", nameof(args));
        return gate.complexLogic ? CheckComplex(args, gate) : CheckSimple(args, gate);
    }

    /// <summary>Returns whether one condition holds. A condition without a measured value fails, so its negation holds.</summary>
    public static bool CheckCondition(SharedConditionArgs args)
    {
        var condition = args.condition ?? throw new ArgumentException("There is no condition to check.", nameof(args));
        return CheckConditionStatus(args, condition) != (condition.Negative == 1);
    }

    /// <summary>
    /// Gets the value that a relative condition counts from; 0 for others. Returns false for a relative condition whose object was never
    /// activated.
    /// </summary>
    public static bool TryGetStartingStatus(ConditionsEntry condition, ISharedModelManager manager, out long status)
    {
        status = 0;
        if (!IsRelative(condition))
            return true;
        if (!manager.TryGetNode<ConditionSharedModel>(RecordKey.Of(condition.Id), out var start)
            || start.ParentId != RecordKey.Of(condition.ConditionalObjectId.Id))
            return false;
        status = start.StartingStatus;
        return true;
    }

    public static long GetStartingStatus(ConditionsEntry condition, ISharedModelManager manager) =>
        IsRelative(condition) ? manager.GetNode<ConditionSharedModel>(RecordKey.Of(condition.Id))?.StartingStatus ?? 0 : 0;

    /// <summary>Returns whether the conditions that a row links to hold. A row without a link always passes.</summary>
    internal static bool IsOpen(CachedContentLink<ConditionalObjectsEntry> gate, ISharedModelManager manager, ITimeManager timeManager) =>
        gate.Entry is not { } entry || CheckObject(SharedConditionArgs.Object(manager, timeManager, entry));

    internal static bool IsRelative(ConditionsEntry condition) => condition.type is { Relative: not 0 };

    private static bool CheckSimple(SharedConditionArgs args, ConditionalObjectsEntry gate)
    {
        foreach (var condition in gate.Conditions)
        {
            args.SetCondition(condition);
            if (!CheckCondition(args))
                return false;
        }

        return true;
    }

    /// <summary>Checks an OR of AND groups. A condition with logic 1 is the last of its group.</summary>
    private static bool CheckComplex(SharedConditionArgs args, ConditionalObjectsEntry gate)
    {
        var anyHolds = false;
        var groupHolds = true;
        for (var i = 0; i < gate.Conditions.Count; i++)
        {
            var condition = gate.Conditions.Item(i);
            args.SetCondition(condition);
            groupHolds &= CheckCondition(args);
            if (condition.Logic != 1 && i < gate.Conditions.Count - 1)
                continue;
            anyHolds |= groupHolds;
            groupHolds = true;
        }

        return anyHolds;
    }

    private static bool CheckConditionStatus(SharedConditionArgs args, ConditionsEntry condition)
    {
        if (condition.type is not { } type || !TryGetStatus(args, condition, out var status))
            return false;
        if (type.Relative == 1)
            status -= GetStartingStatus(condition, args.manager);

        return type.ComparisonType switch
        {
            ConditionComparisonType.EQUALS => status == condition.Status,
            ConditionComparisonType.MORE_OR_EQUALS => status >= condition.Status && IsWithinBound(status, condition, type),
            ConditionComparisonType.MORE => status > condition.Status && IsWithinBound(status, condition, type),
            _ => false,
        };
    }

    /// <summary>Checks the upper bound. A bound of 0 means "unbounded" only when the threshold is above 0: write "more than 0" as "1 or more".</summary>
    private static bool IsWithinBound(long status, ConditionsEntry condition, ConditionTypesEntry type)
    {
        if (condition.StatusMax < condition.Status)
            return condition.StatusMax == 0;
        return type.ComparisonTypeMax switch
        {
            ConditionComparisonType.LESS => status < condition.StatusMax,
            ConditionComparisonType.LESS_OR_EQUALS => status <= condition.StatusMax,
            _ => true,
        };
    }

    private static bool TryGetStatus(SharedConditionArgs args, ConditionsEntry condition, out long status)
    {
        if (!args.manager.TryGetNode<ConditionCounterSharedModel>(condition.GetId(), out var counter))
            return SharedConditionsManager.TryGetStatus(args, out status);
        status = counter.Status;
        return true;
    }
}
