/*
 * Serves as the static meeting point between links and the bound tables. Find and FindLinks pick a
 * finder by row class from the two maps that ContentBinding.Bind publishes, and give no rows while
 * those maps are null. The look-ups that take a map work on that map alone and report a miss
 * unless told to be silent. Localised texts sit in nested AmfArray values, which Texts opens for
 * both reading and writing.
 */
using Vantel.Amf;

/// <summary>
/// Resolves links between rows and holds the localised texts. Both come with a deploy: until its tables are bound, no link resolves.
/// </summary>
public static class ContentMap
{
    public static bool clearMapOnGet = true;

    /// <summary>
    /// When false, ContentItem.GetLocale returns an empty string without searching.
    /// </summary>
    public static bool enableLocale = true;

    /// <summary>
    /// Adds a report for a missing text; the caller gets the "table.field.key" placeholder either
    /// way.
    /// </summary>
    public static bool errorOnMissingLocale;

    /// <summary>Table key → field → row key → text.</summary>
    public static IDictionary<string, object?>? localeMap;

    /// <summary>The container's own maps, not copies: what is added there later counts here, too.</summary>
    public static Dictionary<Type, FindLinkDelegate>? findEntryMap;

    public static Dictionary<Type, FindLinksDelegate>? findEntriesListMap;

    public delegate object? FindLinkDelegate(int id);

    public delegate IEnumerator<ContentItemLink> FindLinksDelegate(int id);

    public static bool TryGet<T>(
        IReadOnlyDictionary<int, T> map, int id, [System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out T? entry,
        bool silent = false, string customWarning = "") where T : class
    {
        // Id 0 and a stored null both count as missing, even if the map has such a key.
        if (id != 0 && map.TryGetValue(id, out entry) && entry != null)
            return true;
        entry = null;
        if (!silent)
            Exc.Report(ExcMap.CONTENT_MISSING_DATA, $"Unable to get {typeof(T).FullName} by id {id} {customWarning}");
        return false;
    }

    /// <summary>Like <see cref="TryGet{T}"/>, but an id of 0 is not an error.</summary>
    public static bool TryGetOptional<T>(
        IReadOnlyDictionary<int, T> map, int id, [System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out T? entry,
        bool silent = false, string customWarning = "") where T : class
    {
        // Assigned first because an id of 0 skips TryGet, which would otherwise set it.
        entry = null;
        return id != 0 && TryGet(map, id, out entry, silent, customWarning);
    }

    public static T? Get<T>(IReadOnlyDictionary<int, T> map, int id, bool silent = false) where T : class =>
        TryGet(map, id, out T? entry, silent) ? entry : null;

    /// <summary>
    /// Silent, as the default already answers a miss.
    /// </summary>
    public static T Get<T>(IReadOnlyDictionary<int, T> map, int id, T defaultEntry) where T : class =>
        TryGet(map, id, out T? entry, silent: true) ? entry : defaultEntry;

    public static bool ContainsKey<T>(IReadOnlyDictionary<int, T> map, int id, bool silent = false) where T : class
    {
        // Looks at the key alone, so an entry holding null counts as contained here but fails in
        // TryGet.
        if (id != 0 && map.ContainsKey(id))
            return true;
        if (!silent)
            Exc.Report(ExcMap.CONTENT_MISSING_DATA, $"Unable to get {typeof(T).FullName} by id {id}");
        return false;
    }

    /// <summary>
    /// Null stands for an id of 0, unbound tables, a class without a table or an unknown id. The
    /// class must match exactly: asking for a base class doesn't search the tables of its
    /// subclasses.
    /// </summary>
    public static object? Find(int id, Type type) =>
        id != 0 && findEntryMap != null && findEntryMap.TryGetValue(type, out FindLinkDelegate? find) ? find(id) : null;

    public static T? Find<T>(int id) where T : class => (T?)Find(id, typeof(T));

    /// <summary>
    /// Appends to the caller's list and leaves what it already holds.
    /// </summary>
    public static void FindLinks(int id, Type type, List<IContentItemLink> links)
    {
        if (FindLinks(id, type) is not { } found)
            return;
        while (found.MoveNext())
            links.Add(found.Current);
    }

    /// <summary>The link rows of the master with this id, as a new list; null for the id 0.</summary>
    public static List<T>? FindLinks<T>(int id) where T : class, IContentItemLink
    {
        if (id == 0)
            return null;
        // Made before the search, so a master without links, or a class without a table, yields an
        // empty list rather than null.
        var links = new List<T>();
        if (FindLinks(id, typeof(T)) is { } found)
        {
            while (found.MoveNext())
                links.Add((T)(object)found.Current);
        }

        return links;
    }

    /// <summary>Sets a localised text. Without a field, the key goes directly into the table's texts.</summary>
    public static bool SetLocale(string table, string? field, string key, object? value)
    {
        // Table and field must exist already; neither is created. The value is stored unchecked,
        // but TryGetLocale treats anything except a string as missing.
        if (Texts(table, field) is not { } texts)
            return false;
        texts[key] = value;
        return true;
    }

    /// <summary>
    /// Returns the live dictionary, so SetLocale can write through it. With a field it goes down
    /// one level more: table, then field, then the texts by row key.
    /// </summary>
    internal static IDictionary<string, object?>? Texts(string table, string? field)
    {
        if (localeMap == null || !localeMap.TryGetValue(table, out object? found) || found is not AmfArray fields)
            return null;
        if (field == null)
            return fields.AssociativeElements;
        return fields.AssociativeElements.TryGetValue(field, out found) && found is AmfArray texts ? texts.AssociativeElements : null;
    }

    private static IEnumerator<ContentItemLink>? FindLinks(int id, Type type)
    {
        if (findEntriesListMap == null && !CompileConstants.RELEASE)
            Log.Warning("Links of {0} are asked for before the tables are bound; the list stays empty.", type.FullName);
        // The finder returns a lazy enumerator, so the table is scanned only as the callers above
        // advance it.
        return id != 0 && findEntriesListMap != null && findEntriesListMap.TryGetValue(type, out FindLinksDelegate? find) ? find(id) : null;
    }

    /// <summary>
    /// Dropping both finder maps also releases the tables their closures hold; links then give null
    /// until the next Bind.
    /// </summary>
    [ResetsStatics]
    private static void ResetStatics()
    {
        clearMapOnGet = enableLocale = true;
        errorOnMissingLocale = false;
        localeMap = null;
        findEntryMap = null;
        findEntriesListMap = null;
    }
}
