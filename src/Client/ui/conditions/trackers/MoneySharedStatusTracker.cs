/*
 * Turns each money model's amount into a condition value under its EntryId. Handle reports the
 * present amount and then follows ValueChangedEvent, while Actualize repeats the report for one
 * entry on demand; both go through Report, which holds the filter.
 */
using ConditionsSharedLogic;
using MoneyContent;
using ObrelEngine.Utils;
using SharedModel;

namespace Conditions.test;

/// <summary>Reports each balance. A balance of 0 is not reported, so its counter keeps the last amount above 0.</summary>
[Id(ConditionsLogicConditionTypes.HaveMoneyAbsolute)]
public sealed class MoneySharedStatusTracker : ConditionSharedStatusTracker<MoneySharedModel>
{
    public override void Actualize(int entryId)
    {
        if (map_.TryGetValue(RecordKey.Of(entryId), out var money))
            Report(money);
    }

    /// <summary>
    /// A missing entry is reported as a content error and gives an empty name, not null.
    /// </summary>
    public override string GetObjectName(int objectId)
    {
        if (context_.content!.TryGet(objectId, out MoneyEntry? money))
            return money.Title ?? "";
        Exc.Report(ExcMap.CONTENT_MISSING_DATA, $"Money Type with Id={objectId} doesn't exist", this);
        return "";
    }

    protected override void Handle(MoneySharedModel model)
    {
        // Needed because the event only tells of later changes.
        Report(model);
        Subscribe(model.ValueChangedEvent, args => Report(args.sender), alwaysValid: true);
    }

    private void Report(MoneySharedModel money)
    {
        if (money.Value > 0)
            Invoke(money.EntryId, money.Value);
    }
}
