using UIModule;

namespace Shop;

/// <summary>Shows the item's lock timer of this index. Without one, it counts the item's discount down.</summary>
public sealed class ShopConstructorTimerHierarchy : UIBaseHierarchy
{
    [Stored] public int index = 0;
    [Stored] public Label timer = null!;

    /// <summary>Shown while the timer runs.</summary>
    [Stored] public List<SceneObject> activeObjects = [];

    /// <summary>Shown while it does not.</summary>
    [Stored] public List<SceneObject> inactiveObjects = [];

    /// <summary>Disabled while it runs.</summary>
    [Stored] public List<CanvasGroup> interactables = [];

    /// <summary>Inactive while it runs.</summary>
    [Stored] public List<ColorableGraphics> colorableGraphics = [];
}
