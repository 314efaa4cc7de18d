/*
 * Connects a filled Content to the static look-ups of ContentMap. Bind registers two finders per
 * table, one by row id and one by master id, then publishes both maps, and only then binds the
 * conditions and creates the settings objects. As the published maps are static, links resolve
 * through the container that was bound last.
 */
using System.Collections;
using System.Reflection;
using Conditions;
using ContentSettingsModule;
using ObrelEngine.Utils;

/// <summary>Makes loaded tables usable: links find their rows, and settings are read.</summary>
public static class ContentBinding
{
    private static readonly MethodInfo bindTable_ = typeof(ContentBinding).GetMethod(nameof(BindTable), BindingFlags.Static | BindingFlags.NonPublic)!;

    public static void Bind(Content content, IAssemblyScanner scanner)
    {
        foreach (var (row, map) in content.tables)
            bindTable_.MakeGenericMethod(row).CreateDelegate<Action<Content, IDictionary>>()(content, map);

        // Has to come before the two calls below, or a link read in them would not resolve.
        ContentMap.findEntryMap = content.findEntryMap;
        ContentMap.findEntriesListMap = content.findEntriesListMap;
        ConditionsContentUtils.Bind(content);
        BindSettings(content, scanner);
    }

    // Typed, because a look-up through the map's general interface would allocate.
    private static void BindTable<T>(Content content, IDictionary map) where T : class
    {
        var rows = (OrderedDictionary<int, T>)map;
        // The closure holds the table itself, so rows added later are found; an unknown id gives
        // null.
        content.findEntryMap[typeof(T)] = id => rows.GetValueOrDefault(id);
        content.findEntriesListMap[typeof(T)] = id => FindLinks(rows, id);
    }

    private static void BindSettings(Content content, IAssemblyScanner scanner)
    {
        SettingsItem.keysMap = [];
        foreach (SettingsEntry row in content.GetMap<SettingsEntry>().Values)
        {
            if (row.Id != null)
                SettingsItem.keysMap[row.Id] = row;
        }

        foreach (SettingsItem item in AssemblyScannerUtils.CreateInstances<SettingsItem>(scanner))
        {
            item.Deserialize();
            // Add throws when the class is already there, as when a container is bound twice
            // without Clear.
            content.settings.Add(item.GetType(), item);
        }

        if (CompileConstants.RELEASE && Application.IsPlaying)
            SettingsItem.keysMap = null;
    }

    /// <summary>
    /// Scans the whole table in its own order, but lazily: the cast to ContentItemLink runs only
    /// during enumeration, so tables of other rows can be registered as well.
    /// </summary>
    private static IEnumerator<ContentItemLink> FindLinks<T>(OrderedDictionary<int, T> rows, int id) where T : class
    {
        for (int i = 0; i < rows.Count; i++)
        {
            var link = (ContentItemLink)(object)rows.GetAt(i).Value;
            if (link.masterId == id)
                yield return link;
        }
    }
}
