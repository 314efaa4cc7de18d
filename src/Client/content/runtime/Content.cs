using System.Collections;
using System.Diagnostics.CodeAnalysis;

/// <summary>The tables of game data of one context, each a map from row id to row in the order of the deploy file.</summary>
public sealed class Content
{
    public readonly Dictionary<Type, IDictionary> tables = [];

    /// <summary>Typed settings by their class.</summary>
    public readonly Dictionary<Type, object> settings = [];

    public readonly Dictionary<Type, ContentMap.FindLinkDelegate> findEntryMap = [];

    public readonly Dictionary<Type, ContentMap.FindLinksDelegate> findEntriesListMap = [];

    private readonly Dictionary<Type, object> titled = [];
    private readonly Dictionary<Type, object> sorted = [];

    /// <summary>
    /// Adds a table, a map from id to row; the class of its rows tells which table it is. Of two with the same class the first stays.
    /// </summary>
    public void Add(IDictionary table)
    {
        Type row = table.GetType().GetGenericArguments()[1];
        if (!tables.TryAdd(row, table))
            Exc.Report(ExcMap.RUNTIME_WARNING, "copy of table " + row.FullName);
    }

    public OrderedDictionary<int, T> GetMap<T>() where T : class
    {
        if (tables.TryGetValue(typeof(T), out IDictionary? table))
            return (OrderedDictionary<int, T>)table;
        Log.Warning("Empty table  for {0}", typeof(T).FullName);
        return [];
    }

    public bool TryGetMap(Type type, [NotNullWhen(true)] out IDictionary? map) => tables.TryGetValue(type, out map);

    public bool TryGet<T>(int id, [NotNullWhen(true)] out T? row) where T : class
    {
        row = null;
        return tables.TryGetValue(typeof(T), out IDictionary? table) && ((OrderedDictionary<int, T>)table).TryGetValue(id, out row) && row != null;
    }

    public bool TryGet<T>(string techTitle, [NotNullWhen(true)] out T? row) where T : ContentItem =>
        GetTechTitled<T>().TryGetValue(techTitle, out row);

    public T? Get<T>(int id) where T : class => TryGet(id, out T? row) ? row : null;

    /// <summary>The one row of a table that holds settings.</summary>
    public bool GetSettings<T>([NotNullWhen(true)] out T? row) where T : class => TryGet(1, out row);

    public bool TryGetSettings<T>([NotNullWhen(true)] out T? found) where T : class
    {
        found = settings.TryGetValue(typeof(T), out object? value) ? (T)value : null;
        return found != null;
    }

    /// <summary>The rows in sort order. The list is cached and shared.</summary>
    public List<T> GetSorted<T>() where T : ContentItem
    {
        if (sorted.TryGetValue(typeof(T), out object? cached))
            return (List<T>)cached;
        if (!HasTable<T>())
            return [];
        var rows = new List<T>(GetMap<T>().Values);
        rows.StableSort(static (a, b) => a.CompareTo(b));
        sorted.Add(typeof(T), rows);
        return rows;
    }

    /// <summary>The rows by tech title; of duplicates the last wins. The map is cached and shared.</summary>
    public Dictionary<string, T> GetTechTitled<T>() where T : ContentItem
    {
        if (titled.TryGetValue(typeof(T), out object? cached))
            return (Dictionary<string, T>)cached;
        if (!HasTable<T>())
            return [];
        OrderedDictionary<int, T> table = GetMap<T>();
        var rows = new Dictionary<string, T>(table.Count);
        foreach (T row in table.Values)
        {
            if (!string.IsNullOrEmpty(row.TechTitle))
                rows[row.TechTitle] = row;
        }

        titled.Add(typeof(T), rows);
        return rows;
    }

    public void Clear()
    {
        tables.Clear();
        settings.Clear();
        findEntryMap.Clear();
        findEntriesListMap.Clear();
        titled.Clear();
        sorted.Clear();
    }

    private bool HasTable<T>()
    {
        if (tables.ContainsKey(typeof(T)))
            return true;
        Log.Warning("Empty sorted list for {0}", typeof(T).FullName);
        return false;
    }
}
