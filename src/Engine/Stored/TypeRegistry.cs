using System.Reflection;

namespace Quarn.Engine;

/// <summary>
/// The component and data asset types that files may name, by their full class names. Files are downloaded, so nothing else is ever looked up.
/// </summary>
internal static class TypeRegistry
{
    private static readonly Dictionary<string, Type> types = [];

    public static IEnumerable<Type> All => types.Values;

    public static Type? Find(string fullName) => types.GetValueOrDefault(fullName);

    public static void Start(IEnumerable<Assembly> gameAssemblies)
    {
        foreach (Type type in gameAssemblies.Prepend(typeof(TypeRegistry).Assembly).SelectMany(assembly => assembly.GetTypes()))
        {
            if (typeof(Component).IsAssignableFrom(type) || typeof(DataAsset).IsAssignableFrom(type))
                types[type.FullName!] = type;
        }
    }

    [ResetsStatics]
    private static void ResetStatics() => types.Clear();
}
