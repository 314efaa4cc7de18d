namespace ObrelEngine.Utils;

/// <summary>
/// Base of the nested dictionaries with several keys: the first key selects a layer (an inner collection), which holds the rest. A layer is
/// created by the first write that needs it and dropped by the removal that empties it.
/// </summary>
public abstract class CachedMap : IDisposable
{
    public abstract void Clear();

    /// <summary>Releases the map's contents; it is not to be used afterwards.</summary>
    public abstract void Dispose();
}
