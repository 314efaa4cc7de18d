namespace SharedModel;

/// <summary>A singleton record: each player has exactly one.</summary>
public abstract class SharedModelNode : AbstractSharedModel, ISharedModelNode
{
    public Type ModelType => GetType();

    public IEnumerable<AbstractSharedModel> GetObjects() => [this];
}
