using System.Diagnostics.CodeAnalysis;
using ObrelEngine.Utils;
using Pordex.Serialization;
using SharedModel;

namespace SharedCommand;

/// <summary>A factory that reads one kind of object that a server sends.</summary>
[CachedType(CachedTypeMode.Normal)]
public interface ISharedFabric
{
    string Key { get; }

    ISerializer GetSerializer();
}

[CachedType(CachedTypeMode.Normal)]
public interface ISharedCommandFabric : ISharedFabric
{
    IBaseSharedCommand Deserialize(IParser parser);
}

[CachedType(CachedTypeMode.Normal)]
public interface ISharedMessageMapper
{
    void CreateMap();
}

/// <summary>Looks up the factory for a command by its name. Meant for use with a server, which this game does not have.</summary>
public sealed class SharedFabricGetter
{
    private readonly Dictionary<string, ISharedFabric> fabrics_ = [];

    public SharedFabricGetter(Context context)
    {
        foreach (var fabric in AssemblyScannerUtils.CreateInstances<ISharedFabric>(context.assemblyScanner))
            fabrics_[fabric.Key] = fabric;
    }

    public bool TryGetFabric(string name, [NotNullWhen(true)] out ISharedFabric? fabric) => fabrics_.TryGetValue(name, out fabric);

    public bool TryGetCommandFabric(string name, [NotNullWhen(true)] out ISharedCommandFabric? answer)
    {
        answer = fabrics_.GetValueOrDefault(name) as ISharedCommandFabric;
        return answer is not null;
    }
}
