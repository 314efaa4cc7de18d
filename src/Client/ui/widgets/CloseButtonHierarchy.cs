namespace UIModule;

/// <summary>The buttons that close a window, including the dark backdrop around it.</summary>
public sealed class CloseButtonHierarchy : UIBaseHierarchy
{
    [Stored] public Button? mainButton = null;
    [Stored] public List<Button> additionalButtons = [];

    protected override void OnValidate()
    {
        base.OnValidate();
        mainButton = mainButton.OrNone() ?? SceneObject.GetComponentInChildren<Button>(includeInactive: true);
    }
}
