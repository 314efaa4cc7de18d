using System.Collections;
using ObrelEngine.Utils;
using Pordex.Serialization;

namespace ObrelEngine;

/// <summary>Reads one table of the deploy file.</summary>
[CachedType(CachedTypeMode.Normal)]
public interface IContentMapFabric
{
    /// <summary>The table's name in the file.</summary>
    string Key { get; }

    /// <summary>Reads the table's value, list or object, to its end and returns a new map from row id to row.</summary>
    IDictionary Deserialize(IParser parser);
}
