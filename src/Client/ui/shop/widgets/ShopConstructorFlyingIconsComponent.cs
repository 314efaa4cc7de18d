using AudioModule;

namespace Shop;

/// <summary>After a purchase, sends flying icons from the bonus slots to the currency counters, and plays the shop's sound.</summary>
public sealed class ShopConstructorFlyingIconsComponent : DisposableList, IShopConstructorComponent
{
    private ShopWidgetConstructor master_ = null!;

    public void Init(ShopWidgetConstructor master) => master_ = master;

    public void Start()
    {
    }

    public void OnRelease()
    {
    }

    /// <param name="callback">Runs when the first flight has ended, or at once when there is none.</param>
    public void SendFlyingIcons(int bonusIndex, Action? callback)
    {
        var context = master_.Context;
        var slots = master_.GetComponent<ShopConstructorBonusesComponent>()?.GetSlots(bonusIndex) ?? [];
        if (UILabelIconBonusSlot.SendFlyingIcons(slots, callback) && context.content!.GetSettings<ShopSettingsEntry>(out var settings) && settings.FinishPurchaseSound.NotNull)
            context.GetSharedObject<AudioManager>().PlaySound(new SoundArgs(settings.FinishPurchaseSound.Id));
    }
}
