using System.Collections;
using System.Diagnostics.CodeAnalysis;

/// <summary>
/// The rows that a master row's link rows point at, in the order of the links. A link whose target is missing gives null, so there is one
/// entry for each link.
/// </summary>
public abstract class ContentTargets<TItem, TLink> : IContentLinks, IEnumerable<TItem?>
    where TItem : class where TLink : class, IContentItemLink
{
    private static readonly List<TItem?> none_ = [];

    private List<TLink>? links_;
    private List<TItem?>? items_;
    private bool cachedLinks_;
    private bool cachedItems_;

    public List<TLink>? Links
    {
        get
        {
            if (cachedLinks_)
                return links_;
            cachedLinks_ = true;
            return FetchLinks();
        }
    }

    public List<TItem?>? Items
    {
        get
        {
            if (cachedItems_)
                return items_;
            cachedItems_ = true;
            return items_ = HasMaster && HasItems ? Resolve(Links!) : null;
        }
    }

    /// <summary>The number of link rows.</summary>
    public int Count => HasMaster ? Links?.Count ?? 0 : 0;

    public bool HasItems => Count != 0;

    public bool NotEmpty => Count != 0;

    public bool NullOrEmpty => Count == 0;

    public bool Cached => cachedLinks_;

    public IReadOnlyList<IContentItem>? ContentItems => HasItems ? new List<IContentItem>(Links!) : null;

    protected abstract bool HasMaster { get; }

    /// <summary>The item at a list index, not with an id.</summary>
    public TItem? Item(int index) => (Items ?? none_)[index];

    public bool TryGetValue(int id, [NotNullWhen(true)] out TItem? item)
    {
        foreach (TItem? candidate in this)
        {
            if (candidate is IContentItem row && row.intKey == id)
            {
                item = candidate;
                return true;
            }
        }

        item = null;
        return false;
    }

    public void AddItem(TLink link)
    {
        (links_ ??= []).Add(link);
        cachedLinks_ = true;
    }

    public void AddItem(TItem item)
    {
        (items_ ??= []).Add(item);
        cachedItems_ = true;
    }

    public void SetLinks(IEnumerable<TLink>? links)
    {
        cachedLinks_ = true;
        if (links == null)
            SetItems(null);
        else
            links_ = links as List<TLink> ?? [.. links];
    }

    public void SetItems(List<TItem?>? list)
    {
        items_ = list;
        cachedItems_ = true;
    }

    /// <summary>Sorts the links by their row order and lets the items follow; items without a link keep their order behind the others.</summary>
    public void Sort()
    {
        if (links_ == null)
        {
            if (items_ == null || FetchLinks() == null)
                return;
        }
        else
        {
            SortLinks();
        }

        if (items_ == null)
        {
            items_ = Resolve(links_!);
            return;
        }

        for (int i = 0; i < links_!.Count; i++)
        {
            int target = links_[i].target;
            int found = i < items_.Count ? items_.FindIndex(i, item => item is IContentItem row && row.intKey == target) : -1;
            if (found <= i)
                continue;
            TItem? moved = items_[found];
            items_.RemoveAt(found);
            items_.Insert(i, moved);
        }
    }

    public List<TItem?>.Enumerator GetEnumerator() => (Items ?? none_).GetEnumerator();

    IEnumerator<TItem?> IEnumerable<TItem?>.GetEnumerator() => GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    protected abstract List<TLink>? FindLinks();

    private static List<TItem?> Resolve(List<TLink> links)
    {
        var items = new List<TItem?>(links.Count);
        foreach (TLink link in links)
            items.Add(ContentMap.Find<TItem>(link.target));
        return items;
    }

    private List<TLink>? FetchLinks()
    {
        links_ = HasMaster ? FindLinks() : null;
        SortLinks();
        return links_;
    }

    private void SortLinks() => links_?.StableSort(static (a, b) => a.CompareTo(b));
}

/// <summary>The target rows that are reached through a link table.</summary>
public sealed class ContentLinks<TItem, TLink, TMaster>(TMaster? master) : ContentTargets<TItem, TLink>
    where TItem : class where TLink : class, IContentItemLink where TMaster : class, IContentItem
{
    protected override bool HasMaster => master != null;

    protected override List<TLink>? FindLinks() => ContentMap.FindLinks<TLink>(master!.intKey);
}

/// <summary>The target rows of a link table whose row class is only known at run time.</summary>
public sealed class ContentLinksGeneric<TItem>(ContentItem master, Type linkType) : ContentTargets<TItem, IContentItemLink>
    where TItem : class
{
    // Taken at once: the id is set before the lists are made.
    private readonly int masterId_ = master.intKey;

    protected override bool HasMaster => masterId_ != 0;

    protected override List<IContentItemLink> FindLinks()
    {
        var links = new List<IContentItemLink>();
        ContentMap.FindLinks(masterId_, linkType, links);
        return links;
    }
}
