using UIModule;

namespace Shop;

public sealed class UIShopHierarchy : UIBaseHierarchy
{
    [Stored] public ScrollView scroll = null!;
    [Stored] public CanvasGroup listGroup = null!;
    [Stored] public Label title = null!;
    [Stored] public CloseButtonHierarchy closeButton = null!;
    [Stored] public ResourceWidgetHierarchy keystones = null!;

    /// <summary>The note that purchases cost no real money. Its parent is hidden in retail builds.</summary>
    [Stored] public Label testStoreNote = null!;
    [Stored] public ShopSheetLayout layout = null!;
}

/// <summary>A shop section: a title with its cells. It is hidden while all of its cells are.</summary>
public sealed class UIShopSectionHierarchy : UIBaseHierarchy
{
    [Stored] public List<SceneObject> items = [];
}

/// <summary>Shows the row of "shop_titles" with the same index.</summary>
public sealed class UIShopTitleHierarchy : UIBaseHierarchy
{
    [Stored] public Label title = null!;
    [Stored] public int index = 0;
}
