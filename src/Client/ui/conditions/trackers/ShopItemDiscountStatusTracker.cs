using Conditions;
using ConditionsSharedLogic;
using ObrelEngine.Infrastructure;
using ObrelEngine.Utils;
using SharedModel;
using Shop;

namespace ConditionsLogic;

/// <summary>Reports for each shop item whether its discount has not begun, runs or is over.</summary>
[Id(ConditionsLogicConditionTypes.HaveDiscountStatus)]
public sealed class ShopItemDiscountStatusTracker : ConditionSharedStatusTracker<ShopItemSharedModel>
{
    public const int NotSet = 0;
    public const int Running = 1;
    public const int Over = 2;

    private ITimeManager timeManager_ = null!;

    /// <summary>Does nothing: all items are reported every second anyway.</summary>
    public override void Actualize(int entryId)
    {
    }

    public override string GetObjectName(int objectId) => context_.content!.Get<ShopItemsEntry>(objectId)?.Title ?? "";

    protected override void InitTracker()
    {
        timeManager_ = context_.GetSharedObject<ITimeManager>();
        HandleEachSecond(timeManager_);
    }

    protected override void Handle(ShopItemSharedModel model) =>
        Invoke(model.ItemId, model.DiscountEndTimestamp == 0 ? NotSet : timeManager_.CurrentTimestamp < model.DiscountEndTimestamp ? Running : Over);
}
