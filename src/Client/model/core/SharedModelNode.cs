namespace SharedModel;

/// <summary>A record that exists once for each player.</summary>
public abstract class SharedModelNode : AbstractSharedModel, ISharedModelNode
{
    public Type ModelType => GetType();

    public IEnumerable<AbstractSharedModel> GetObjects() => [this];
}
