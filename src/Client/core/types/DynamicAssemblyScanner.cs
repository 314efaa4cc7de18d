using System.Diagnostics.CodeAnalysis;
using System.Reflection;
using System.Reflection.Metadata;
using System.Text.RegularExpressions;

namespace ObrelEngine.Utils;

/// <summary>
/// An assembly scanner that searches the client's assembly by reflection on each query. For the editor, and wherever the start-up object
/// has no <see cref="CachedAssemblyScannerHolder"/>.
/// </summary>
public sealed class DynamicAssemblyScanner : IAssemblyScanner
{
    /// <summary>Allows queries for base types without <see cref="CachedTypeAttribute"/>. Reset by the next map by name or scan for methods.</summary>
    public bool includeEditor;

    /// <summary>Allows queries for base types without <see cref="CachedTypeAttribute"/>, until it is switched off again.</summary>
    public bool includeLinkedAssemblies;

    /// <summary>Scans the engine too, while <see cref="includeLinkedAssemblies"/> is on.</summary>
    public bool includeEngine;

    private static readonly Assembly client_ = typeof(DynamicAssemblyScanner).Assembly;

    public bool Enabled => true;

    public bool TrySetEditorNextCall(bool enabled)
    {
        includeEditor = enabled;
        return true;
    }

    /// <summary>The assemblies that are scanned. The whole client is one assembly.</summary>
    public IEnumerable<Assembly> GetAssemblies() => includeEngine && includeLinkedAssemblies ? [client_, typeof(EngineObject).Assembly] : [client_];

    public Dictionary<string, Type> GetAllTypesWithAttribute<T>() where T : Attribute =>
        ScannedTypes().Where(type => type.IsDefined(typeof(T), false)).ToDictionary(type => type.FullName!);

    public Dictionary<string, Type> GetTypesMapByNameSafe<T>()
    {
        var map = new Dictionary<string, Type>();
        foreach (var type in GetAllTypes<T>())
            map[KeyOf(type)] = type;
        includeEditor = false;
        return map;
    }

    /// <summary>The classes by name, checked strictly: a duplicate key throws, and classes that disagree on having an id are logged.</summary>
    public Dictionary<string, Type> GetTypesMapByNameStrict<T>()
    {
        var map = new Dictionary<string, Type>();
        bool? haveIds = null;
        foreach (var type in GetAllTypes<T>())
        {
            var hasId = type.IsDefined(typeof(IdAttribute), false);
            haveIds ??= hasId;
            if (hasId && haveIds == false)
                Log.Error(
                    "Unexpected IdAttribute for type {0}. Kindly check that all types of {1} has or has not an IdAttribute defined please! Thank you!",
                    type, typeof(T).FullName);
            else if (!hasId && haveIds == true)
                Log.Error("Unable to get Id from type {0}. Kindly add IdAttribute to your class please! Thank you!", type);
            map.Add(KeyOf(type), type);
        }

        includeEditor = false;
        return map;
    }

    /// <summary>The classes by the number of their id. One without an id is logged and left out.</summary>
    public Dictionary<int, Type> GetTypesMap<T>()
    {
        var map = new Dictionary<int, Type>();
        foreach (var type in GetAllTypes<T>())
            if (TryGetId(type, out var id))
                map[id] = type;
            else
                Log.Error(
                    "Unable to get Id from type {0}. Kindly add {1} to your class please! Thank you!", type, nameof(IdAttribute));
        return map;
    }

    /// <summary>
    /// Finds the methods with an attribute, on a background thread unless the request is synchronous. Progress and result are then reported
    /// on the scanning thread.
    /// </summary>
    public void GetMethodsWithAttribute<T>(ScannerArgs args) where T : Attribute
    {
        if (args.sync)
            ScanMethods<T>(args, null);
        else
            Background.Run(() => ScanMethods<T>(args, args.progressHandler));
    }

