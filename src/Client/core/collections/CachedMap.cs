namespace ObrelEngine.Utils;

/// <summary>
/// A map under several keys: the first selects a layer, which holds the rest. A layer is made by the first write
/// that needs it and dropped by the removal that empties it.
/// </summary>
public abstract class CachedMap : IDisposable
{
    public abstract void Clear();

    /// <summary>Ends the map's life.</summary>
    public abstract void Dispose();
}
