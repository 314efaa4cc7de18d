using System.Collections;

namespace ObrelEngine;

/// <summary>A table of the content as a patch sees it: rows by the text of their key.</summary>
public readonly struct PatchTable(IDictionary table, string name)
{
    public readonly Type keyType = table.GetType().GetGenericArguments() is [var key, _] ? key : typeof(int);
    public readonly Type valueType = table.GetType().GetGenericArguments()[^1];

    /// <summary>The table's name as the patch writes it.</summary>
    public readonly string name = name;

    public bool Contains(string id, out object key)
    {
        key = ReflectionUtils.Convert(keyType, id) ?? throw new ArgumentException($"{name} has no row with the key {id}");
        return table.Contains(key);
    }

    /// <summary>Returns a row. A missing one is added at the end, with nothing set, not even its id.</summary>
    public object GetEntry(string id) => Contains(id, out var key) ? table[key]! : table[key] = Activator.CreateInstance(valueType)!;

    public void DeleteEntry(string id)
    {
        if (Contains(id, out var key))
            table.Remove(key);
    }
}
