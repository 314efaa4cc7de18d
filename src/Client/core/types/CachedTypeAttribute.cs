namespace ObrelEngine.Utils;

/// <summary>Marks a base type or attribute that the assembly scanner may be queried for.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Interface, Inherited = false)]
public sealed class CachedTypeAttribute(CachedTypeMode mode) : Attribute
{
    public readonly CachedTypeMode mode = mode;
    public bool external;

    public CachedTypeAttribute(bool byAttribute)
        : this(byAttribute ? CachedTypeMode.StaticClassWithAttribute : CachedTypeMode.Normal)
    {
    }
}

/// <summary>What the type table holds for a marked type.</summary>
public enum CachedTypeMode
{
    /// <summary>The concrete classes derived from it.</summary>
    Normal = 0,

    /// <summary>The classes that have the attribute.</summary>
    StaticClassWithAttribute = 1,

    /// <summary>The methods that have the attribute.</summary>
    MemberAttribute = 2,
}
