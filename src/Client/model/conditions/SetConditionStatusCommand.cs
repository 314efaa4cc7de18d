using Conditions;
using SharedModel;

namespace ConditionsSharedLogic;

/// <summary>Stores measured values, and removes those that nobody needs any more.</summary>
public sealed class SetConditionStatusCommand(List<ConditionStatus> statuses) : SharedCommand<SetConditionStatusCommandController>
{
    public List<ConditionStatus> statuses = statuses;
}

public sealed class SetConditionStatusCommandController : SharedCommandController<SetConditionStatusCommand>
{
    public override void Execute()
    {
        var counters = Manager.GetNodes<ConditionCounterSharedModel>();
        foreach (var status in command.statuses)
        {
            var key = ConditionsContentUtils.GetKey(status.TypeId, status.EntryId == 0 ? null : status.EntryId);

            // An unknown type, which is reported by now.
            if (key.Length == 0)
                continue;
            if (status.Remove)
                counters.Remove(key);
            else
                Store(counters, key, status);
        }
    }

    private static void Store(IDictionary<string, ConditionCounterSharedModel> counters, string key, ConditionStatus status)
    {
        // A new counter joins the map complete: those who follow the map read it at that moment.
        if (!counters.TryGetValue(key, out var counter))
            counter = new ConditionCounterSharedModel(key);
        counter.ObjectId = status.EntryId;
        counter.ConditionTypeId = status.TypeId;
        Log.Info("SetConditionStatus for {0}: {1}", key, status.Status);
        counter.Status = status.Status;
        counters[key] = counter;
    }
}
