namespace Quarn.Engine;

/// <summary>Base of configuration assets, whose stored fields come from a JSON file.</summary>
public abstract class DataAsset : EngineObject
{
    internal override EngineObject CopyAsset()
    {
        var copy = (DataAsset)Activator.CreateInstance(GetType(), nonPublic: true)!;
        StoredType.Of(GetType()).Copy(this, copy, new CopyMap());
        return copy;
    }
}
