using System.Numerics;
using AudioModule;
using MoneySharedLogic;
using ObjectsInteractionsContentModule;
using QuarnBuildingModule;
using QuarnGameBase;
using SharedModel;
using SpriteAtlasModule;

namespace ObjectsInteractionsModule;

/// <summary>A place that takes the player's money, one unit at a time, while he stands on it. What was paid is lost with the level.</summary>
public class BasePurchasePointInteractiveObject(Context context, int id, InteractiveObjectsTypesEnum type)
    : InteractiveObject<ObjectInteractionComponent>(context, id, type)
{
    private const int TicksPerPayment = 5;

    private readonly QuarnMoneyManager moneyManager_ = context.GetSharedObject<QuarnMoneyManager>();
    private readonly MarkersManager markersManager_ = context.GetSharedObject<MarkersManager>();
    private readonly QuarnPrototypeToSharedBridge bridge_ = context.GetSharedObject<QuarnPrototypeToSharedBridge>();
    private ProductionItemsEntry? prodEntry_;

    /// <summary>The spawn row whose items show the payment; null if the level scatters no such items.</summary>
    private int? paymentRow_;
    private int moneySpent_;
    private int timeStanding_;

    /// <summary>The ticks since the last payment. Kept when the player leaves, so his next visit may pay at its first tick.</summary>
    private int timeToCollect_;

    /// <summary>The price marker. Null until the plot is active, and after the marker was released.</summary>
    public BuildingMarkerController? BaseMarkerController { get; private set; }

    /// <summary>Always false: no plot requires a player level.</summary>
    public bool IsLockedByLevel => false;

    public int MoneySpent => moneySpent_;

    public int MoneyLeft => Entry.Price - moneySpent_;

    /// <summary>Takes one unit of money, if the player has one and the level has not ended, and completes the purchase with the last unit.</summary>
    public bool TryCollect()
    {
        var money = Entry.MoneyType.Id;
        if (currentInteractor_ is null || bridge_.HasLevelEnded || MoneyUtils.GetValue(modelManager_, money) <= 0)
            return false;
        if (moneyManager_.SpendMoney(money, 1, Id, 0, "") != CommandOutcome.Done)
            return false;
        moneySpent_++;
        PlayPaymentSound();
        UpdateMarkerText();
        BaseMarkerController?.ShowPayment();
        UpdatePriceRing();
        if (MoneyLeft <= 0)
            Purchase();
        return true;
    }

    public void UpdateMarkerText() =>
        BaseMarkerController?.SetText($"{MoneyUtils.FormatNumber(moneySpent_)}/{MoneyUtils.FormatNumber(Entry.Price)}");

    public void UpdateLevelTitle()
    {
        if (Hierarchy.NameLabel.Exists() && TypeEntry is not null)
            Hierarchy.NameLabel.Text = TypeEntry.SignText;
    }

    protected virtual void Initialize()
    {
    }

    protected virtual void Purchase()
    {
    }

    protected override void OnInit()
    {
        isInteractableWithPlayerOnly_ = true;
        prodEntry_ = objectsInteractionsManager_.FindPrductionItemByMoenyType(Entry.MoneyType.Id);
        paymentRow_ = context_.GetSharedObject<QuarnLevelsProvider>().CurrentLevel.ResourcesToSpawn
            .FirstOrDefault(row => prodEntry_ is not null && row.Resource.Entry?.Item.Id == prodEntry_.Id)?.Id;
        if (TypeEntry is { Icon.Id: > 0 and var icon } && Hierarchy.Icon.Exists())
            context_.GetSharedObject<IconsManager>().AssignIcon(icon, Hierarchy.Icon);
        if (Status == InteractiveObjectStatus.Completed)
            RemoveInteractiveZones();
        UpdatePriceRing();
        Initialize();
        SetActive(Status == InteractiveObjectStatus.Active);
    }

    protected override void OnSetActive(bool value)
    {
        if (!value)
            return;
        if (BaseMarkerController is null)
            AddMarker();

        // Or a plot that opens under the pit would seem broken.
        BaseMarkerController!.SetPale(hasInteractorBeforeActivation_);
    }

    protected override void OnEachTick()
    {
        if (currentInteractor_ is not { IsPlayer: true } player)
            return;
        if (player.IsStanding())
            timeStanding_++;
        else
            Reset();
        if (++timeToCollect_ < TicksPerPayment)
            return;

        timeToCollect_ = 0;
        var showsPayment = TryCollect() && MoneyLeft > 0 && timeStanding_ >= (TypeEntry?.Delay ?? 0);
        if (showsPayment && paymentRow_ is { } row && player.Transform.OrNone() is { } pit)
            objectsInteractionsManager_.SpawnResourceObject(row, pit.Position, PaymentGoal(pit));
    }

    protected override void Reset()
    {
        timeStanding_ = 0;
        BaseMarkerController?.SetPale(false);
    }

    protected override void OnParentDispose() => BaseMarkerController?.Release();

    /// <summary>
    /// Returns where a payment flies: to the plot, or to its building while the plot is over the pit's opening, where it would seem to fall
    /// back into the pit.
    /// </summary>
    private Vector3 PaymentGoal(Transform pit)
    {
        var radius = bridge_.PlayerQuarn.OrNone()?.QuarnScale;
        return Vector3.Distance(pit.Position, Position) < radius && Hierarchy.Building.Exists() ? Hierarchy.Building.Transform.Position : Position;
    }

    private void PlayPaymentSound()
    {
        if (context_.content!.GetSettings<OrvaneAudioSettingsEntry>(out var sounds) && sounds.MoneyBuildSpend.NotNull)
            context_.GetSharedObject<AudioManager>().PlaySound(new SoundArgs(sounds.MoneyBuildSpend.Id));
    }

    private void UpdatePriceRing() => Hierarchy.PriceRing.OrNone()?.Show(Entry.MoneyType.Id, moneySpent_, Entry.Price);

    private void AddMarker()
    {
        var place = Hierarchy.MarkerAnchor.OrNone()?.Position ?? Position;
        var money = Entry.MoneyType.Entry;
        BaseMarkerController = markersManager_.AddBuildingMarker(prodEntry_?.Icon.Id ?? money?.Icon.Id ?? 0, Id, place, null, money?.TextColor);
        BaseMarkerController.PlotCenter = Position;
        BaseMarkerController.Released += () => BaseMarkerController = null;
        UpdateMarkerText();
    }
}
