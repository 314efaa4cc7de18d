/*
 * Fills the shop's prepared places with cells, keeps them current and scrolls to requested items.
 * OnInit matches the places with the items of ShopModel, and OnEnable refreshes everything at each
 * opening. While the shop is open, outside events only set a flag that OnUpdate works off, whereas
 * progress of a purchase refreshes the cells at once. Each refresh of the cells is followed by
 * HideEmptySections, because a section's visibility follows from its cells. Other code opens the
 * shop through Open or by raising OpenShopGlobalEvent.
 */
using System.Diagnostics.CodeAnalysis;
using Conditions;
using MoneySharedLogic;
using ObrelEngine.Utils;
using Purchasing;
using QuarnGameUI;
using SharedModel;
using ShopConstructor;
using SystemUI;
using UIModule;
using Uimodule;

namespace Shop;

/// <summary>
/// The shop. It is a HUD element and no window of <see cref="WindowsManager"/>: the start window has to stay open below it,
/// because showing that again would reset the level that waits.
/// </summary>
public sealed class UIShopWindow : UIElementController
{
    private const float ScrollDelaySeconds = 0.05f;
    private const float ScrollSeconds = 0.35f;

    /// <summary>The list ignores the pointer for so long after opening: its price buttons come to lie where the Shop button was clicked.</summary>
    private const float DoubleClickSeconds = 0.5f;

    private readonly UIShopHierarchy hierarchy_;

    /// <summary>The cells, by inner item id.</summary>
    private readonly OrderedDictionary<int, UIShopInnerItemConstructor> items_ = [];
    /// <summary>
    /// Empty until OnInit, so HideEmptySections does nothing before that.
    /// </summary>
    private List<UIShopSectionHierarchy> sections_ = [];
    private ResourceWidgetController keystones_ = null!;
    private EngineTimer? scrollTimer_;
    private Tween? scrollTween_;
    private EngineTimer? doubleClickTimer_;

    /// <summary>
    /// A dirty flag. Changes are applied in the frame's update, because their events come while cells are built and in the middle of purchases.
    /// </summary>
    private bool isStale_;

    public UIShopWindow(UIShopHierarchy hierarchy) : base(hierarchy.SceneObject, ShopConstructorUiElement.Shop)
    {
        hierarchy_ = hierarchy;
        AddDisposable(new SceneObjectActivator(hierarchy, true));
        hierarchy.SetActive(false);
        // Null for a template without a PlateMotion. Made here, before any animation, because the
        // tween records the plates' resting places.
        appearanceTween_ = PlateTween.Of(hierarchy);
    }

    /// <summary>
    /// Fills the same HUD layer that the close button clears.
    /// </summary>
    public static void Open(Context context) => context.GetSharedObject<UIManager>().UpdateHud(QuarnGameUiHudState.Shop, HudLayer.ByScenario);

    /// <summary>Scrolls to the item after a short delay, when the list has been laid out.</summary>
    public void ScrollToOnOpen(int shopItemId)
    {
        // Only the latest request counts; an earlier timer would scroll to its own item as well.
        scrollTimer_?.Dispose();
        scrollTimer_ = context.GetSharedObject<EngineTimerManager>().SetTimer(ScrollDelaySeconds, enable: true).Subscribe(() => ScrollTo(shopItemId));
    }

    public void ScrollTo(CachedContentLink<ShopItemsEntry> item)
    {
        // Only a missing cell counts as missing here. A cell that is hidden at the moment is still
        // found.
        if (!TryGetItem(item.Id, out var cell))
        {
            // The event carries its item in a static field, which has to be set before the call.
            MissingShopItemGlobalEvent.item = item;
            context.InvokeEvent<MissingShopItemGlobalEvent>(true, true);
            return;
        }

        scrollTween_?.Kill();
        scrollTween_ = hierarchy_.scroll.FocusOnItemTween(cell.Rect, ScrollSeconds).With(Ease.OutQuad).Unscaled();
    }

    public bool TryGetItem(int shopItemId, [NotNullWhen(true)] out UIShopInnerItemConstructor? cell)
    {
        // Searches the values because items_ is keyed by inner item id, and callers pass a shop
        // item id.
        cell = items_.Values.FirstOrDefault(candidate => candidate.model.Entry.ShopItem.Id == shopItemId);
        return cell is not null;
    }

    public bool Contains(ContentLink<ShopItemsEntry> item) => item.NotNull && TryGetItem(item.Id, out _);

