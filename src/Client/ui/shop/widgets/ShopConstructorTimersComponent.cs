/*
 * Creates one ShopConstructorTimer for each element that has a cooldown row or a discount, and
 * reports the card as interactable while none of them locks it.
 */
namespace Shop;

/// <summary>Runs the item's cooldown timers and discount countdowns, and hides the timer elements that have neither.</summary>
public sealed class ShopConstructorTimersComponent : ShopConstructorComponent<ShopConstructorTimerHierarchy>, IShopConstructorInteractableComponent
{
    private readonly List<ShopConstructorTimer> timers_ = [];

    public bool Interactable => !timers_.Exists(timer => timer.IsLocking);

    protected override void OnStart(ShopConstructorTimerHierarchy[] elements)
    {
        var item = master_.Entry;
        foreach (var element in elements)
        {
            var row = item.Timer.LastOrDefault(row => row.Index == element.index);
            // Without a row, one in-app with a positive Timer is enough to show the element as a
            // discount countdown.
            var hasTimer = row is not null || item.Inapps.Any(inapp => inapp.Timer > 0);
            element.SetActive(hasTimer);
            if (hasTimer)
                timers_.Add(AddDisposable(new ShopConstructorTimer(element, item, row, master_)));
        }
    }
}
