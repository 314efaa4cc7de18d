namespace ObrelEngine.Utils;

/// <summary>An assembly scanner that reads the checked-in type table instead of scanning types. Unlisted queries return empty results.</summary>
public sealed class CachedAssemblyScanner : IAssemblyScanner
{
    public bool Enabled { get; set; } = true;

    public bool TrySetEditorNextCall(bool enabled) => false;

    public Dictionary<string, Type> GetAllTypesWithAttribute<T>() where T : Attribute => TypeTable.GetMarkedClasses(typeof(T));

    public Dictionary<string, Type> GetTypesMapByNameSafe<T>() => TypeTable.GetClasses(typeof(T));

    public void GetMethodsWithAttribute<T>(ScannerArgs args) where T : Attribute
    {
        args.methods = TypeTable.GetMethods(typeof(T), args.flags);
        args.callback?.Invoke(args);
    }
}
