using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace ObrelEngine.Utils;

/// <summary>
/// A map from two keys to a list of values. It returns its own lists, not copies. <see cref="TryRemove"/> drops a list with its last value;
/// <see cref="IterateAndRemove"/> keeps the lists that it empties.
/// </summary>
public class CachedListMap<TKey1, TKey2, TValue>(int capacity) : IDisposable, IEnumerable<TValue>
    where TKey1 : notnull where TKey2 : notnull
{
    private readonly Dictionary<TKey1, Dictionary<TKey2, List<TValue>>> map_ = new(capacity);

    /// <summary>Returns the list under both keys, creating it when it is missing.</summary>
    public List<TValue> Get(TKey1 key1, TKey2 key2)
    {
        if (!map_.TryGetValue(key1, out var layer))
            map_.Add(key1, layer = new Dictionary<TKey2, List<TValue>>(capacity));
        if (!layer.TryGetValue(key2, out var list))
            layer.Add(key2, list = new List<TValue>(capacity));
        return list;
    }

    public void Add(TKey1 key1, TKey2 key2, TValue entry) => Get(key1, key2).Add(entry);

    public bool Contains(TKey1 key1, TKey2 key2, TValue value) =>
        TryGetValue(key1, key2, out var list) && list.Contains(value);

    public bool ContainsList(TKey1 key1, TKey2 key2) => TryGetValue(key1, key2, out _);

    public bool TryGetLayer(TKey1 key1, [NotNullWhen(true)] out Dictionary<TKey2, List<TValue>>? layer) =>
        map_.TryGetValue(key1, out layer);

    public bool TryGetValue(TKey1 key1, TKey2 key2, [NotNullWhen(true)] out List<TValue>? list)
    {
        list = null;
        return map_.TryGetValue(key1, out var layer) && layer.TryGetValue(key2, out list);
    }

    /// <exception cref="KeyNotFoundException">Nothing stands under the first key.</exception>
    public void Remove(TKey1 key1, TKey2 key2)
    {
        var layer = map_[key1];
        layer.Remove(key2);
        if (layer.Count == 0)
            map_.Remove(key1);
    }

    /// <summary>Removes the first occurrence of a value.</summary>
    public void TryRemove(TKey1 key1, TKey2 key2, TValue value)
    {
        if (!TryGetValue(key1, key2, out var list))
            return;
        list.Remove(value);
        if (list.Count == 0)
            Remove(key1, key2);
    }

    public void IterateAndRemove(Predicate<TValue> checkIfRemove)
    {
        foreach (var layer in map_.Values)
            foreach (var list in layer.Values)
                list.IterateAndRemove(checkIfRemove);
    }

    public IEnumerable<List<TValue>> GetLists()
    {
        foreach (var layer in map_.Values)
            foreach (var list in layer.Values)
                yield return list;
    }

    public IEnumerator<TValue> GetEnumerator()
    {
        foreach (var list in GetLists())
            foreach (var value in list)
                yield return value;
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public void Dispose() => map_.Clear();
}

public sealed class CachedIntListMap<TValue>() : CachedListMap<int, int, TValue>(0);

public sealed class CachedStringListMap<TValue>() : CachedListMap<int, string, TValue>(0);
