using UIModule;

namespace Shop;

/// <summary>Shows the item's cooldown timer with this index. Without one, it counts the item's discount down.</summary>
public sealed class ShopConstructorTimerHierarchy : UIBaseHierarchy
{
    [Stored] public int index = 0;
    [Stored] public Label timer = null!;

    /// <summary>Shown while the timer runs.</summary>
    [Stored] public List<SceneObject> activeObjects = [];

    /// <summary>Shown while the timer does not run.</summary>
    [Stored] public List<SceneObject> inactiveObjects = [];

    /// <summary>Not interactable while the timer runs.</summary>
    [Stored] public List<CanvasGroup> interactables = [];

    /// <summary>Drawn in their inactive colour while the timer runs.</summary>
    [Stored] public List<ColorableGraphics> colorableGraphics = [];
}
