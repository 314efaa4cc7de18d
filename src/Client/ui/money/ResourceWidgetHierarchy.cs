namespace UIModule;

/// <summary>The template of a counter for one currency.</summary>
public sealed class ResourceWidgetHierarchy : UIBaseHierarchy
{
    /// <summary>
    /// The part that is hidden until the player owns some of the currency. Without one, the whole counter is hidden, and only if the currency's row
    /// asks for it.
    /// </summary>
    [Stored] public SceneObject? content = null;
    [Stored] public Image? Icon = null;
    [Stored] public Image? BigIcon = null;

    /// <summary>Shows <see cref="BigIcon"/> instead of <see cref="Icon"/>.</summary>
    [Stored] public bool useBigIcon = false;
    [Stored] public Label ValueLabel = null!;
    [Stored] public Button? AddButton = null;
    [Stored] public Button? InfoButton = null;
    [Stored] public SceneObject? popupAnchor = null;

    /// <summary>The displayed number, which briefly lags behind the real balance.</summary>
    [Stored] public int currentValue = 0;
}
