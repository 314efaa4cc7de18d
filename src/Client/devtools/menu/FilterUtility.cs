namespace ObrelEngine.Utils;

/// <summary>A filter box and the search behind it. Its text is kept in the preferences.</summary>
public sealed class FilterUtility<T>
{
    private const char Separator = ' ';
    private const string Caption = "filter:";

    public DebugStyles? styles;

    /// <summary>The width of the whole box. When null, the box takes the rest of its row.</summary>
    public int? width;

    /// <summary>The separate words of the filter text, if it contains a space.</summary>
    private readonly List<StringTag> tags_ = [];
    private readonly string saveKey_;
    private readonly DebugEnvironment environment_;
    private string filter_ = "";
    private StringTag mainStringTag_ = new("");

    public FilterUtility(DebugEnvironment environment)
    {
        environment_ = environment;
        saveKey_ = GetType().ToString();
        Value = environment.prefs.GetString(saveKey_) ?? "";
    }

    /// <summary>Gives the lower-case text of an item that is searched.</summary>
    public delegate string? GetHash(T item);

    public string Value
    {
        get => filter_;
        set
        {
            if (value == filter_)
                return;
            filter_ = value;
            mainStringTag_ = new StringTag(value);
            tags_.Clear();
            if (value.Contains(Separator))
                tags_.AddRange(value.Split(Separator, StringSplitOptions.RemoveEmptyEntries).Select(word => new StringTag(word)));
        }
    }

    public bool Empty => string.IsNullOrWhiteSpace(filter_);

    /// <summary>
    /// Returns first the items that contain the whole text, then those that contain all of its words. The search runs again on every
    /// enumeration.
    /// </summary>
    public IEnumerable<T> Filter(IEnumerable<T> items, GetHash getHash)
    {
        foreach (var item in items)
        {
            if (Empty || mainStringTag_.PresentIn(getHash(item)))
                yield return item;
        }

        if (Empty || tags_.Count == 0)
            yield break;
        foreach (var item in items)
        {
            var hash = getHash(item);
            if (!mainStringTag_.PresentIn(hash) && HoldsAllWords(hash))
                yield return item;
        }
    }

    /// <summary>The text with the matches in bold.</summary>
    public string MarkItem(string source) => Empty ? source : tags_.Count == 0 ? mainStringTag_.Mark(source) : StringTag.Mark(source, tags_);

    public void Clear() => Value = "";

    public void Render()
    {
        styles ??= new DebugStyles();
        using var id = Gui.Id("filter");
        using var row = Gui.Row();
        var clearWidth = Math.Max(styles.scale * 20, styles.button.WidthOf("x"));
        Gui.Label(Caption, styles.label, Math.Max(styles.scale * 50, styles.label.WidthOf(Caption)));
        var boxWidth = width > 100 ? styles.scale * (width.Value - 85) : Gui.FreeWidth - Gui.Gap - clearWidth;
        Value = environment_.layout.TextField(filter_, styles.input, boxWidth);
        if (Gui.Button("x", styles.button, clearWidth))
            Clear();
        Store();
    }

    private bool HoldsAllWords(string? hash)
    {
        foreach (var tag in tags_)
        {
            if (!tag.PresentIn(hash))
                return false;
        }

        return true;
    }

    /// <summary>Saves the filter text in the preferences. It runs in every pass, so it writes only a change.</summary>
    private void Store()
    {
        var prefs = environment_.prefs;
        if (Empty && prefs.HasKey(saveKey_))
            prefs.DeleteKey(saveKey_);
        else if (!Empty && prefs.GetString(saveKey_) != filter_)
            prefs.SetString(saveKey_, filter_);
    }
}
