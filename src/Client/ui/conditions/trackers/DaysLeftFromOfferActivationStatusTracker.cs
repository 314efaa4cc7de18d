/*
 * Passes each offer's age in whole days to Invoke under the offer's id. InitTracker fetches the
 * clock and asks for a Handle pass each second, so the count grows without any change to the
 * model.
 */
using Conditions;
using ConditionsSharedLogic;
using ObrelEngine.Infrastructure;
using ObrelEngine.Utils;
using SharedModel;
using Shop;

namespace ConditionsLogic;

/// <summary>Reports the full days since each offer was activated.</summary>
[Id(ConditionsLogicConditionTypes.DaysLeftFromOfferActivation)]
public sealed class DaysLeftFromOfferActivationStatusTracker : ConditionSharedStatusTracker<OfferSharedModel>
{
    private ITimeManager timeManager_ = null!;

    /// <summary>Does nothing: all offers are reported every second anyway.</summary>
    public override void Actualize(int entryId)
    {
    }

    public override string GetObjectName(int objectId) => context_.content!.Get<OffersEntry>(objectId)?.Title ?? "";

    protected override void InitTracker()
    {
        // Must come first, since Handle reads the clock.
        timeManager_ = context_.GetSharedObject<ITimeManager>();
        HandleEachSecond(timeManager_);
    }

    /// <summary>
    /// Days is the whole-day part of the span: 1 day 23 hours gives 1.
    /// </summary>
    protected override void Handle(OfferSharedModel model) =>
        Invoke(model.OfferId, TimeUtils.GetTimeLeftTimeSpan(model.ActivationTimestamp, timeManager_.CurrentTimestamp).Days);
}
