using ObrelEngine;
using Purchasing;
using ShopConstructor;
using UIActionsBusModule;
using Uimodule;

namespace Shop;

/// <summary>One cell of the shop: shows its item while that is on offer, and plays the end of each purchase.</summary>
public sealed class UIShopInnerItemConstructor : DisposableList
{
    public readonly ShopItemModel model;

    private readonly Context context_;
    private readonly ShopWidgetHierarchy hierarchy_;
    private readonly ShopWidgetConstructor shopWidgetConstructor_;

    /// <summary>From a purchase until its icons have landed.</summary>
    private bool isFinishing_;
    private bool awaitsThanks_;

    public UIShopInnerItemConstructor(ShopItemModel model, Context context, ShopWidgetHierarchy hierarchy)
    {
        this.model = model;
        (context_, hierarchy_) = (context, hierarchy);
        shopWidgetConstructor_ = AddDisposable(new ShopWidgetConstructor(model.Entry.ShopItem.Entry!, context, hierarchy));
        shopWidgetConstructor_.ForEachComponents<IShopConstructorPurchaseComponent>(component =>
            Subscribe(() => component.OnPurchase += PurchaseHandler, () => component.OnPurchase -= PurchaseHandler));
        if (Item.SubscriptionBool && hierarchy.SceneObject.GetComponent<Button>() is { } button)
            AddDisposable(context.GetSharedObject<ActionsBusController>().CommonButton(button, SubscriptionButtonHandler));
    }

    /// <summary>A purchase was made here, or its icons have landed: other cells and the sections may have to follow.</summary>
    public event Action? PurchaseProgressed;

    public RectTransform Rect => (RectTransform)hierarchy_.Transform;

    private ShopItemsEntry Item => shopWidgetConstructor_.Entry;

    private ShopConstructorInappsComponent? Inapps => shopWidgetConstructor_.GetComponent<ShopConstructorInappsComponent>();

    private bool IsOnOffer => model.Active && CanBePaid(Item, context_);

    /// <summary>False for an item that costs real money where there is no store.</summary>
    public static bool CanBePaid(ShopItemsEntry item, Context context) =>
        !item.Inapps.HasItems || context.GetSharedObject<IStoreMediator>(allowLazy: false) is { Status: not StoreStatus.Failed };

    /// <summary>The full refresh, at each opening and after a purchase. It takes away the badge that the player has seen.</summary>
    public void Update()
    {
        (isFinishing_, awaitsThanks_) = (false, false);
        hierarchy_.notification.OrNone()?.SetActive(false);
        hierarchy_.SetActive(IsOnOffer);
        Refresh();
    }

    /// <summary>Follows a change while the shop is open. It takes no badge away, and hides no cell whose purchase is under way.</summary>
    public void Refresh()
    {
        var isOnOffer = IsOnOffer;
        hierarchy_.canvasGroup.Interactable = isOnOffer && !awaitsThanks_ && !IsLocked();
        if (isOnOffer || !(isFinishing_ || Inapps is { IsPurchasing: true }))
            hierarchy_.SetActive(isOnOffer);
        if (!isOnOffer)
            return;
        if (!model.ViewedStatus)
            hierarchy_.notification.OrNone()?.SetActive(true);
        model.SetViewed();
    }

    /// <summary>Picks up the store's present products, and the in-app rows whose conditions hold now.</summary>
    public void UpdateInappButtons() => Inapps?.UpdateControllers();

    public void PurchaseHandler(IShopConstructorPurchaseComponent component, int index)
    {
        isFinishing_ = true;
        if (component is ShopConstructorInappsComponent && hierarchy_.SceneObject.ActiveInHierarchy
            && context_.GetSharedObject<UIManager>().TryGetElement<UIPurchaseCompleteWindow>(ShopConstructorUiElement.PurchaseComplete, out var thanks))
        {
            awaitsThanks_ = true;
            PurchaseProgressed.SafeInvoke();
            thanks.Show(() => FinishPurchase(index));
        }
        else
        {
            FinishPurchase(index);
        }
    }

    public void FinishPurchase(int index)
    {
        awaitsThanks_ = false;
        PurchaseProgressed.SafeInvoke();
        if (hierarchy_.SceneObject.ActiveInHierarchy && shopWidgetConstructor_.TryGetComponent<ShopConstructorFlyingIconsComponent>(out var icons))
            icons.SendFlyingIcons(index, EndPurchase);
        else
            EndPurchase();
    }

    public void SubscriptionButtonHandler()
    {
        MissingShopItemGlobalEvent.item = Item;
        context_.InvokeEvent<MissingShopItemGlobalEvent>(true, true);
    }

    private bool IsLocked()
    {
        var isLocked = false;
        shopWidgetConstructor_.ForEachComponents<IShopConstructorInteractableComponent>(component => isLocked |= !component.Interactable);
        return isLocked;
    }

    private void EndPurchase()
    {
        if (Disposed)
            return;
        Update();
        PurchaseProgressed.SafeInvoke();
    }
}
