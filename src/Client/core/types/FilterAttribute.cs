namespace ObrelEngine.Utils;

/// <summary>Limits a component type to some of its masters. The same type is the filter that a master passes.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class FilterAttribute(int id, int id2) : Attribute
{
    public readonly int id = id;
    public readonly int id2 = id2;

    /// <summary>True when this filter accepts the mark <paramref name="other"/>, whose zeros match anything.</summary>
    public bool Contains(FilterAttribute other) =>
        (other.id == 0 || other.id == id) && (other.id2 == 0 || other.id2 == id2);
}
