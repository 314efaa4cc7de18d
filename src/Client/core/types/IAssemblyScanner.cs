namespace ObrelEngine.Utils;

/// <summary>
/// Finds the classes that derive from a base type, and the classes or methods that have an attribute. Every extension point is found this
/// way. Results are not shared, so callers may change them.
/// </summary>
public interface IAssemblyScanner
{
    bool Enabled { get; }

    /// <summary>Asks for editor modules in the next scan; false when this scanner has none to offer.</summary>
    bool TrySetEditorNextCall(bool enabled);

    Dictionary<string, Type> GetAllTypesWithAttribute<T>() where T : Attribute;

    /// <summary>The concrete classes assignable to <typeparamref name="T"/>, by their id text or full name.</summary>
    Dictionary<string, Type> GetTypesMapByNameSafe<T>();

    void GetMethodsWithAttribute<T>(ScannerArgs args) where T : Attribute;
}
