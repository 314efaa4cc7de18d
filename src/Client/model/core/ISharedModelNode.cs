using ObrelEngine.Utils;

namespace SharedModel;

/// <summary>All records of one model: either a singleton record or a map of records.</summary>
[CachedType(CachedTypeMode.Normal)]
public interface ISharedModelNode
{
    int TypeId { get; }

    UpdateMessageRecorder? Recorder { get; set; }

    /// <summary>The class of the records. The node is found by it.</summary>
    Type ModelType { get; }

    IEnumerable<AbstractSharedModel> GetObjects();
}

/// <summary>A record that belongs to a record of another model.</summary>
public interface ISharedModelChildNode
{
    string? ParentId { get; }
}
