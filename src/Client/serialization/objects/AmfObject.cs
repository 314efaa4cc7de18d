namespace Vantel.Amf;

/// <summary>An object without a registered class. Registered classes with members of their own naming derive from it.</summary>
public class AmfObject
{
    public AmfObject() : this(true)
    {
    }

    /// <summary>Without <paramref name="init"/> the creator sets <see cref="Properties"/> itself.</summary>
    public AmfObject(bool init)
    {
        if (init)
            Properties = [];
    }

    public Dictionary<string, object?> Properties { get; set; } = null!;
}