    public void HideEmptySections()
    {
        // ActiveSelf is the cell's own flag. ActiveInHierarchy would be false for all cells below
        // a hidden section, which could then never reappear.
        foreach (var section in sections_)
            section.SetActive(section.items.Exists(cell => cell.ActiveSelf));
    }

    protected override void OnSetContext()
    {
        // This has to work while the shop is closed, since the handler opens it.
        Subscribe(context.events.Subscribe<OpenShopGlobalEvent>(HandleMoneyShort));
        Subscribe(context.events.Subscribe<MissingShopItemGlobalEvent>(() => Log.Info("The shop cannot show item {0}", MissingShopItemGlobalEvent.item)));
    }

    protected override void OnInit()
    {
        // Needs exactly four parts separated by single spaces, such as "d h m s". With any other
        // count the letters stay as they are.
        if (Localisation.Get("UI_TimeLetters").Split(' ') is [var days, var hours, var minutes, var seconds])
            TimeUtils.SetLetters(days, hours, minutes, seconds);
        InitHead();
        InitTitles();
        InitCells();
        sections_ = hierarchy_.FindAllBelow<UIShopSectionHierarchy>();
        FollowChanges();
    }

    protected override void OnEnable()
    {
        // The full refresh below covers whatever was marked while the shop was closed.
        isStale_ = false;
        foreach (var cell in items_.Values)
        {
            // Rebinds first, because Update reads the purchase state of these buttons to decide
            // whether the cell is interactable.
            cell.UpdateInappButtons();
            cell.Update();
        }

        keystones_.SetValue(MoneyUtils.GetValue(context.GetSharedObject<ISharedModelManager>(), QuarnGameContentMoney.Keystone));
        // Back to the top at each opening. ScrollToOnOpen scrolls later, so this does not undo it.
        hierarchy_.scroll.NormalizedPosition = new(0, 1);
        SetAutoUpdateResources(false);
        // Comes after the cells have set their visibility, and before the sheet is arranged around
        // what is left.
        HideEmptySections();
        IgnoreDoubleClick();

        // The way from below the screen depends on the sheet's height, which is known only now.
        hierarchy_.layout.Arrange();
        appearanceTween_?.PlayForward(null);
    }

    /// <summary>
    /// Undoes what OnEnable switched off; the flag is static and would otherwise outlast the shop's
    /// closing.
    /// </summary>
    protected override void OnDisable() => SetAutoUpdateResources(true);

    protected override void OnUpdate()
    {
        if (!isStale_)
            return;
        // Cleared before the work, so that a change reported during the refresh is handled in the
        // next update instead of being lost.
        isStale_ = false;
        foreach (var cell in items_.Values)
            cell.UpdateInappButtons();
        RefreshCells();
    }

    protected override void OnDispose()
    {
        // The timers and the tween are replaced during use and are not in the disposable list, so
        // they are ended by hand.
        scrollTimer_?.Dispose();
        doubleClickTimer_?.Dispose();
        scrollTween_?.Kill();
        base.OnDispose();
    }

    private void InitHead()
    {
        hierarchy_.title.Text = Localisation.Get("Quarns_Quarns");
        AddDisposable(new CloseButtonController(context, () => context.GetSharedObject<UIManager>().Clear(HudLayer.ByScenario), hierarchy_.closeButton));
        keystones_ = AddDisposable(new ResourceWidgetController(hierarchy_.keystones, context, QuarnGameContentMoney.Keystone));
        Subscribe(context.events.Subscribe<MoneyChangedGlobalEvent>(() => keystones_.Update(0)));
        Subscribe(context.events.Subscribe<FlyingIconsGlobalEvent>(TakeKeystoneFlight));
    }

    private void InitTitles()
    {
        hierarchy_.testStoreNote.Text = Localisation.Get("UI_Shop_TestStore");
        hierarchy_.testStoreNote.Transform.Parent!.SceneObject.SetActive(!CompileConstants.RETAIL);
        if (!context.content!.GetSettings<ShopEntry>(out var shop))
            return;
        foreach (var title in hierarchy_.FindAllBelow<UIShopTitleHierarchy>())
        {
            // Of several rows with one index, the last counts. A title without a row keeps the
            // template's text.
            if (shop.Titles.LastOrDefault(row => row.Index == title.index) is { } row)
                title.title.Text = row.Text;
        }
    }

