namespace Quarn.Engine;

public sealed class BundleRequest : EngineOperation
{
    internal BundleRequest() { }

    public AssetBundle? Bundle => throw new NotImplementedException();
}

public sealed class AssetRequest : EngineOperation
{
    internal AssetRequest() { }

    public EngineObject? Asset => throw new NotImplementedException();
}
