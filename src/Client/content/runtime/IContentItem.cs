using System.Diagnostics.CodeAnalysis;

/// <summary>A row of a content table.</summary>
public interface IContentItem : IComparable
{
    int intKey { get; }
}

/// <summary>A row of a link table, which belongs to a master row and may point at a target row.</summary>
public interface IContentItemLink : IContentItem
{
    /// <summary>The id of the row that owns this one.</summary>
    int masterId { get; }

    /// <summary>The id of the row that the link points at; 0 where the table has no target.</summary>
    int target { get; }
}

/// <summary>A row that may name a bundle.</summary>
internal interface IBundleItem
{
    bool TryGetFullBundlePath([NotNullWhen(true)] out string? path);
}
