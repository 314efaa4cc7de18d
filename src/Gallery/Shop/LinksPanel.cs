/*
 * Replaces the game's social link rows with a small set and shows them through the game's own
 * links widget. Fill writes the rows and their texts first, then builds the buttons that the
 * widget's hierarchy lists, and creates the widget last, over finished content and places.
 */
using System.Numerics;
using SocialNetworks;
using Vantel.Amf;

namespace Quarn.Gallery;

/// <summary>Three social links in five places. The game has no pages, so rows and texts are made here, with example addresses.</summary>
internal static class LinksPanel
{
    /// <summary>
    /// More places than there are pages, so the widget also meets places without a link of their
    /// own.
    /// </summary>
    private const int Places = 5;

    /// <summary>The linked pages in the order of their ids, which is not the order on screen.</summary>
    private static readonly (string Title, int Sort)[] Pages = [("Videos", 3), ("News", 1), ("Forum", 2)];

    public static void Fill(InterfacePage page, RectTransform area, Context context)
    {
        AddRows(context.content!);
        var column = area.SceneObject.AddComponent<VerticalLayout>();
        (column.Alignment, column.Spacing) = (Alignment.Center, 20);
        var widget = area.SceneObject.AddComponent<UISocialNetworkLinksWidgetHierarchy>();
        for (int i = 1; i <= Places; i++)
        {
            var button = page.SmallButton($"Link {i}", area, default, new Vector2(520, 116));
            var place = button.SceneObject.AddComponent<UISocialNetworkLinkHierarchy>();
            (place.button, place.title) = (button, button.SceneObject.GetComponentInChildren<Label>());
            place.icon = InterfacePage.Picture("Icon", button.Transform, page.Art.Base, new Vector2(-190, 5), size: new Vector2(68)).SceneObject.GetComponent<Image>()!;
            widget.links.Add(place);
        }

        // Nothing here calls the widget again, so its constructor does all the work and needs the
        // list of places complete.
        _ = new UISocialNetworkLinksWidget(widget, context);
    }

    private static void AddRows(Content content)
    {
        AmfArray titles = new(), links = new();
        // Leaves only the rows added below, whatever the content held before.
        content.GetMap<SocialNetworksEntry>().Clear();
        foreach (var (index, (title, sort)) in Pages.Index())
        {
            // Ids start at 1 while the index starts at 0, so "Videos" gets id 1 and sort 3.
            var row = content.GetMap<SocialNetworksEntry>()[index + 1] = new() { Id = index + 1, Sort = sort };
            titles.AssociativeElements[row.GetLocaleKey()] = title;
            links.AssociativeElements[row.GetLocaleKey()] = "https://example.com/" + title.ToLowerInvariant();
        }

        // Replaces the whole text group. Both arrays use the row's locale key, so a title and its
        // link stay paired.
        ContentMap.localeMap!["social_networks"] = new AmfArray([], new Dictionary<string, object?> { ["title"] = titles, ["link"] = links });
    }
}