    public List<Type> GetAllTypes<T>()
    {
        var asked = typeof(T);
        if (!includeEditor && !includeLinkedAssemblies && !asked.IsDefined(typeof(CachedTypeAttribute), false))
            throw new TypeLoadException(
                $"Type {asked.FullName} is not marked as cached! Kindly add {nameof(CachedTypeAttribute)} to {asked.FullName} please! Thank you!");
        return
        [
            .. ScannedTypes().Where(type =>
                asked.IsAssignableFrom(type) && type is { IsInterface: false, IsAbstract: false, IsGenericTypeDefinition: false }),
        ];
    }

    /// <summary>Every type that has the attribute or one derived from it, with the first such attribute.</summary>
    public Dictionary<Type, T> GetAllTypesByAttribute<T>() where T : Attribute
    {
        includeEditor = false;
        return ScannedTypes()
            .Select(type => (type, marker: type.GetCustomAttributes<T>(false).FirstOrDefault()))
            .Where(found => found.marker is not null)
            .ToDictionary(found => found.type, found => found.marker!);
    }

    /// <summary>One new instance of each class, in declaration order. Failures are logged and skipped.</summary>
    public List<T> CreateInstances<T>()
    {
        var instances = new List<T>();
        foreach (var type in GetAllTypes<T>())
        {
            try
            {
                if (Activator.CreateInstance(type) is T instance)
                    instances.Add(instance);
            }
            catch (Exception)
            {
                Log.Warning("Unable to create instance of {0}", type);
            }
        }

        return instances;
    }

    public void CreateInstancesWithMap<T>(out List<T> list, out Dictionary<Type, T> map)
    {
        map = GetAllTypes<T>().ToDictionary(type => type, type => (T)Activator.CreateInstance(type)!);
        list = [.. map.Values];
    }

    public bool TryGetId(Type type, out int id)
    {
        var marker = FirstId(type);
        id = marker?.id ?? -1;
        return marker is not null;
    }

    /// <summary>Gets the id object of a type whose attribute was made for exactly this kind of id.</summary>
    public bool TryGetId<T>(Type type, [MaybeNullWhen(false)] out T id)
    {
        id = default;
        if (FirstId(type) is not { objectId: T value } marker || marker.type != typeof(T) || value.GetType() != typeof(T))
            return false;
        id = value;
        return true;
    }

    public bool TryGetNameFromAttribute(Type type, [NotNullWhen(true)] out string? id)
    {
        id = FirstId(type)?.IdText;
        return id is not null;
    }

    /// <summary>
    /// Finds a type of the core library or the scanned assemblies by its full name, else the first scanned type with this short name. The
    /// name may include an assembly, which is ignored.
    /// </summary>
    public Type? GetTypeByName(string name)
    {
        if (!TypeName.TryParse(name, out var parsed))
            return null;
        var types = ScannedTypes();
        return typeof(object).Assembly.GetType(parsed.FullName)
            ?? Array.Find(types, type => type.FullName == parsed.FullName)
            ?? Array.Find(types, type => type.Name == parsed.FullName);
    }

    /// <summary>The types whose short name matches.</summary>
    public List<Type> Find(Regex regex) => [.. ScannedTypes().Where(type => regex.IsMatch(type.Name))];

    private static IdAttribute? FirstId(Type type) => type.GetCustomAttribute<IdAttribute>(false);

    private static string KeyOf(Type type) => FirstId(type)?.IdText ?? type.FullName!;

    private bool ScanMethods<T>(ScannerArgs args, Action<float>? progressHandler) where T : Attribute
    {
        var types = ScannedTypes();
        var methods = new List<MethodInfo?>();
        for (var i = 0; i < types.Length; i++)
        {
            methods.AddRange(types[i].GetMethods(args.flags).Where(method => method.IsDefined(typeof(T), false)));
            progressHandler?.Invoke((i + 1f) / types.Length);
        }

        includeEditor = false;
        args.methods = methods;
        args.callback?.Invoke(args);
        return true;
    }

    private Type[] ScannedTypes() => [.. GetAssemblies().SelectMany(assembly => assembly.GetTypes())];
}
