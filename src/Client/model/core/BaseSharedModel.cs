namespace SharedModel;

/// <summary>A record that exists any number of times, each under a key of its own.</summary>
public abstract class BaseSharedModel : AbstractSharedModel, IIdentifiable
{
    protected BaseSharedModel()
    {
    }

    protected BaseSharedModel(string id) => Id = id;

    public virtual string Id { get; set; } = null!;
}
