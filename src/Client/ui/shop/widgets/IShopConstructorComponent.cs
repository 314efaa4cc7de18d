using System.Reflection;
using ObrelEngine.Utils;

namespace Shop;

/// <summary>One aspect of a shop item's card. Every card gets one of each class; all are initialised before the first is started.</summary>
[CachedType(CachedTypeMode.Normal)]
public interface IShopConstructorComponent : IComponent<ShopWidgetConstructor>, IComparable<IShopConstructorComponent>
{
    void Start();

    /// <summary>Compares for start order: by sort attribute, then by class name.</summary>
    int IComparable<IShopConstructorComponent>.CompareTo(IShopConstructorComponent? other)
    {
        if (other is null)
            return 1;
        var order = SortOf(this).CompareTo(SortOf(other));
        return order != 0 ? order : string.Compare(GetType().Name, other.GetType().Name, StringComparison.InvariantCulture);

        static int SortOf(object component) => component.GetType().GetCustomAttribute<SortAttribute>()?.value ?? 0;
    }
}

public interface IShopConstructorPurchaseComponent : IShopConstructorComponent
{
    /// <summary>Raised when the item was paid and credited, through the price or in-app row of this index.</summary>
    event Action<IShopConstructorPurchaseComponent, int>? OnPurchase;
}

public interface IShopConstructorInteractableComponent : IShopConstructorComponent
{
    /// <summary>False locks the whole cell.</summary>
    bool Interactable { get; }
}
