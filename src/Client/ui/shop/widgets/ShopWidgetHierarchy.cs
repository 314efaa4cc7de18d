using UIModule;

namespace Shop;

/// <summary>The root of a shop item's card.</summary>
public sealed class ShopWidgetHierarchy : UIBaseHierarchy
{
    /// <summary>As a cell of the shop, it shows the inner item with this index.</summary>
    [Stored] public int index = 0;
    [Stored] public CanvasGroup canvasGroup = null!;

    /// <summary>The "new" badge.</summary>
    [Stored] public SceneObject? notification = null;
    [Stored] public Label? notificationLabel = null;
    [Stored] public Image? image = null;
}
