namespace Quarn.Engine;

public sealed class BundleRequest : EngineOperation
{
    internal BundleRequest() { }

    /// <summary>None while the bundle is being read, and for a missing or damaged file.</summary>
    public AssetBundle? Bundle { get; internal set; }
}

public sealed class AssetRequest : EngineOperation
{
    internal AssetRequest() { }

    public EngineObject? Asset { get; internal set; }
}
