namespace Vantel.Amf;

/// <summary>An object without a registered class. Registered classes with dynamic members derive from it.</summary>
public class AmfObject
{
    public AmfObject() : this(true)
    {
    }

    /// <summary>Creates an object. With <paramref name="init"/> false, the caller sets <see cref="Properties"/> itself.</summary>
    public AmfObject(bool init)
    {
        if (init)
            Properties = [];
    }

    public Dictionary<string, object?> Properties { get; set; } = null!;
}
