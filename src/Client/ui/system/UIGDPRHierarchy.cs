namespace SystemUI;

/// <summary>The dialog in which the player accepts the terms.</summary>
public sealed class UIGDPRHierarchy : Component
{
    [Stored] public Label title = null!;
    [Stored] public Label text1 = null!;
    [Stored] public Label text2 = null!;
    [Stored] public Label toggleLabel = null!;
    [Stored] public Toggle toggle = null!;
    [Stored] public Label acceptButtonLabel = null!;
    [Stored] public Button acceptButton = null!;
    [Stored] public Image acceptButtonImage = null!;
    [Stored] public CanvasGroup? acceptButtonCanvasGroup = null;

    /// <summary>The accept button's material while it is disabled.</summary>
    [Stored] public Material? grayscaleMaterial = null;
}
