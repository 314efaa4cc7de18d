/*
 * Stores nothing but a row id and asks ContentMap.Find for the row whenever Entry is read, so a
 * link made before the tables are bound resolves once they are. The null checks, Item and the
 * conversions to a row all go through Entry. IContentLink lets code that learns the link type only
 * at run time set the id and reach the row.
 */
using System.Diagnostics.CodeAnalysis;

public interface IContentLink
{
    IContentItem? Item { get; }

    int Id { get; }

    void SetId(int id);
}

/// <summary>A foreign key: refers to a row of another table by its id, 0 for none. The row is looked up at each use.</summary>
public struct ContentLink<T>(int id) : IContentLink, IEquatable<ContentLink<T>>, IComparable<ContentLink<T>> where T : class
{
    private int id_ = id;

    public readonly int Id => id_;

    public readonly T? Entry => id_ == 0 ? null : ContentMap.Find<T>(id_);

    public readonly bool IsNull => Entry == null;

    public readonly bool NotNull => Entry != null;

    public readonly IContentItem? Item => Entry as IContentItem;

    public static implicit operator ContentLink<T>(int id) => new(id);

    /// <summary>
    /// Keeps only the id: null, or a row that is no IContentItem, gives 0, and a row that is absent
    /// from the bound table can't be reached through Entry.
    /// </summary>
    public static implicit operator ContentLink<T>(T? row) => new(ContentLinkUtils.IdOf(row));

    public static implicit operator int(ContentLink<T> link) => link.id_;

    public static implicit operator T?(ContentLink<T> link) => link.Entry;

    public static implicit operator ContentItem?(ContentLink<T> link) => link.Entry as ContentItem;

    public static bool operator ==(ContentLink<T> a, ContentLink<T> b) => a.id_ == b.id_;

    public static bool operator !=(ContentLink<T> a, ContentLink<T> b) => a.id_ != b.id_;

    /// <summary>
    /// Null equals a link whose row is missing: compared with id 7 it gives true while no row 7
    /// exists, and false once one does.
    /// </summary>
    public static bool operator ==(ContentLink<T>? a, ContentLink<T> b) => a is { } link ? link.id_ == b.id_ : b.IsNull;

    public static bool operator !=(ContentLink<T>? a, ContentLink<T> b) => !(a == b);

    public static bool operator ==(ContentLink<T> a, ContentLink<T>? b) => b == a;

    public static bool operator !=(ContentLink<T> a, ContentLink<T>? b) => !(b == a);

    public static ContentLink<T> New(int id) => new(id);

    public void SetId(int id) => id_ = id;

    public void SetEntry(T? row) => id_ = ContentLinkUtils.IdOf(row);

    public void HidePermanently() => id_ = 0;

    public readonly bool Equals(ContentLink<T> other) => id_ == other.id_;

    /// <summary>
    /// Null matches any link without a row, not just id 0.
    /// </summary>
    public override readonly bool Equals([NotNullWhen(true)] object? other) => other == null ? IsNull : other is ContentLink<T> link && Equals(link);

    public override readonly int GetHashCode() => id_;

    public readonly int CompareTo(ContentLink<T> other) => id_.CompareTo(other.id_);

    public override readonly string ToString() => ContentLinkUtils.TextOf(id_, Entry);
}
