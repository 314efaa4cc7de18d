/*
 * Refers to a row by id and remembers the row after the first look-up, which goes through
 * ContentMap.Find. The cache lives inside the struct, so reading Entry, or anything built on it
 * such as IsNull, changes the value; a copy made before that read repeats the look-up. Two links
 * are compared, hashed and ordered by id alone, while comparison with null depends on whether a
 * row is found.
 */
using System.Diagnostics.CodeAnalysis;

/// <summary>A <see cref="ContentLink{T}"/> that caches its row: each copy looks it up only once.</summary>
public struct CachedContentLink<T>(int id) : IContentLink, IEquatable<CachedContentLink<T>>, IComparable<CachedContentLink<T>> where T : class
{
    private T? entry_;
    private int id_ = id;
    private bool cached_;

    public readonly int Id => id_;

    public T? Entry
    {
        get
        {
            if (cached_)
                return entry_;
            // Set before the look-up, so a miss is remembered too: a link read before its table is
            // bound keeps giving null until SetEntry is called.
            cached_ = true;
            return entry_ ??= id_ == 0 ? null : ContentMap.Find<T>(id_);
        }
    }

    public bool IsNull => Entry == null;

    public bool NotNull => Entry != null;

    public IContentItem? Item => Entry as IContentItem;

    public static implicit operator CachedContentLink<T>(int id) => new(id);

    public static implicit operator CachedContentLink<T>(ContentLink<T> link) => new(link.Id);

    /// <summary>
    /// A row that is no IContentItem gets id 0, yet Entry still returns it because the cache is
    /// filled here.
    /// </summary>
    public static implicit operator CachedContentLink<T>(T? row) => new(ContentLinkUtils.IdOf(row)) { entry_ = row, cached_ = true };

    public static implicit operator ContentLink<T>(CachedContentLink<T> link) => new(link.id_);

    public static implicit operator int(CachedContentLink<T> link) => link.id_;

    public static implicit operator T?(CachedContentLink<T> link) => link.Entry;

    public static implicit operator ContentItem?(CachedContentLink<T> link) => link.Entry as ContentItem;

    public static bool operator ==(CachedContentLink<T> a, CachedContentLink<T> b) => a.id_ == b.id_;

    public static bool operator !=(CachedContentLink<T> a, CachedContentLink<T> b) => a.id_ != b.id_;

    /// <summary>
    /// A null on the left equals a link with id 7 that finds no row, though links with ids 7 and 0
    /// are unequal.
    /// </summary>
    public static bool operator ==(CachedContentLink<T>? a, CachedContentLink<T> b) => a is { } link ? link.id_ == b.id_ : b.IsNull;

    public static bool operator !=(CachedContentLink<T>? a, CachedContentLink<T> b) => !(a == b);

    public static bool operator ==(CachedContentLink<T> a, CachedContentLink<T>? b) => b == a;

    public static bool operator !=(CachedContentLink<T> a, CachedContentLink<T>? b) => !(b == a);

    /// <summary>Sets the id, without clearing the cached row.</summary>
    public void SetId(int id) => id_ = id;

    /// <summary>Sets the cached row, without changing the id.</summary>
    public void SetEntry(T? row)
    {
        entry_ = row;
        cached_ = true;
    }

    public readonly bool Equals(CachedContentLink<T> other) => id_ == other.id_;

    /// <summary>
    /// Not readonly, since IsNull may fill the cache.
    /// </summary>
    public override bool Equals([NotNullWhen(true)] object? other) => other == null ? IsNull : other is CachedContentLink<T> link && Equals(link);

    public override readonly int GetHashCode() => id_;

    public readonly int CompareTo(CachedContentLink<T> other) => id_.CompareTo(other.id_);

    public override string ToString() => ContentLinkUtils.TextOf(id_, Entry);
}
