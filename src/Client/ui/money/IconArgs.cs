namespace MoneyModule;

/// <summary>The layout of a currency icon that is inline in a text.</summary>
public sealed class IconArgs
{
    /// <summary>When true, the icon comes before the amount.</summary>
    public bool first;
    public float scale = 1;
}
