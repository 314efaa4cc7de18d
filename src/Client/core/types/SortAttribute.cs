namespace ObrelEngine.Utils;

/// <summary>A class's sort order among the subclasses of its base. A class without it counts as 0.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class SortAttribute(int value) : Attribute
{
    public readonly int value = value;
}
