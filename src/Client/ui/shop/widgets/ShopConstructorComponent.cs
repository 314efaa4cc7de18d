namespace Shop;

/// <summary>A component that drives all elements <typeparamref name="T"/> of the card's template.</summary>
public abstract class ShopConstructorComponent<T> : DisposableList, IShopConstructorComponent where T : Component
{
    protected ShopWidgetConstructor master_ = null!;

    public virtual void Init(ShopWidgetConstructor master) => master_ = master;

    public virtual void Start() => OnStart(GetElements());

    public virtual void OnRelease()
    {
    }

    /// <summary>Finds the card's elements, including inactive ones, in the template's order.</summary>
    protected T[] GetElements() => [.. master_.Hierarchy!.FindAllBelow<T>()];

    protected abstract void OnStart(T[] elements);
}
