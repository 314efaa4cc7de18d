using Conditions;
using Shop;

namespace ShopConstructor;

/// <summary>Activates all conditional objects of the shop at start-up, so that their counters are current whether or not a shop is on screen.</summary>
public sealed class ShopItemsConditionalObjectProvider : DisposableList, IConditionalObjectProvider
{
    public event ConditionalObjectActivatedHandler? Activated;

    /// <summary>Never raised: the shop's conditional objects stay active.</summary>
    public event ConditionalObjectDeactivatedHandler? Deactivated { add { } remove { } }

    public void Init(Context context)
    {
        foreach (var innerItem in context.content!.GetMap<ShopInnerItemsEntry>().Values)
            Announce(innerItem.Condition.Entry, innerItem);
        foreach (var item in context.content.GetMap<ShopItemsEntry>().Values)
            foreach (var inapp in item.Inapps)
                Announce(inapp.Condition.Entry, item);
    }

    private void Announce(ConditionalObjectsEntry? gate, object guarded)
    {
        if (gate is { Conditions.HasItems: true })
            Activated?.Invoke(gate.Id, guarded, null);
    }
}
