using QuarnGameBase;
using SpriteAtlasModule;

namespace QuarnGameUI;

/// <summary>What is left of the base.</summary>
public sealed class PlayerBaseHealthBarWidgetController : HudWidget<PlayerBaseHealthBarWidgetHierarchy>
{
    private const int baseIcon = 6;

    private QuarnPrototypeToSharedBridge quarnPrototypeToSharedBridge_ = null!;

    /// <summary>By the time the bar has gone, the bridge may know another one.</summary>
    private PlayerBase? watched_;

    public override string ElementId => QuarnGameUiUiElement.PlayerBaseHealthBar;

    protected override void OnInit()
    {
        quarnPrototypeToSharedBridge_ = context.GetSharedObject<QuarnPrototypeToSharedBridge>();
        context.GetSharedObject<IconsManager>().AssignIcon(baseIcon, hierarchy_.Icon);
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
