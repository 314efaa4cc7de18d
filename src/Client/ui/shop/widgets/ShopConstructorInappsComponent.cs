using ConditionsSharedLogic;
using ObrelEngine;
using ObrelEngine.Infrastructure;
using SharedModel;

namespace Shop;

/// <summary>Binds a real-money button to each in-app row whose condition holds, and hides the other buttons.</summary>
public sealed class ShopConstructorInappsComponent : ShopConstructorComponent<InAppPurchaseButton>, IShopConstructorPurchaseComponent
{
    private readonly List<InAppPurchaseButtonController> controllers_ = [];
    private InAppPurchaseButton[] elements_ = [];

    public event Action<IShopConstructorPurchaseComponent, int>? OnPurchase;

    /// <summary>True from a tap on one of the buttons until the store has responded or another purchase begins.</summary>
    public bool IsPurchasing { get; private set; }

    /// <summary>Rebinds all buttons. A purchase in progress is still reported here, because the old controller keeps its subscribers.</summary>
    public void UpdateControllers()
    {
        ReleaseControllers();
        foreach (var element in elements_)
        {
            var row = master_.Entry.Inapps.LastOrDefault(row => row.Index == element.index && IsOpen(row));
            element.SceneObject.SetActive(row is not null);
            if (row is null)
                continue;
            var controller = new InAppPurchaseButtonController(row, element, master_.Context);
            controller.PurchaseStarted += HandlePurchaseStarted;
            controller.PurchaseEvent += PurchaseEventHandler;
            controllers_.Add(controller);
        }
    }

    public override void OnRelease()
    {
        foreach (var controller in controllers_)
            controller.PurchaseEvent -= PurchaseEventHandler;
        ReleaseControllers();
    }

    protected override void OnStart(InAppPurchaseButton[] elements)
    {
        elements_ = elements;
        UpdateControllers();
        Subscribe(master_.Context.events.Subscribe<UpdateShopItemGlobalEvent>(UpdateControllers));
        Subscribe(master_.Context.events.Subscribe<InAppPurchaseStartedGlobalEvent>(() => IsPurchasing = false));
    }

    protected override void OnDispose() => OnRelease();

    private bool IsOpen(ShopItemInappsEntry row) => ConditionsSharedLogicUtils.IsOpen(
        row.Condition, master_.Context.GetSharedObject<ISharedModelManager>(), master_.Context.GetSharedObject<ITimeManager>());

    private void ReleaseControllers()
    {
        foreach (var controller in controllers_)
            controller.Dispose();
        controllers_.Clear();
    }

    private void HandlePurchaseStarted()
    {
        master_.Context.events.Invoke<InAppPurchaseStartedGlobalEvent>();
        IsPurchasing = true;
    }

    private void PurchaseEventHandler(ShopItemInappsEntry row, bool success)
    {
        IsPurchasing = false;
        if (success)
            OnPurchase.SafeInvoke(this, row.Index);
    }
}
