using System.Reflection;

namespace Quarn.Engine;

/// <summary>
/// The component, data asset and tree task types that files may name. Files are downloaded, so nothing else is ever looked up.
/// </summary>
internal static class TypeRegistry
{
    private static readonly Dictionary<string, Type> types = [];
    private static readonly List<Type> tasks = [];

    public static IEnumerable<Type> All => types.Values;

    public static IReadOnlyList<Type> Tasks => tasks;

    public static Type? Find(string fullName) => types.GetValueOrDefault(fullName);

    public static void Start(IEnumerable<Assembly> gameAssemblies)
    {
        foreach (Type type in gameAssemblies.Prepend(typeof(TypeRegistry).Assembly).SelectMany(assembly => assembly.GetTypes()))
        {
            if (typeof(Component).IsAssignableFrom(type) || typeof(DataAsset).IsAssignableFrom(type))
                types[type.FullName!] = type;
            else if (type.IsSubclassOf(typeof(TreeTask)) && !type.IsAbstract && !tasks.Contains(type))
                tasks.Add(type);
        }
    }

    [ResetsStatics]
    private static void ResetStatics()
    {
        types.Clear();
        tasks.Clear();
    }
}
