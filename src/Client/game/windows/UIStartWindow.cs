using ObrelEngine.Utils;
using QuarnGameBase;
using QuarnSharedModule;
using SharedModel;
using Shop;
using ShopConstructor;

namespace QuarnGameUI;

/// <summary>The start window, shown over a level that has not been started yet.</summary>
[Id(QuarnGameUiWindows.StartWindow)]
public sealed class UIStartWindow : GameWindow<UIStartWindowHierarchy>
{
    private SharedCommandsManager commandsManager_ = null!;
    private QuarnGameStatesManager quarnGameStatesManager_ = null!;

    protected override void OnInstantiate()
    {
        commandsManager_ = context.GetSharedObject<SharedCommandsManager>();
        quarnGameStatesManager_ = context.GetSharedObject<QuarnGameStatesManager>();
        hierarchy_.Play.Label.Text = Localisation.Get("Quarn_StartGame");
        hierarchy_.Shop.Label.Text = Localisation.Get("Quarns_Quarns");
        AddButton(hierarchy_.Play.Button, StartGame);
        AddDisposable(actionsBus_.Register(ShopConstructorUiElement.Shop, hierarchy_.Shop.Button, () => UIShopWindow.Open(context)));
    }

    protected override void OnShown() => commandsManager_.Add(new ResetAllCommand());

    private void StartGame()
    {
        quarnGameStatesManager_.StartGame();

        // A level without quests is won by now, and its result has taken this window's place.
        if (IsActive)
            Close();
    }
}
