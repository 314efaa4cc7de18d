/*
 * Finds the fields marked with StoredAttribute by reflection, private ones included, and keeps one
 * description for each type.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Quarn.Engine;

/// <summary>The stored fields of a type, base classes first. Reading, writing and copying all go by this one description.</summary>
internal sealed class StoredType
{
    private static readonly ConcurrentDictionary<Type, StoredType> Known = new();

    private StoredType(Type type)
    {
        Type = type;
        var fields = new List<StoredField>();
        // Goes up level by level because GetFields on a derived class leaves out the private
        // fields of its bases. Inserting at the front turns the order round: for C derived from B
        // derived from A, the fields of A come first.
        for (Type? level = type; level != null && level != typeof(object); level = level.BaseType)
        {
            fields.InsertRange(0, level.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
                .Where(field => field.IsDefined(typeof(StoredAttribute), inherit: false))
                .Select(field => new StoredField(field)));
        }

        Fields = [.. fields];
    }

    public Type Type { get; }

    public StoredField[] Fields { get; }

    /// <summary>
    /// Two threads may both build a missing description, but both get the one that was stored.
    /// </summary>
    public static StoredType Of(Type type) => Known.GetOrAdd(type, static missing => new StoredType(missing));

    public void Copy(object source, object target, CopyMap map)
    {
        foreach (StoredField field in Fields)
            field.Copy(source, target, map);
    }
}
