namespace SocialNetworks;

public sealed class UISocialNetworkLinksWidgetHierarchy : Component
{
    /// <summary>In the order of the buttons on screen.</summary>
    [Stored] public List<UISocialNetworkLinkHierarchy> links = [];
}

public sealed class UISocialNetworkLinkHierarchy : Component
{
    [Stored] public Button button = null!;
    [Stored] public Image icon = null!;
    [Stored] public Label? title = null;
}
