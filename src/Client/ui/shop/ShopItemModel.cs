using ConditionsSharedLogic;
using ObrelEngine;
using ObrelEngine.Infrastructure;
using SharedModel;

namespace Shop;

/// <summary>The state of one shop entry: whether its item is bought, is available, and has been seen by the player.</summary>
public sealed class ShopItemModel(Context context, ShopInnerItemsEntry entry) : DisposableList
{
    private const string VIEWED_STATUS_KEY = "SHOP_ITEM_VIEWED_";

    private readonly ISharedModelManager manager_ = context.GetSharedObject<ISharedModelManager>();
    private readonly ITimeManager timeManager_ = context.GetSharedObject<ITimeManager>();
    private readonly string viewedKey_ = FormattableString.Invariant($"{VIEWED_STATUS_KEY}{entry.Id}");

    public event Action<bool>? ViewedStatusChanged;

    public ShopInnerItemsEntry Entry => entry;

    /// <summary>The player's record of the item; null before the first purchase or discount.</summary>
    public ShopItemSharedModel? SharedModel => manager_.GetNode<ShopItemSharedModel>(RecordKey.Of(entry.ShopItem.Id));

    public bool Bought => SharedModel is { PurchaseCount: > 0 };

    public bool Active => (entry.ShopItem.Entry is { ConsumableBool: true } || !Bought) && CheckCondition();

    /// <summary>Whether the player has seen the item. Stored on the device, outside the player's state.</summary>
    public bool ViewedStatus
    {
        get => LocalData.GetValueSafe(viewedKey_, false);
        set
        {
            // Each write saves a file.
            if (value != ViewedStatus)
                LocalData.SetValue(viewedKey_, value);
        }
    }

    public bool CheckCondition() => ConditionsSharedLogicUtils.IsOpen(entry.Condition, manager_, timeManager_);

    public void SetViewed()
    {
        ViewedStatus = true;
        ViewedStatusChanged.SafeInvoke(true);
    }
}
