namespace ObrelEngine.Utils;

/// <summary>
/// Limits a component type to some of the objects made of components. Such an object passes an instance of this class as its filter.
/// </summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class FilterAttribute(int id, int id2) : Attribute
{
    public readonly int id = id;
    public readonly int id2 = id2;

    /// <summary>True when this filter accepts the attribute <paramref name="other"/>, whose zeros match anything.</summary>
    public bool Contains(FilterAttribute other) =>
        (other.id == 0 || other.id == id) && (other.id2 == 0 || other.id2 == id2);
}
