using ObrelEngine.Utils;

namespace SharedModel;

/// <summary>All records of one model: the only one, or a map of them.</summary>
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
