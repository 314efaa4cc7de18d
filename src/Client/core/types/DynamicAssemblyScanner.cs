using System.Reflection;

namespace ObrelEngine.Utils;

/// <summary>Finds types by walking the client's assembly at each question.</summary>
public sealed class DynamicAssemblyScanner : IAssemblyScanner
{
    public bool includeEditor;

    public bool Enabled => true;

    public bool TrySetEditorNextCall(bool enabled)
    {
        includeEditor = enabled;
        return true;
    }

    public Dictionary<string, Type> GetAllTypesWithAttribute<T>() where T : Attribute =>
        Types.Where(type => type.IsDefined(typeof(T), false)).ToDictionary(type => type.FullName!);

    public Dictionary<string, Type> GetTypesMapByNameSafe<T>()
    {
        var map = new Dictionary<string, Type>();
        foreach (var type in GetAllTypes<T>())
            map[type.GetCustomAttribute<IdAttribute>(false)?.IdText ?? type.FullName!] = type;
        includeEditor = false;
        return map;
    }

    public void GetMethodsWithAttribute<T>(ScannerArgs args) where T : Attribute
    {
        args.methods =
        [
            .. Types.SelectMany(type => type.GetMethods(args.flags)).Where(method => method.IsDefined(typeof(T), false)),
        ];
        includeEditor = false;
        args.callback?.Invoke(args);
    }

    public List<Type> GetAllTypes<T>()
    {
        var asked = typeof(T);
        if (!includeEditor && !asked.IsDefined(typeof(CachedTypeAttribute), false))
            throw new TypeLoadException(
                $"Type {asked.FullName} is not marked as cached! Kindly add {nameof(CachedTypeAttribute)} to {asked.FullName} please! Thank you!");
        return
        [
            .. Types.Where(type =>
                asked.IsAssignableFrom(type) && type is { IsInterface: false, IsAbstract: false, IsGenericTypeDefinition: false }),
        ];
    }

    private static Type[] Types => typeof(DynamicAssemblyScanner).Assembly.GetTypes();
}
