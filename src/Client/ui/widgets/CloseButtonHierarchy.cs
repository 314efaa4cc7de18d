namespace UIModule;

/// <summary>Everything that closes a window, its dark surroundings included.</summary>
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
