/*
 * Pairs each button of a shop card with the price row of the same index and sends the purchase
 * when it is clicked. A click goes first to the bonuses component, which may take it over, and
 * otherwise to the shared command queue. Both paths end in the same callback, which unlocks the
 * buttons and raises OnPurchase only when the outcome is Done.
 */
using ObrelEngine;
using SharedModel;
using ShopSharedLogic;

namespace Shop;

/// <summary>Binds a button to each price row, hides the other buttons, and buys the item.</summary>
public sealed class ShopConstructorPurchaseComponent : ShopConstructorComponent<UniversalPurchaseButtonHierarchy>, IShopConstructorPurchaseComponent
{
    private const string DefaultAdsTrigger = "shop_item";

    private SharedCommandsManager commandsManager_ = null!;

    /// <summary>True while the purchase command is pending. It may be queued behind another command or a load.</summary>
    private bool isWaiting_;

    public event Action<IShopConstructorPurchaseComponent, int>? OnPurchase;

    protected override void OnStart(UniversalPurchaseButtonHierarchy[] elements)
    {
        commandsManager_ = master_.Context.GetSharedObject<SharedCommandsManager>();
        foreach (var element in elements)
        {
            // If two rows share an index, the last one wins; a button without a row is hidden.
            var row = master_.Entry.Price.LastOrDefault(row => row.Index == element.index);
            element.SetActive(row is not null);
            if (row is not null)
                Add(element, row);
        }
    }

    private void Add(UniversalPurchaseButtonHierarchy element, ShopItemPriceEntry row)
    {
        var button = AddDisposable(new UniversalPurchaseButton(element, master_.Context));
        button.Init(row.Price.Entry, notEnoughColor: null);
        button.SetAdsTriggerAndName(string.IsNullOrEmpty(row.AdsTrigger) ? DefaultAdsTrigger : row.AdsTrigger, master_.Entry.AdminTitle);
        button.SetLocalization(new UniversalPurchaseButtonLocalization
        {
            commonLabel = Localisation.Get(LangMap.uiShopBuy),
            freeLabel = Localisation.Get(LangMap.uiShopFree),
            adsLabel = Localisation.Get(LangMap.uiShopFree),
            forTicketsLabel = Localisation.Get(LangMap.uiShopGet),
        });
        Subscribe(() => button.OnPurchase += PurchaseHandler, () => button.OnPurchase -= PurchaseHandler);
    }

    private void PurchaseHandler(UniversalPurchaseButton button)
    {
        // One flag serves the whole card, so a second click on any of its buttons is dropped until
        // Finish runs.
        if (isWaiting_)
            return;
        isWaiting_ = true;
        // Comparing with true covers two cases: null when the card has no bonuses component, and
        // false when that component declines. If it returns true, it must call Finish, or the
        // buttons stay blocked.
        if (master_.GetComponent<ShopConstructorBonusesComponent>()?.TryAddBonuses(button.Index, Finish) != true)
            commandsManager_.Add(new PurchaseShopItemCommand(master_.Entry.Id, button.Index), Finish);

        void Finish(CommandOutcome outcome)
        {
            isWaiting_ = false;
            if (outcome == CommandOutcome.Done)
                OnPurchase.SafeInvoke(this, button.Index);
        }
    }
}
