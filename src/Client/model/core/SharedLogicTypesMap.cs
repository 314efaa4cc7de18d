using ObrelEngine.Utils;

namespace SharedModel;

/// <summary>Registers the classes of one model at start-up.</summary>
[CachedType(CachedTypeMode.Normal)]
public interface ISharedLogicTypesMap
{
    void Init();
}

/// <summary>Maps a model's type id to its message class and record class.</summary>
public static class SharedLogicTypesMap
{
    private static readonly Dictionary<int, (Type Message, Type Model)> types_ = [];

    public static void Add(int id, Type messageType, Type modelType) => types_[id] = (messageType, modelType);

    public static Type GetMessageType(int id) => types_[id].Message;

    public static Type GetModelType(int id) => types_[id].Model;

    [ResetsStatics]
    private static void ResetStatics() => types_.Clear();
}
