namespace ObrelEngine.Utils;

/// <summary>Answers from the checked-in table, without walking any types. Unlisted questions have empty answers.</summary>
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
