/*
 * Presents the outcome of a level, pays the reward and leads back to the lobby. OnShown reads the
 * outcome and pays at once, without waiting for a click. The button then starts a chain:
 * ReturnToLobby sets a flag and closes both curtain and window, OnSlidOut sees the flag and loads
 * the lobby, and OnLevelLoaded opens the curtain again.
 */
using System.Globalization;
using System.Numerics;
using ObjectsInteractionsModule;
using ObrelEngine.Utils;
using QuarnBuildingModule;
using QuarnGameBase;
using QuarnGameContent;
using UIModule;

namespace QuarnGameUI;

/// <summary>The result window: shows whether the level was won or lost, and pays its reward.</summary>
[Id(QuarnGameUiWindows.WinDefeatWindow)]
public sealed class WinDefeatWindow : GameWindow<WinDefeatWindowHierarchy>
{
    private QuarnPrototypeToSharedBridge prototypeToSharedBridge_ = null!;
    private QuarnLevelsProvider levelsProvider_ = null!;
    private MarkersManager markersManager_ = null!;
    private QuarnMoneyManager moneyManager_ = null!;
    /// <summary>
    /// Searched for once, on instantiation. Without a curtain in the scene the return to the lobby
    /// works the same, only uncovered.
    /// </summary>
    private LevelCurtain? curtain_;
    /// <summary>
    /// Tells a closing that the button asked for from any other, which must not load the lobby.
    /// </summary>
    private bool returnsToLobby_;

    protected override void OnInstantiate()
    {
        prototypeToSharedBridge_ = context.GetSharedObject<QuarnPrototypeToSharedBridge>();
        levelsProvider_ = context.GetSharedObject<QuarnLevelsProvider>();
        markersManager_ = context.GetSharedObject<MarkersManager>();
        moneyManager_ = context.GetSharedObject<QuarnMoneyManager>();
        hierarchy_.RewardLabel.Text = Localisation.Get("Quarn_RewardLabel");
        hierarchy_.NextButton.Label.Text = Localisation.Get("Quarn_NextButton");
        AddButton(hierarchy_.NextButton.Button, ReturnToLobby);
        curtain_ = Scenes.FindFirst<LevelCurtain>();
        // Not tied to OnShown and OnHidden: loading starts only once the panel has slid out, and
        // the curtain must still be opened after that.
        Subscribe(() => levelsProvider_.OnLevelLoaded += OpenCurtain, () => levelsProvider_.OnLevelLoaded -= OpenCurtain);
    }

    protected override void OnShown()
    {
        markersManager_.DestroyAllMarkers();
        hierarchy_.HeaderLabel.Text = Localisation.Get(prototypeToSharedBridge_.IsDefeat ? "Quarn_DefeatHeader" : "Quarn_WinHeader");
        hierarchy_.HeaderLabel.Color = prototypeToSharedBridge_.IsDefeat ? hierarchy_.DefeatColor : hierarchy_.WinColor;

        // Read before AddReward, which may change the amount. With 50 before and 10 left after,
        // the label shows 50 and 40 coins fly.
        var reward = moneyManager_.RewardAmount;
        hierarchy_.RewardWidget.ValueLabel.Text = reward.ToString(CultureInfo.InvariantCulture);
        moneyManager_.AddReward();

        // Invoke takes no arguments, so the event's data travels in static fields and has to be
        // set before the call.
        FlyingIconsGlobalEvent.moneyType = QuarnGameContentMoney.Coins;
        FlyingIconsGlobalEvent.args = new UIFlyingIconsArgs
        {
            startPosition = hierarchy_.RewardWidget.Transform.Position.AsVector2(),

            // What could not be paid is still owed.
            count = reward - moneyManager_.RewardAmount,
        };
        context.events.Invoke<FlyingIconsGlobalEvent>();
    }

    protected override void OnSlidOut()
    {
        if (!returnsToLobby_)
            return;
        // Cleared before loading, so that a later slide-out does not load the lobby again.
        returnsToLobby_ = false;
        levelsProvider_.LoadLobby();
    }

    private void OpenCurtain() => curtain_.OrNone()?.Open();

    /// <summary>Closes the window. The next level is loaded only after the panel has slid out.</summary>
    private void ReturnToLobby()
    {
        // Set before Close, so that OnSlidOut finds it however soon it comes.
        returnsToLobby_ = true;
        curtain_.OrNone()?.Close();
        Close();
    }
}