    private void InitCells()
    {
        var models = context.GetSharedObject<ShopModel>().GetItems();
        foreach (var place in hierarchy_.FindAllBelow<ShopWidgetHierarchy>())
        {
            // Items may share an index, and the first one sold here gets the place. If the first
            // of two items with index 3 costs real money and there is no store, the second is
            // used.
            var model = models.FirstOrDefault(candidate => candidate.Entry.Index == place.index && IsSoldHere(candidate.Entry.ShopItem.Entry));

            // Of two cells with one index, the first is used.
            if (model is null || items_.ContainsKey(model.Entry.Id))
            {
                place.SetActive(false);
                continue;
            }

            var cell = AddDisposable(new UIShopInnerItemConstructor(model, context, place));
            // Runs at once, not through the flag, so the other cells and the sections follow each
            // stage of a purchase.
            cell.PurchaseProgressed += RefreshCells;
            items_.Add(model.Entry.Id, cell);
        }
    }

    /// <summary>
    /// The null check also protects the cell's constructor, which takes the entry for granted.
    /// </summary>
    private bool IsSoldHere(ShopItemsEntry? item) => item is not null && item.CheckPlatform() && UIShopInnerItemConstructor.CanBePaid(item, context);

    private void FollowChanges()
    {
        Subscribe(context.events.Subscribe<UpdateShopItemGlobalEvent>(MarkStale));
        Subscribe(context.events.Subscribe<InAppPurchaseStartedGlobalEvent>(MarkStale));
        if (context.GetSharedObject<ConditionsTrackersController>(allowLazy: false) is { } trackers)
            Subscribe(() => trackers.Updated += MarkStale, () => trackers.Updated -= MarkStale);
        // Without a store the method ends here, so subscriptions that do not need one belong
        // above.
        if (context.GetSharedObject<IStoreMediator>(allowLazy: false) is not { } store)
            return;
        Subscribe(() => store.ProductsBatchLoaded += MarkStale, () => store.ProductsBatchLoaded -= MarkStale);
        Subscribe(() => store.StoreLoadFailed += MarkStale, () => store.StoreLoadFailed -= MarkStale);

        // An offer that has ended during a purchase stays in view until that purchase has ended, too.
        Subscribe(() => store.PurchaseFailed += HandlePurchaseFailed, () => store.PurchaseFailed -= HandlePurchaseFailed);
    }

    private void IgnoreDoubleClick()
    {
        hierarchy_.listGroup.BlocksPointer = false;
        // A timer left from an earlier opening would end the pause too soon: after openings at 0
        // and 0.3 seconds it would fire at 0.5, only 0.2 seconds into the second.
        doubleClickTimer_?.Dispose();
        doubleClickTimer_ = context.GetSharedObject<EngineTimerManager>().SetTimer(DoubleClickSeconds, enable: true)
            .Subscribe(() => hierarchy_.listGroup.BlocksPointer = true);
    }

    private void MarkStale() => isStale_ = true;

    private void HandlePurchaseFailed(IProductHolder product) => MarkStale();

    private void RefreshCells()
    {
        // Icons may land after the shop was closed. The next opening refreshes the cells anyway.
        if (!IsActive)
            return;
        foreach (var cell in items_.Values)
            cell.Refresh();
        HideEmptySections();
    }

    private void SetAutoUpdateResources(bool autoUpdate)
    {
        // Listeners find the value in the static field, so it is set before the event is raised.
        AutoUpdateResourcesGlobalEvent.autoUpdate = autoUpdate;
        context.events.Invoke<AutoUpdateResourcesGlobalEvent>();
    }

    private void HandleMoneyShort()
    {
        if (OpenShopGlobalEvent.item is not { } item)
            return;
        // An open shop is not opened again; it only scrolls. Opening comes before the scroll
        // request because OnEnable returns the list to the top.
        if (!IsActive)
            Open(context);
        ScrollToOnOpen(item.Id);
        MessageBroadcaster.ReportInfo(Localisation.Get("UI_Shop_NotEnough"));
    }

    private void TakeKeystoneFlight()
    {
        // Sends the icons to the shop's own counter, only while the shop is open and only for
        // keystones; other flights are left alone.
        if (IsActive && FlyingIconsGlobalEvent.moneyType == QuarnGameContentMoney.Keystone && FlyingIconsGlobalEvent.args is { } args
            && context.GetSharedObject<UIManager>().TryGetElement<UIFlyingIconsController>(UiUiElement.FlyingIcons, out var icons))
            icons.Send(keystones_, args);
    }
}
