using ObrelEngine.Utils;

namespace SharedModel;

/// <summary>Owns the player's state and finds its records.</summary>
public interface ISharedModelManager : IContextInstance
{
    /// <summary>The nodes in the order in which the save file lists them.</summary>
    ICollection<ISharedModelNode> Data { get; }

    /// <summary>Returns the record with this key, creating it if it is missing. Inside a command only.</summary>
    T GetOrAddNode<T>(string key) where T : BaseSharedModel, new();

    /// <summary>Returns the singleton record of this type.</summary>
    T GetNode<T>() where T : SharedModelNode;

    /// <summary>Returns the record with this key, or null. Without a key, returns the type's singleton record.</summary>
    T? GetNode<T>(string? key) where T : AbstractSharedModel;

    /// <inheritdoc cref="GetNode{T}(string)"/>
    AbstractSharedModel? GetNode(Type type, string? key);

    UpdateMessageRecorder GetRecorder();

    /// <summary>All records of a model by their keys.</summary>
    IDictionary<string, T> GetNodes<T>() where T : BaseSharedModel;

    /// <summary>Returns the same object as <see cref="GetNodes{T}"/>, typed as a map whose additions and removals can be observed.</summary>
    SharedModelMapNode<T> GetMap<T>() where T : BaseSharedModel;

    bool TryGetNode<T>(string? key, [System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out T? value) where T : AbstractSharedModel;

    /// <summary>The records that belong to this parent, in a new dictionary.</summary>
    Dictionary<string, T> GetChildren<T>(string? parentId) where T : BaseSharedModel, ISharedModelChildNode;

    /// <summary>Replaces the state with an empty one. Records that are still referenced elsewhere no longer belong to it.</summary>
    void Clear();
}

/// <summary>A step that fills the state of a new player.</summary>
[CachedType(CachedTypeMode.Normal)]
public interface ISharedLogicCreateUserController
{
    void Create(Context context, ISharedModelManager modelManager);
}
