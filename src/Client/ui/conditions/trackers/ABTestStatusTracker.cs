/*
 * Turns the player's A/B test id into condition statuses: Init reports the current test and
 * subscribes to changes, while Actualize answers for a single test on request. Every report passes
 * through Report, which filters the ids.
 */
using AbTestsContentModule;
using Conditions;
using ConditionsSharedLogic;
using ObrelEngine;
using ObrelEngine.Utils;
using SharedModel;

namespace ConditionsLogic;

/// <summary>Reports 1 for the A/B test that the player is in, and 0 for any other.</summary>
[Id(ConditionsLogicConditionTypes.ABActive)]
public sealed class ABTestStatusTracker : DisposableList, IConditionStatusTracker
{
    private AbTestSharedModel? abSharedModel_;

    public event Action<ConditionStatusChangedArgs>? StatusChanged;

    public void Init(Context context)
    {
        abSharedModel_ = context.GetSharedObject<ISharedModelManager>().GetNode<AbTestSharedModel>();
        // The old test is cleared before the new one is set: a change from 3 to 5 reports 3 as 0,
        // then 5 as 1.
        Subscribe(abSharedModel_.AbTestIdChangedEvent, args =>
        {
            Report(args.oldValue, 0);
            Report(args.newValue, 1);
        });
        Report(abSharedModel_.AbTestId, 1);
    }

    public void Actualize(int entryId)
    {
        if (abSharedModel_ is not null)
            Report(entryId, entryId == abSharedModel_.AbTestId ? 1 : 0);
    }

    public string GetObjectName(int objectId)
    {
        if (ContentMap.Find<AbTestEntry>(objectId) is { } test)
            return test.Title ?? "";
        Exc.Report(ExcMap.CONTENT_MISSING_DATA, $"AB Test with Id={objectId} doesn't exist");
        return "";
    }

    private void Report(int testId, int status)
    {
        // Ids of zero or below raise no event, so a change from 0 to 5 reports only 5.
        if (testId > 0)
            StatusChanged.SafeInvoke(new ConditionStatusChangedArgs(testId, status));
    }
}
