namespace UIModule;

/// <summary>The template of the popup with one text.</summary>
public sealed class UIPopupHierarchy : Component
{
    [Stored] public Label label = null!;
}
