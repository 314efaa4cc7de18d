/// <summary>A <see cref="RentPool{TItem}"/> for any type: the pool is given callbacks for releasing and disposing an item.</summary>
public sealed class RentDynamicPool<T> : IRentDynamicPool<T> where T : notnull
{
    /// <summary>
    /// Maps an item, rented or idle, to its wrapper, so that Release can work from the bare item.
    /// Keys use T's equality, so the constructor must return distinct items.
    /// </summary>
    private readonly Dictionary<T, RollDynamicItem> map_ = [];
    private readonly RentPool<RollDynamicItem> pool_;

    public RentDynamicPool(Func<T> constructor, Action<T>? release, Action<T>? dispose) =>
        pool_ = new RentPool<RollDynamicItem>(
            () =>
            {
                // Runs only when a rent finds no idle wrapper; a reused one keeps its map entry.
                var item = new RollDynamicItem(constructor(), release, dispose);
                map_[item.instance] = item;
                return item;
            },
            0);

    public T Rent() => pool_.Rent().instance;

    /// <exception cref="KeyNotFoundException">This pool never made the item.</exception>
    public void Release(T item) => pool_.Release(map_[item]);

    public void ReleaseAll() => pool_.ReleaseAll();

    public void Dispose()
    {
        // Invokes release and then dispose on idle items too, so release must tolerate a second
        // call in a row.
        pool_.Dispose();
        // Releasing an item made earlier now throws.
        map_.Clear();
    }

    private sealed class RollDynamicItem(T instance, Action<T>? release, Action<T>? dispose) : IRollPoolItem
    {
        public readonly T instance = instance;

        public void OnRelease() => release?.Invoke(instance);

        public void Dispose() => dispose?.Invoke(instance);

        public override string ToString() => instance.ToString() ?? "";
    }
}
