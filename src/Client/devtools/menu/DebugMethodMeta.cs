namespace ObrelEngine.Utils;

/// <summary>One row of the debug menu: a method, or a method with one argument fixed to a preset.</summary>
public sealed class DebugMethodMeta : IFavoriteItem
{
    /// <summary>The lower-case text that the filter searches.</summary>
    public required string hash;
    public required DebugMethodController controller;

    /// <summary>The position of the argument that a preset row fixes.</summary>
    public int argumentIndex;

    /// <summary>The editor that holds the preset. Null in a plain row.</summary>
    public DebugArgumentController? fixedValue;

    /// <summary>A preset row's own values for the other arguments. Null in a plain row.</summary>
    public object?[]? inputValues;

    public bool FavoriteValue { get; set; }

    public string FavoriteKey => hash;
}
