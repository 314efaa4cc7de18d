using MoneySharedLogic;
using QuarnGameBase;
using QuarnGameContent;
using SharedModel;
using UIModule;
using Uimodule;

namespace QuarnGameUI;

/// <summary>The HUD counter of the player's coins.</summary>
public sealed class MoneyWidgetController : HudWidget<MoneyWidgetHierarchy>
{
    private QuarnMoneyManager moneyManager_ = null!;
    private ResourceWidgetController resourceWidgetController_ = null!;

    public override string ElementId => QuarnGameUiUiElement.CoinsWidget;

    protected override void OnSetContext()
    {
        moneyManager_ = context.GetSharedObject<QuarnMoneyManager>();
        resourceWidgetController_ = AddDisposable(new ResourceWidgetController(hierarchy_.ResourceWidget, context, QuarnGameContentMoney.Coins));
        Subscribe(context.events.Subscribe<FlyingIconsGlobalEvent>(FlyingIconsEventHandler));
        Subscribe(() => moneyManager_.OnMoneyModelChanged += OnMoneyModelChanged, () => moneyManager_.OnMoneyModelChanged -= OnMoneyModelChanged);
        Refresh();
    }

    private void OnMoneyModelChanged(MoneyValueChangedArgs args)
    {
        if (args.sender.EntryId == QuarnGameContentMoney.Coins)
            Refresh();
    }

    private void Refresh()
    {
        resourceWidgetController_.offset = moneyManager_.MoneyToSpend;
        resourceWidgetController_.Update(0);
    }

    private void FlyingIconsEventHandler()
    {
        if (FlyingIconsGlobalEvent.moneyType != QuarnGameContentMoney.Coins || FlyingIconsGlobalEvent.args is not { } args
            || !context.GetSharedObject<UIManager>().TryGetElement<UIFlyingIconsController>(UiUiElement.FlyingIcons, out var icons))
            return;

        // A counter that is still on its way in would draw them to where it is now.
        appearanceTween_?.Stop();
        icons.Send(resourceWidgetController_, args);

        // The balance has changed already, so the counter would jump before the first icon arrives.
        resourceWidgetController_.Update(UIFlyingIconsController.DURATION);
    }
}
