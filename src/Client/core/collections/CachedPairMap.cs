/*
 * Keeps one hash set of second keys for each first key, so adding the same pair twice stores it
 * once.
 */
namespace ObrelEngine.Utils;

/// <summary>A set of key pairs.</summary>
public class CachedMap<TKey1, TKey2>(int capacity)
    : LayeredMap<TKey1, HashSet<TKey2>>(capacity, static size => new HashSet<TKey2>(size)) where TKey1 : notnull
{
    public CachedMap() : this(0)
    {
    }

    public void Add(TKey1 key1, TKey2 key2) => GetOrAddLayer(key1).Add(key2);

    public bool Contains(TKey1 key1, TKey2 key2) => map_.TryGetValue(key1, out var layer) && layer.Contains(key2);

    /// <exception cref="KeyNotFoundException">Nothing stands under the first key.</exception>
    public void Remove(TKey1 key1, TKey2 key2)
    {
        // The indexer throws for an unknown first key, while the set ignores a missing second key;
        // TryRemove asks Contains beforehand and so does nothing in both cases.
        var layer = map_[key1];
        layer.Remove(key2);
        DropIfEmpty(key1, layer);
    }

    public void TryRemove(TKey1 key1, TKey2 key2)
    {
        if (Contains(key1, key2))
            Remove(key1, key2);
    }

    private protected override int CountOf(HashSet<TKey2> layer) => layer.Count;

    private protected override void ClearLayer(HashSet<TKey2> layer) => layer.Clear();
}
