namespace UIModule;

/// <summary>A counter of one kind of money.</summary>
public sealed class ResourceWidgetHierarchy : UIBaseHierarchy
{
    /// <summary>What is hidden until the player owns some.</summary>
    [Stored] public SceneObject? content = null;
    [Stored] public Image? Icon = null;
    [Stored] public Image? BigIcon = null;

    /// <summary>Which of the two icons is shown.</summary>
    [Stored] public bool useBigIcon = false;
    [Stored] public Label ValueLabel = null!;
    [Stored] public Button? AddButton = null;
    [Stored] public Button? InfoButton = null;
    [Stored] public SceneObject? popupAnchor = null;

    /// <summary>The number that is shown, which runs behind the player's own for a moment.</summary>
    [Stored] public int currentValue = 0;
}
