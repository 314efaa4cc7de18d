using UIModule;

namespace Shop;

/// <summary>The slots that show the item's bonus of this index.</summary>
public sealed class ShopConstructorBonus : UIBaseHierarchy
{
    [Stored] public int index = 0;
    [Stored] public List<LabelIconHierarchy> items = [];
}
