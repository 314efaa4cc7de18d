/*
 * Collects types from the engine's own assembly and the given game assemblies, so that ObjectFile
 * can turn a type name in a file into a class. Start has to run before Find can return anything,
 * and ResetStatics empties both collections again.
 */
using System.Reflection;

namespace Quarn.Engine;

/// <summary>
/// The component, data asset and tree task types that files may name. Files are downloaded, so nothing else is ever looked up.
/// </summary>
internal static class TypeRegistry
{
    private static readonly Dictionary<string, Type> Types = [];
    private static readonly List<Type> TaskTypes = [];

    public static IEnumerable<Type> All => Types.Values;

    public static IReadOnlyList<Type> Tasks => TaskTypes;

    /// <summary>
    /// Null for an unknown name. Abstract types are found too, so a caller that creates an instance
    /// must check for them.
    /// </summary>
    public static Type? Find(string fullName) => Types.GetValueOrDefault(fullName);

    public static void Start(IEnumerable<Assembly> gameAssemblies)
    {
        // Appends, so a second Start without ResetStatics would list tasks twice.
        TaskTypes.AddRange(FindTasks(gameAssemblies));
        foreach (Type type in TypesOf(gameAssemblies))
        {
            if (typeof(Component).IsAssignableFrom(type) || typeof(DataAsset).IsAssignableFrom(type))
                Types[type.FullName!] = type;
        }
    }

    public static IEnumerable<Type> FindTasks(IEnumerable<Assembly> gameAssemblies) =>
        TypesOf(gameAssemblies).Where(type => type.IsSubclassOf(typeof(TreeTask)) && !type.IsAbstract);

    /// <summary>
    /// Distinct keeps the engine's types from coming twice if the caller passes its assembly as
    /// well.
    /// </summary>
    private static IEnumerable<Type> TypesOf(IEnumerable<Assembly> gameAssemblies) =>
        gameAssemblies.Prepend(typeof(TypeRegistry).Assembly).Distinct().SelectMany(assembly => assembly.GetTypes());

    [ResetsStatics]
    private static void ResetStatics()
    {
        Types.Clear();
        TaskTypes.Clear();
    }
}
