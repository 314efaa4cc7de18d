/*
 * Activates conditional objects by storing a record for each, plus a starting value for each of
 * its relative conditions. Validate looks up every id first, so one undefined id refuses the whole
 * command, and Execute can rely on the rows being there. ConditionsSharedLogicUtils later
 * subtracts the starting values from the measured ones.
 */
using Conditions;
using SharedModel;

namespace ConditionsSharedLogic;

/// <summary>Marks conditional objects as active. Their relative conditions count from now, also when they were active before.</summary>
public sealed class ActivateConditionalObjectCommand(List<int> ids) : SharedCommand<ActivateConditionalObjectCommandController>
{
    public List<int> ids = ids;

    public ActivateConditionalObjectCommand(int id)
        : this([id])
    {
    }
}

public sealed class ActivateConditionalObjectCommandController : SharedCommandController<ActivateConditionalObjectCommand>
{
    public override bool Validate(out ExceptionArgs exception)
    {
        foreach (var id in command.ids)
            if (!IsDefined(id, out exception))
                return false;
        return base.Validate(out exception);
    }

    public override void Execute()
    {
        foreach (var id in command.ids)
            Activate(ContentMap.Find<ConditionalObjectsEntry>(id)!);
    }

    internal static bool IsDefined(int id, out ExceptionArgs refusal)
    {
        var isDefined = ContentMap.Find<ConditionalObjectsEntry>(id) is not null;
        refusal = isDefined ? default : new ExceptionArgs(ExcMap.CONTENT_MISSING_DATA, $"Conditional object {id} not defined! ");
        return isDefined;
    }

    private void Activate(ConditionalObjectsEntry gate)
    {
        var key = RecordKey.Of(gate.Id);
        var known = Manager.GetNode<ConditionalObjectSharedModel>(key);
        var active = known ?? new ConditionalObjectSharedModel(key);
        active.ConditionalObjectId = gate.Id;
        // An object without conditions gets no record, and its check passes anyway.
        if (!gate.Conditions.HasItems)
            return;

        foreach (var condition in gate.Conditions)
            if (ConditionsSharedLogicUtils.IsRelative(condition))
                StoreStart(condition, key);
        // A new record joins the state only after its fields and starting values are set; a known
        // one is already there.
        if (known is null)
            Manager.GetNodes<ConditionalObjectSharedModel>().Add(key, active);
    }

    /// <summary>
    /// Replaces an earlier start. With a counter at 40 the start is 40, so a later 55 counts as 15.
    /// A missing or negative counter starts at 0.
    /// </summary>
    private void StoreStart(ConditionsEntry condition, string parentKey)
    {
        var key = RecordKey.Of(condition.Id);
        Manager.GetNodes<ConditionSharedModel>()[key] = new ConditionSharedModel(key)
        {
            StartingStatus = Math.Max(0, Manager.GetNode<ConditionCounterSharedModel>(condition.GetId())?.Status ?? 0),
            ConditionTypeId = condition.ConditionType.Id,
            ConditionId = condition.Id,
            ConditionalObjectId = parentKey,
        };
    }
}
