using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Reflection;

namespace ObrelEngine.Utils;

/// <summary>Turns the subclasses that a scanner finds into sorted instances, sorted types, or a map by numeric id.</summary>
public static class AssemblyScannerUtils
{
    /// <summary>One new instance of each class, by ascending sort value and else in the scanner's order. Failures are logged and skipped.</summary>
    public static List<T> CreateInstances<T>(IAssemblyScanner scanner)
    {
        var instances = new List<T>();
        foreach (var type in scanner.GetTypesMapByNameSafe<T>().Values)
            if (TryCreate<T>(type, type, out var instance))
                instances.Add(instance);
        return [.. instances.OrderBy(instance => GetSort(instance!.GetType()))];
    }

    public static Dictionary<int, T> CreateInstancesMap<T>(IAssemblyScanner scanner)
    {
        var instances = new Dictionary<int, T>();
        foreach (var entry in GetTypesMap<T>(scanner))
            if (TryCreate<T>(entry.Value, entry, out var instance))
                instances.Add(entry.Key, instance);
        return instances;
    }

    /// <summary>All classes of the family by ascending sort value.</summary>
    public static List<Type> GetTypesList<T>(IAssemblyScanner scanner) =>
        [.. scanner.GetTypesMapByNameSafe<T>().Values.OrderBy(GetSort)];

    /// <summary>The classes whose key is a number.</summary>
    public static Dictionary<int, Type> GetTypesMap<T>(IAssemblyScanner scanner)
    {
        var map = new Dictionary<int, Type>();
        foreach (var (key, type) in scanner.GetTypesMapByNameSafe<T>())
            if (int.TryParse(key, NumberStyles.Integer, CultureInfo.InvariantCulture, out var id))
                map[id] = type;
        return map;
    }

    public static bool TryGetInstance<T>(IAssemblyScanner scanner, int id, [MaybeNullWhen(false)] out T instance)
    {
        var found = TryGetType<T>(scanner, id, out var type);
        instance = found ? (T)Activator.CreateInstance(type!)! : default;
        return found;
    }

    public static bool TryGetType<T>(IAssemblyScanner scanner, int id, [NotNullWhen(true)] out Type? type) =>
        GetTypesMap<T>(scanner).TryGetValue(id, out type);

    /// <summary>The sort value of the class. It counts only if it is the first of the framework's attributes on the class itself.</summary>
    public static int GetSort(Type type)
    {
        // The compiler writes markers of its own in front, and the engine's say nothing about order.
        var first = type.GetCustomAttributesData().FirstOrDefault(IsOurs);
        return first?.AttributeType == typeof(SortAttribute) ? (int)first.ConstructorArguments[0].Value! : 0;
    }

    private static bool IsOurs(CustomAttributeData marker) =>
        marker.AttributeType.Assembly == typeof(SortAttribute).Assembly
        && marker.AttributeType.Namespace?.StartsWith("System", StringComparison.Ordinal) != true;

    private static bool TryCreate<T>(Type type, object entry, [MaybeNullWhen(false)] out T instance)
    {
        instance = default;
        if (type.IsInterface || type.IsAbstract)
            return false;
        try
        {
            if (Activator.CreateInstance(type) is not T created)
                return false;
            instance = created;
            return true;
        }
        catch (Exception exception)
        {
            Log.Warning("Unable to create instance of {0}: {1}", entry, exception);
            return false;
        }
    }
}
