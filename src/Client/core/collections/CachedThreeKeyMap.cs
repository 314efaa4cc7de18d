/*
 * Puts a third key in front of the two-key map: the first key selects a layer, and the call goes
 * on to it with the other two. Writes and Get create that layer through GetOrAddLayer, whereas
 * TryGetValue and Contains create nothing. Removal works from the inside out, each level dropping
 * what it has emptied.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace ObrelEngine.Utils;

/// <summary>A dictionary with three keys. Each layer is a map with two.</summary>
public class CachedMap<TKey1, TKey2, TKey3, TValue>(int capacity)
    : LayeredMap<TKey1, CachedMap<TKey2, TKey3, TValue>>(capacity, static size => new CachedMap<TKey2, TKey3, TValue>(size)),
        IEnumerable<TValue>
    where TKey1 : notnull where TKey2 : notnull where TKey3 : notnull
{
    public CachedMap() : this(0)
    {
    }

    /// <summary>
    /// Counts layers, not values: after Get with a new first key this is false while GetTotalCount
    /// gives 0.
    /// </summary>
    public bool IsEmptry => map_.Count == 0;

    /// <exception cref="ArgumentException">A value stands there already.</exception>
    public void Add(TKey1 key1, TKey2 key2, TKey3 key3, TValue value) => GetOrAddLayer(key1).Add(key2, key3, value);

    public void Set(TKey1 key1, TKey2 key2, TKey3 key3, TValue value) => GetOrAddLayer(key1).Set(key2, key3, value);

    /// <summary>The value or the type's default. Leaves an empty layer behind when the first key is new.</summary>
    public TValue? Get(TKey1 key1, TKey2 key2, TKey3 key3)
    {
        // The inner TryGetValue adds nothing under the second key, and it leaves the default in
        // value on a miss.
        GetOrAddLayer(key1).TryGetValue(key2, key3, out var value);
        return value;
    }

    public bool TryGetValue(TKey1 key1, TKey2 key2, TKey3 key3, [MaybeNullWhen(false)] out TValue value)
    {
        value = default;
        return map_.TryGetValue(key1, out var layer) && layer.TryGetValue(key2, key3, out value);
    }

    public bool Contains(TKey1 key1, TKey2 key2, TKey3 key3) =>
        map_.TryGetValue(key1, out var layer) && layer.Contains(key2, key3);

    /// <exception cref="KeyNotFoundException">Nothing stands under the first key, or under the second.</exception>
    public void Remove(TKey1 key1, TKey2 key2, TKey3 key3)
    {
        var layer = map_[key1];
        // With a single value under 1, 2, 3, this call drops the dictionary under 2, the layer
        // then counts 0, and DropIfEmpty removes key 1.
        layer.Remove(key2, key3);
        DropIfEmpty(key1, layer);
    }

    public void TryRemove(TKey1 key1, TKey2 key2, TKey3 key3)
    {
        if (Contains(key1, key2, key3))
            Remove(key1, key2, key3);
    }

    public TValue GetOrSet(TKey1 key1, TKey2 key2, TKey3 key3, Func<TValue> activator)
    {
        // The activator runs only on a miss and before Add is entered, so if it throws, no layer
        // or value is stored.
        if (!TryGetValue(key1, key2, key3, out var value))
            Add(key1, key2, key3, value = activator());
        return value;
    }

    public TValue GetOrSetAlloc<T>(TKey1 key1, TKey2 key2, TKey3 key3) where T : TValue, new()
    {
        if (!TryGetValue(key1, key2, key3, out var value))
            Add(key1, key2, key3, value = new T());
        return value;
    }

    public IEnumerator<TValue> GetEnumerator()
    {
        foreach (var layer in map_.Values)
            foreach (var value in layer)
                yield return value;
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>
    /// Sums the values rather than the second keys, so a layer that holds only empty dictionaries
    /// counts as empty.
    /// </summary>
    private protected override int CountOf(CachedMap<TKey2, TKey3, TValue> layer) => layer.GetTotalCount();

    private protected override void ClearLayer(CachedMap<TKey2, TKey3, TValue> layer) => layer.Clear();
}
