using System.Globalization;

/// <summary>Base of every row of game data.</summary>
public class ContentItem : IContentItem, IComparable<ContentItem>
{
    private string? localeKey_;

    public static Comparer<int?> intComparer_ => Comparer<int?>.Default;

    public static Comparer<float?> floatComparer_ => Comparer<float?>.Default;

    public virtual int intKey => 0;

    /// <summary>A key that replaces the id when looking up the row's texts.</summary>
    public virtual string? stringKey => null;

    public virtual int? sortInt => null;

    public virtual float? sortFloat => null;

    public virtual string? TechTitle
    {
        get => null;
        set => throw new NotImplementedException($"{GetType().FullName} has no tech title.");
    }

    public virtual string? Title
    {
        get => null;
        set => throw new NotImplementedException($"{GetType().FullName} has no title that can be set.");
    }

    public virtual string? ToCode => null;

    /// <summary>Makes the row's lists, which resolve at their first use. Called once, right after the row was added to its table.</summary>
    public virtual void CreateLinks() { }

    public int CompareTo(object? other) => CompareTo((ContentItem?)other);

    public virtual int CompareTo(ContentItem? other)
    {
        if (other == null)
            return intKey.CompareTo(0);
        return CompareBySort(other, out int order) ? order : intKey.CompareTo(other.intKey);
    }

    /// <summary>Compares by the sort keys. Returns false when they leave the order undecided.</summary>
    public bool CompareBySort(ContentItem other, out int compareTo)
    {
        compareTo = intComparer_.Compare(sortInt, other.sortInt);
        if (compareTo == 0)
            compareTo = floatComparer_.Compare(sortFloat, other.sortFloat);
        return compareTo != 0;
    }

    public string GetLocaleKey()
    {
        if (!string.IsNullOrEmpty(stringKey))
            return stringKey;

        // Ids don't change once a row stands in its table, so the text is made once.
        return localeKey_ ??= intKey.ToString(CultureInfo.InvariantCulture);
    }

    /// <summary>The text, or "table.field.key" when there is none, so that a missing one shows where it belongs.</summary>
    public string GetLocale(string table, string field)
    {
        if (!ContentMap.enableLocale)
            return "";
        if (TryGetLocale(table, field, out string text))
            return text;
        string place = $"{table}.{field}.{GetLocaleKey()}";
        if (ContentMap.errorOnMissingLocale)
            Exc.Report(ExcMap.RUNTIME_WARNING, "Unable to find locale for " + place);
        return place;
    }

    public bool TryGetLocale(string table, string field, out string text)
    {
        text = "";
        if (ContentMap.Texts(table, field)?.TryGetValue(GetLocaleKey(), out object? value) != true || value is not string found)
            return false;
        text = found;
        return true;
    }
}

/// <summary>Base of rows that belong to a row of another table.</summary>
public class ContentItemLink : ContentItem, IContentItemLink
{
    public virtual int masterId => 0;

    public virtual int target => 0;
}
