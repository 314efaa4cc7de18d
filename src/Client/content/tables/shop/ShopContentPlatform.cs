namespace Shop;

/// <summary>The platforms that a shop item is offered on, as a set.</summary>
[Flags]
public enum ShopContentPlatform
{
    None = 0,
    Android = 1,
    iOS = 2,
}
