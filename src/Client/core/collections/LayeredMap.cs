using System.Diagnostics.CodeAnalysis;

namespace ObrelEngine.Utils;

/// <summary>Base of the maps with two and three keys: creates and drops the layers, the inner collections under the first key.</summary>
public abstract class LayeredMap<TKey1, TLayer> : CachedMap where TKey1 : notnull where TLayer : class
{
    /// <summary>Makes an empty layer of the given capacity.</summary>
    public Func<int, TLayer> layerConstructor;

    private protected readonly Dictionary<TKey1, TLayer> map_;
    private readonly int capacity_;

    private protected LayeredMap(int capacity, Func<int, TLayer> layerConstructor)
    {
        capacity_ = capacity;
        map_ = new Dictionary<TKey1, TLayer>(capacity);
        this.layerConstructor = layerConstructor;
    }

    public bool Contains(TKey1 key1) => map_.ContainsKey(key1);

    /// <summary>Gets the layer itself, not a copy.</summary>
    public bool TryGetLayer(TKey1 key1, [NotNullWhen(true)] out TLayer? layer) => map_.TryGetValue(key1, out layer);

    public int GetTotalCount()
    {
        var count = 0;
        foreach (var layer in map_.Values)
            count += CountOf(layer);
        return count;
    }

    public override void Clear()
    {
        foreach (var layer in map_.Values)
            ClearLayer(layer);
        map_.Clear();
    }

    public override void Dispose() => map_.Clear();

    private protected abstract int CountOf(TLayer layer);

    private protected abstract void ClearLayer(TLayer layer);

    private protected TLayer GetOrAddLayer(TKey1 key1)
    {
        if (!map_.TryGetValue(key1, out var layer))
            map_.Add(key1, layer = layerConstructor(capacity_));
        return layer;
    }

    private protected void DropIfEmpty(TKey1 key1, TLayer layer)
    {
        if (CountOf(layer) == 0)
            map_.Remove(key1);
    }
}
