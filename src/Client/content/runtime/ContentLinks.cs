/*
 * Gives a master row its link rows as one list. The first read of Items fetches them from
 * ContentMap by the master's intKey and sorts them; counting, searching and enumerating all go
 * through Items and so trigger that fetch. AddItem and SetItems mark the list as cached and
 * thereby replace the fetch, until Reset allows it again.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;

public interface IContentLinks
{
    IReadOnlyList<IContentItem>? ContentItems { get; }
}

/// <summary>The link rows of a master row, found and sorted at the first use and then cached.</summary>
public sealed class ContentLinks<TItem, TMaster>(TMaster? master) : IContentLinks, IEnumerable<TItem>
    where TItem : class, IContentItemLink where TMaster : class, IContentItem
{
    /// <summary>
    /// Shared by all instances of the same closed type, so it must stay empty.
    /// </summary>
    private static readonly List<TItem> none_ = [];

    private readonly TMaster? master_ = master;
    private List<TItem>? items_;
    private bool cachedItems_;

    public List<TItem>? Items
    {
        get
        {
            if (cachedItems_)
                return items_;
            cachedItems_ = true;
            if (master_ == null)
                return null;
            // Null when the master's key is 0; a master without links gets an empty list.
            items_ = ContentMap.FindLinks<TItem>(master_.intKey);
            Sort();
            return items_;
        }
    }

    public int Count => Items?.Count ?? 0;

    public bool HasItems => Count != 0;

    public bool NullOrEmpty => Count == 0;

    public bool Cached => cachedItems_;

    /// <summary>
    /// A new list at each call, so changing it leaves the cached one alone.
    /// </summary>
    public IReadOnlyList<IContentItem>? ContentItems => HasItems ? new List<IContentItem>(Items!) : null;

    /// <summary>The item at a list index, not with an id.</summary>
    public TItem Item(int index) => (Items ?? none_)[index];

    public bool TryGetValue(int id, [NotNullWhen(true)] out TItem? link)
    {
        foreach (TItem item in this)
        {
            if (item.intKey == id)
            {
                link = item;
                return true;
            }
        }

        link = null;
        return false;
    }

    /// <summary>
    /// On a fresh instance this suppresses the look-up: with three link rows in the table, Count is
    /// 1 after the first AddItem.
    /// </summary>
    public void AddItem(TItem link)
    {
        (items_ ??= []).Add(link);
        cachedItems_ = true;
    }

    /// <summary>
    /// Keeps the given list itself and its order; call Sort if the row order is needed.
    /// </summary>
    public void SetItems(List<TItem>? list)
    {
        items_ = list;
        cachedItems_ = true;
    }

    public void Reset()
    {
        items_ = null;
        cachedItems_ = false;
    }

    public void Cache() => _ = Items;

    /// <summary>
    /// Works on items_ rather than Items, so it loads nothing and can be called from the getter.
    /// </summary>
    public void Sort() => items_?.StableSort(static (a, b) => a.CompareTo(b));

    public List<TItem>.Enumerator GetEnumerator() => (Items ?? none_).GetEnumerator();

    IEnumerator<TItem> IEnumerable<TItem>.GetEnumerator() => GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
