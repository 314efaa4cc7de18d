using UIModule;

namespace Shop;

/// <summary>The root of a shop item's card.</summary>
public sealed class ShopWidgetHierarchy : UIBaseHierarchy
{
    /// <summary>When the card is a cell of the shop, the index of the inner item that it shows.</summary>
    [Stored] public int index = 0;
    [Stored] public CanvasGroup canvasGroup = null!;

    /// <summary>The "new" badge.</summary>
    [Stored] public SceneObject? notification = null;
    [Stored] public Label? notificationLabel = null;
    [Stored] public Image? image = null;
}
