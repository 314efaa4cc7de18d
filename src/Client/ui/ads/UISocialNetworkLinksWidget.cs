namespace SocialNetworks;

/// <summary>Fills a template's buttons with the social pages that have a link in the player's language, and hides the others.</summary>
public sealed class UISocialNetworkLinksWidget
{
    private readonly List<UISocialNetworkLinkController> links_ = [];

    public UISocialNetworkLinksWidget(UISocialNetworkLinksWidgetHierarchy hierarchy, Context context)
    {
        var pages = context.content!.GetSorted<SocialNetworksEntry>().FindAll(page => !string.IsNullOrEmpty(page.Link));
        foreach (var (index, place) in hierarchy.links.Index())
        {
            if (index < pages.Count)
                links_.Add(new UISocialNetworkLinkController(place, pages[index], context));
            else
                place.SceneObject.SetActive(false);
        }
    }
}
