using ObrelEngine;
using Purchasing;
using ShopConstructor;
using UIActionsBusModule;
using Uimodule;

namespace Shop;

/// <summary>One cell of the shop: shows its item while that is available, and plays the feedback after each purchase.</summary>
public sealed class UIShopInnerItemConstructor : DisposableList
{
    public readonly ShopItemModel model;

    private readonly Context context_;
    private readonly ShopWidgetHierarchy hierarchy_;
    private readonly ShopWidgetConstructor shopWidgetConstructor_;

    /// <summary>True from a purchase until its flying icons have landed.</summary>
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

    /// <summary>Raised when a purchase was made here, and when its icons have landed. Other cells and the sections may have to refresh.</summary>
    public event Action? PurchaseProgressed;

    public RectTransform Rect => (RectTransform)hierarchy_.Transform;

    private ShopItemsEntry Item => shopWidgetConstructor_.Entry;

    private ShopConstructorInappsComponent? Inapps => shopWidgetConstructor_.GetComponent<ShopConstructorInappsComponent>();

    private bool IsOnOffer => model.Active && CanBePaid(Item, context_);

    /// <summary>Returns false for an item that costs real money when no store is available.</summary>
    public static bool CanBePaid(ShopItemsEntry item, Context context) =>
        !item.Inapps.HasItems || context.GetSharedObject<IStoreMediator>(allowLazy: false) is { Status: not StoreStatus.Failed };

    /// <summary>The full refresh, at each opening and after a purchase. It removes the "new" badge once the player has seen it.</summary>
    public void Update()
    {
        (isFinishing_, awaitsThanks_) = (false, false);
        hierarchy_.notification.OrNone()?.SetActive(false);
        hierarchy_.SetActive(IsOnOffer);
        Refresh();
    }

    /// <summary>A partial refresh while the shop is open. It removes no badge, and hides no cell whose purchase is in progress.</summary>
    public void Refresh()
    {
        var isOnOffer = IsOnOffer;
        var awaitsStore = Inapps is { IsPurchasing: true };
        hierarchy_.canvasGroup.Interactable = isOnOffer && !awaitsStore && !awaitsThanks_ && !IsLocked();
        if (isOnOffer || !(isFinishing_ || awaitsStore))
            hierarchy_.SetActive(isOnOffer);
        if (!isOnOffer)
            return;
        if (!model.ViewedStatus)
            hierarchy_.notification.OrNone()?.SetActive(true);
        model.SetViewed();
    }

    /// <summary>Rebinds the real-money buttons to the store's current products and to the in-app rows whose conditions hold now.</summary>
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
