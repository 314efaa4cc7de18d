/*
 * Binds one social page entry to a button. The constructor registers the click on the actions bus
 * under the entry's id and hands the registration to the context for disposal, so callers have
 * nothing to release.
 */
using UIActionsBusModule;

namespace SocialNetworks;

/// <summary>A button that opens one social page in the browser. It lives as long as its context.</summary>
public sealed class UISocialNetworkLinkController
{
    private readonly UISocialNetworkLinkHierarchy hierarchy_;
    private readonly SocialNetworksEntry entry_;

    public UISocialNetworkLinkController(UISocialNetworkLinkHierarchy hierarchy, SocialNetworksEntry entry, Context context)
    {
        hierarchy_ = hierarchy;
        entry_ = entry;
        context.AddDisposable(context.GetSharedObject<ActionsBusController>()
            .Register(SocialNetworksUiElement.SocialNetworkLink, hierarchy.button, ButtonHandler, inGameId: entry.Id));
        Update();
    }

    public void Update()
    {
        if (hierarchy_.title.Exists())
            hierarchy_.title.Text = entry_.Title ?? "";
    }

    private void ButtonHandler()
    {
        // A null or empty link makes the click do nothing.
        if (entry_.Link is { Length: > 0 } link)
            Application.OpenUrl(link);
    }
}
