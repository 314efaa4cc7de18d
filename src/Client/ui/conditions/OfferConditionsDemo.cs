/*
 * Runs the condition engine by hand: loads the start-up scene, sets Begin to run in place of the
 * levels, then turns key presses into shared commands or save operations. Begin publishes context_
 * only once the save is loaded, and Update ignores keys while that field is null. An offer's card
 * is built by the handler of ActivateOfferCommand, not by the key press itself.
 */
using System.Numerics;
using MoneySharedLogic;
using SaveSystem;
using SharedModel;
using Shop;
using ShopSharedLogic;
using UIModule;

namespace Conditions.test;

/// <summary>
/// Runs the condition engine and shows the card of each offer that is activated, in the scene of the same name. It runs the real start-up and
/// takes the place of the levels. O activates an offer, Up adds money; S saves, L loads, R resets.
/// </summary>
public sealed class OfferConditionsDemo : Component
{
    private const int MoneyStep = 10;

    private Executor executor_ = null!;

    /// <summary>Null until the save is loaded.</summary>
    private Context? context_;
    private SceneObject? column_;
    private Label moneyLabel_ = null!;

    private ISharedCommandsManager Commands => context_!.GetSharedObject<ISharedCommandsManager>();

    /// <summary>
    /// The executor belongs to the added scene, so it can be found only after loading completes.
    /// </summary>
    protected override void Start() => Scenes.Load("Awake", SceneLoadMode.Additive).Completed += _ =>
    {
        executor_ = Scenes.FindFirst<Executor>()!;
        executor_.InPlaceOfLevels = Begin;
    };

    protected override void Update()
    {
        // A load or a reset is under way.
        if (context_?.GetSharedObject<SaveSystemController>() is not { } saves || !saves.Validate(out _))
            return;
        // One key acts per frame, tested in this order. O takes the first of the sorted offers and
        // sends nothing if there are none.
        if (Input.KeyWentDown(KeyCode.Up))
            Commands.Add(new AddMoneyCommand(Money.TestMoney, MoneyStep, "test"), _ => ShowBalance());
        else if (Input.KeyWentDown(KeyCode.O) && context_.content!.GetSorted<OffersEntry>() is [var offer, ..])
            Commands.Add(new ActivateOfferCommand(offer.Id, offer.ShopItem.Id));
        else if (Input.KeyWentDown(KeyCode.S))
            _ = saves.Save();
        else if (Input.KeyWentDown(KeyCode.L))
            _ = saves.Load();
        else if (Input.KeyWentDown(KeyCode.R))
            Reset(saves);
    }

    private async void Begin(Context context)
    {
        var saves = context.GetSharedObject<SaveSystemController>();
        await saves.Load();
        // The context may have been disposed during the awaited load.
        if (context.disposed)
            return;

        // Commands reads this field, so it must be set before the handler is registered below.
        context_ = context;
        context.GetSharedObject<ConditionsTrackersController>().Start();
        context.AddDisposable(Commands.AddCommandHandler<ActivateOfferCommand>(ShowOffer));
        saves.OnDataLoaded += ShowBalance;

        column_ = SceneObject.Create<RectTransform>("Offers", Scenes.FindFirst<MainCanvas>()!.GetParent(WidgetLayer.MiddleWindow));
        ((RectTransform)column_.Transform).SizeDelta = new Vector2(1000, 0);
        column_.AddComponent<VerticalLayout>(layout => (layout.Alignment, layout.Spacing, layout.FitsContent) = (Alignment.Center, 24, true));
        moneyLabel_ = AddLine("Balance", 64);
        AddLine("Keys", 36).Text = "O: offer    Up: money    S: save    L: load    R: reset";
        // The first load ended before ShowBalance was subscribed, so the opening balance is shown
        // here.
        ShowBalance();
        LoadingStatusChangedEvent.IsLoading = false;
        context.InvokeEventInParents<LoadingStatusChangedEvent>();
    }

    private async void Reset(SaveSystemController saves)
    {
        // Clearing the field first makes Update ignore keys while the reset is awaited.
        context_ = null;
        await saves.Reset();
        if (saves.Disposed)
            return;
        // The column is not among the context's disposables, so it is removed here.
        Destroy(column_);
        executor_.LoadPermanent();
    }

    private Label AddLine(string name, float fontSize)
    {
        var line = SceneObject.Create<RectTransform>(name, column_!.Transform);
        ((RectTransform)line.Transform).SizeDelta = new Vector2(1000, 1.5f * fontSize);
        return line.AddComponent<Label>(label => (label.FontSize, label.Color, label.Alignment) = (fontSize, Color.White, Alignment.Center));
    }

    private void ShowBalance() => moneyLabel_.Text = $"Money {Money.TestMoney}: {MoneyUtils.GetValue(Commands.SharedModelManager, Money.TestMoney)}";

    /// <summary>
    /// Each command adds another card, even for an offer already shown; an offer without a shop
    /// item adds none. The context owns the cards.
    /// </summary>
    private void ShowOffer(ActivateOfferCommand command)
    {
        if (context_!.content!.Get<OffersEntry>(command.id)?.ShopItem.Entry is { } item)
            context_.AddDisposable(new ShopWidgetConstructor(item, context_, column_!.Transform));
    }
}
