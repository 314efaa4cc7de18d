namespace Quarn.Engine;

/// <summary>The asynchronous opening of a bundle.</summary>
public sealed class BundleRequest : EngineOperation
{
    internal BundleRequest() { }

    /// <summary>Null while the bundle is being read, and for a missing or damaged file.</summary>
    public AssetBundle? Bundle { get; internal set; }
}

/// <summary>The asynchronous loading of an asset from a bundle.</summary>
public sealed class AssetRequest : EngineOperation
{
    internal AssetRequest() { }

    public EngineObject? Asset { get; internal set; }
}
