using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;
using SharedModel;

namespace SaveSystem;

/// <summary>
/// The allowlist of classes that a save file can name. The names in the file are fixed strings: they match no assembly of ours, and no class is
/// ever looked up by its name.
/// </summary>
internal sealed class SaveTypes : ISerializationBinder
{
    private const string ListTypeName = "System.Collections.Generic.List`1[[SharedModel.SharedModelMessage, Zeltrove.infrastructure]]";
    private const string CoreLibrary = "mscorlib";

    // Runtimes disagree on where the list lives.
    private static readonly string[] coreLibraries_ = [CoreLibrary, "System.Private.CoreLib", "System.Runtime", "System.Collections", "netstandard"];

    private readonly Dictionary<Type, (string Assembly, string Name)> names_ = [];
    private readonly Dictionary<(string? Assembly, string Name), Type> types_ = [];

    public SaveTypes()
    {
        Add(typeof(List<SharedModelMessage>), CoreLibrary, ListTypeName);
        foreach (var library in coreLibraries_)
            types_[(library, ListTypeName)] = typeof(List<SharedModelMessage>);
        foreach (var (message, assembly) in SavedMessages.All)
            Add(message, assembly, message.FullName!);
    }

    public void BindToName(Type serializedType, out string? assemblyName, out string? typeName) =>
        (assemblyName, typeName) = names_[serializedType];

    public Type BindToType(string? assemblyName, string typeName) =>
        types_.TryGetValue((assemblyName, typeName), out var type)
            ? type
            : throw new JsonSerializationException($"A save holds no \"{typeName}, {assemblyName}\".");

    private void Add(Type type, string assembly, string name)
    {
        names_.Add(type, (assembly, name));
        types_.Add((assembly, name), type);
    }
}
