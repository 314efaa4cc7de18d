using QuarnGameBase;
using SpriteAtlasModule;

namespace QuarnGameUI;

/// <summary>The base's health bar in the HUD.</summary>
public sealed class PlayerBaseHealthBarWidgetController : HudWidget<PlayerBaseHealthBarWidgetHierarchy>
{
    private const int BaseIcon = 6;

    private QuarnPrototypeToSharedBridge quarnPrototypeToSharedBridge_ = null!;

    /// <summary>The base that is subscribed to. By the time the bar has been hidden, the bridge may already hold the next level's.</summary>
    private PlayerBase? watched_;

    public override string ElementId => QuarnGameUiUiElement.PlayerBaseHealthBar;

    protected override void OnInit()
    {
        quarnPrototypeToSharedBridge_ = context.GetSharedObject<QuarnPrototypeToSharedBridge>();
        context.GetSharedObject<IconsManager>().AssignIcon(BaseIcon, hierarchy_.Icon);
        AddDisposable(OnDisable);
    }

    protected override void OnEnable()
    {
        watched_ = quarnPrototypeToSharedBridge_.PlayerBase;
        if (!watched_.Exists())
            return;
        watched_.OnHPChanged += ChangeValue;
        ChangeValue(watched_.CurrentDurability, watched_.MaxDurability);
    }

    protected override void OnDisable()
    {
        watched_.OrNone()?.OnHPChanged -= ChangeValue;
        watched_ = null;
    }

    private void ChangeValue(int current, int max)
    {
        hierarchy_.Line.FillAmount = (float)current / max;
        hierarchy_.Alarm.Show(watched_!);
    }
}
