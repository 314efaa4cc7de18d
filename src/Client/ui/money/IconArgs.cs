namespace MoneyModule;

/// <summary>How a money's icon stands inside a text.</summary>
public sealed class IconArgs
{
    /// <summary>The icon comes before the amount.</summary>
    public bool first;
    public float scale = 1;
}
