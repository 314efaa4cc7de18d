using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace ObrelEngine.Utils;

/// <summary>A dictionary with two keys.</summary>
public class CachedMap<TKey1, TKey2, TValue> : LayeredMap<TKey1, Dictionary<TKey2, TValue>>, IEnumerable<TValue>
    where TKey1 : notnull where TKey2 : notnull
{
    // The layers' step of the removal by value, bound once, and the predicate that it asks: no closure for each call.
    private readonly Predicate<Dictionary<TKey2, TValue>> tryClearLayer_;
    private Predicate<TValue>? removePredicate_;

    public CachedMap() : this(0)
    {
    }

    public CachedMap(int capacity) : base(capacity, static size => new Dictionary<TKey2, TValue>(size)) =>
        tryClearLayer_ = TryClearLayer;

    /// <summary>A copy of all values, allocated on each access.</summary>
    public List<TValue> Values => [.. this];

    /// <exception cref="ArgumentException">A value stands there already.</exception>
    public void Add(TKey1 key1, TKey2 key2, TValue value) => GetOrAddLayer(key1).Add(key2, value);

    public void Set(TKey1 key1, TKey2 key2, TValue value) => GetOrAddLayer(key1)[key2] = value;

    /// <summary>The value or the type's default. Leaves an empty layer behind when the first key is new.</summary>
    public TValue? Get(TKey1 key1, TKey2 key2) => GetOrAddLayer(key1).GetValueOrDefault(key2);

    public bool TryGetValue(TKey1 key1, TKey2 key2, [MaybeNullWhen(false)] out TValue value)
    {
        value = default;
        return map_.TryGetValue(key1, out var layer) && layer.TryGetValue(key2, out value);
    }

    public bool Contains(TKey1 key1, TKey2 key2) => map_.TryGetValue(key1, out var layer) && layer.ContainsKey(key2);

    /// <exception cref="KeyNotFoundException">Nothing stands under the first key.</exception>
    public void Remove(TKey1 key1, TKey2 key2)
    {
        var layer = map_[key1];
        layer.Remove(key2);
        DropIfEmpty(key1, layer);
    }

    public void TryRemove(TKey1 key1, TKey2 key2)
    {
        if (Contains(key1, key2))
            Remove(key1, key2);
    }

    /// <param name="activator">Creates a missing value; pass a cached delegate to avoid allocations.</param>
    public TValue GetOrSet(TKey1 key1, TKey2 key2, Func<TValue> activator)
    {
        if (!TryGetValue(key1, key2, out var value))
            Add(key1, key2, value = activator());
        return value;
    }

    public TValue GetOrSetAlloc<T>(TKey1 key1, TKey2 key2) where T : TValue, new()
    {
        if (!TryGetValue(key1, key2, out var value))
            Add(key1, key2, value = new T());
        return value;
    }

    public void Iterate(Action<TKey1, TKey2, TValue> action)
    {
        foreach (var (key1, layer) in map_)
            foreach (var (key2, value) in layer)
                action(key1, key2, value);
    }

    /// <summary>Removes every value that the predicate selects, and the layers left empty.</summary>
    public void IterateAndRemoveByValue(Predicate<TValue> removePredicate)
    {
        removePredicate_ = removePredicate;
        map_.IterateAndRemoveByValue(tryClearLayer_);
    }

    public IEnumerator<TValue> GetEnumerator()
    {
        foreach (var layer in map_.Values)
            foreach (var value in layer.Values)
                yield return value;
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    private protected override int CountOf(Dictionary<TKey2, TValue> layer) => layer.Count;

    private protected override void ClearLayer(Dictionary<TKey2, TValue> layer) => layer.Clear();

    private bool TryClearLayer(Dictionary<TKey2, TValue> layer)
    {
        layer.IterateAndRemoveByValue(removePredicate_!);
        return layer.Count == 0;
    }
}

public sealed class CachedIntMap<TValue> : CachedMap<int, int, TValue>;

public sealed class CachedStringMap<TValue> : CachedMap<int, string, TValue>;

public sealed class CachedIntIntRangeMap<TValue> : CachedMap<int, IntRange, TValue>;
