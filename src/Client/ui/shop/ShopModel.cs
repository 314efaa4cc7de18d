using System.Diagnostics.CodeAnalysis;

namespace Shop;

/// <summary>The items of the shop, as the content had them when this service was made.</summary>
public sealed class ShopModel : SharedObjectWithDisposeFlagCheck
{
    /// <summary>By shop item id. Of two inner items with the same shop item, the later one counts.</summary>
    private readonly OrderedDictionary<int, ShopItemModel> items_ = [];

    public IReadOnlyCollection<ShopItemModel> GetItems() => items_.Values;

    public bool TryGetItem(int shopItemId, [NotNullWhen(true)] out ShopItemModel? item) => items_.TryGetValue(shopItemId, out item);

    protected override void Initialize()
    {
        if (!context.content!.GetSettings<ShopEntry>(out var shop))
            return;
        foreach (var innerItem in shop.InnerItems)
            items_[innerItem.ShopItem.Id] = AddDisposable(new ShopItemModel(context, innerItem));
    }
}
