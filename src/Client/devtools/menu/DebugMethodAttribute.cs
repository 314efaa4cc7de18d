namespace ObrelEngine.Utils;

/// <summary>Puts a method into the developer menu. Such a method must not be overloaded: the type table finds it by its name.</summary>
[CachedType(CachedTypeMode.MemberAttribute)]
[AttributeUsage(AttributeTargets.Method, Inherited = false)]
public sealed class DebugMethodAttribute(string? name = null, DebugMethodCategory category = DebugMethodCategory.Common) : Attribute
{
    /// <summary>The caption's colour: red, green, blue and optionally alpha.</summary>
    public float[]? color;
    public float sort = float.MaxValue;

    /// <summary>The caption. Without one it is made from class and method.</summary>
    public string? name = name;
    public string? tooltip;
    public DebugMethodCategory category = category;

    public DebugMethodAttribute(DebugMethodCategory category)
        : this(null, category)
    {
    }

    public DebugMethodAttribute(float sort)
        : this(DebugMethodCategory.Common) => this.sort = sort;

    public DebugMethodAttribute(float r, float g, float b)
        : this(DebugMethodCategory.Common) => color = [r, g, b];

    public DebugMethodAttribute(float sort, float r, float g, float b)
        : this(r, g, b) => this.sort = sort;
}

/// <summary>The tabs of the developer menu.</summary>
public enum DebugMethodCategory
{
    Common = 0,
    Content = 1,
    Tarkel = 2,
    Levels = 3,
    Profiling = 4,
    StartingCharacters = 5,
}

/// <summary>Marks a method that offers preset arguments for those commands of its class whose name is part of its own.</summary>
[CachedType(CachedTypeMode.MemberAttribute)]
[AttributeUsage(AttributeTargets.Method, Inherited = false)]
public sealed class DebugMethodArgumentsAttribute : Attribute;
