using Bonuses;
using MoneySharedLogic;
using SharedModel;
using Shop;

namespace ShopSharedLogic;

/// <summary>Buys a shop item. It is bought only if the outcome is <see cref="CommandOutcome.Done"/>.</summary>
public sealed class PurchaseShopItemCommand(int shopItemId, int bonusIndex, List<ItemModel>? customBonusesList = null)
    : SharedCommand<PurchaseShopItemCommandController>
{
    public int shopItemId = shopItemId;

    /// <summary>Which of the item's bonuses is rolled.</summary>
    public int bonusIndex = bonusIndex;

    /// <summary>The items that the player was shown. If set, they are given instead of a roll.</summary>
    public List<ItemModel>? customBonusesList = customBonusesList;

    /// <summary>True when the store has charged real money, so no price is checked or taken.</summary>
    public bool PaidInStore;

    /// <summary>
    /// Identifies the store's delivery, so that it is credited only once: the key is saved with the goods, and a command with a saved key is
    /// refused.
    /// </summary>
    public string? DeliveryKey;

    /// <summary>True when the command was refused because the player already owns this non-consumable item or subscription.</summary>
    public bool AlreadyOwned { get; internal set; }
}

public sealed class PurchaseShopItemCommandController : SharedCommandController<PurchaseShopItemCommand>
{
    private ShopItemsEntry shopItem_ = null!;
    private MoneyBatch? price_;

    public override bool Validate(out ExceptionArgs exception)
    {
        price_ = null;
        command.AlreadyOwned = false;
        if (!ShopSharedHelper.TryGetShopItem(this, command.shopItemId, out shopItem_!, out exception))
            return false;

        if (command.DeliveryKey is { } key && ShopSharedHelper.IsDelivered(Manager, key))
        {
            exception = new ExceptionArgs(ExcMap.RUNTIME_ERROR, $"trying to credit delivery {LogSecrets.LastFour(key)} multiple times", this);
            return false;
        }

        command.AlreadyOwned = ShopSharedHelper.IsOwned(Manager, shopItem_);
        if (command.AlreadyOwned)
        {
            exception = new ExceptionArgs(
                ExcMap.RUNTIME_ERROR, $"trying to purchase non-consumable shop item {command.shopItemId} multiple times", this);
            return false;
        }

        if (command.PaidInStore)
            return true;
        price_ = SumOfPrices();
        if (MoneyUtils.IsEnoughMoney(Manager, price_, out MoneyBatch missing))
            return true;
        exception = new ExceptionArgs(
            ExcMap.CONTENT_MISSING_DATA, $"Not enough money to buy item {command.shopItemId}: {string.Join(", ", missing)}", this);
        return false;
    }

    public override void Execute()
    {
        // The roll may throw, so it comes before anything is written.
        var goods = shopItem_.SubscriptionBool ? ShopSharedHelper.RollSubscription(this, shopItem_, daily: false) : RollGoods();
        if (price_ is not null)
            MoneySharedHelper.SpendMoney(Manager, price_, 0, "");

        if (shopItem_.SubscriptionBool)
        {
            ShopSharedHelper.StartSubscription(this, shopItem_, goods);
        }
        else
        {
            goods.Write();
            ShopSharedHelper.AddShopItem(Manager, TimeManager, command.shopItemId, purchace: true);
        }

        if (command.DeliveryKey is { } key)
            Manager.GetOrAddNode<DeliverySharedModel>(key).Timestamp = TimeManager.CurrentTimestamp;
    }

    private MoneyBatch SumOfPrices()
    {
        var sum = new MoneyBatch();
        foreach (var row in shopItem_.Price)
            sum.Add(new MoneyBatch(row.Price.Entry));
        return sum;
    }

    private BonusCredits RollGoods()
    {
        var goods = new BonusCredits();
        if (command.customBonusesList is { } shown)
        {
            var args = BonusSharedHelper.ArgsToGive(this);
            foreach (var item in shown)
                goods.Add(args, item);
        }
        else if (shopItem_.BonusesByIndex.GetValueOrDefault(command.bonusIndex) is { } bonus)
        {
            Context.GetSharedObject<BonusRoll>().RollItems(BonusSharedHelper.ArgsToGive(this, bonus), goods);
        }

        return goods;
    }
}
