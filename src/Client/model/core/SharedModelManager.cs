/*
 * Holds the state as one node per record class; a node is either a singleton record itself or a
 * map of records by key. Lookups find the node by type and then, if a key is given, the record
 * inside it. Initialize creates the nodes from the scanned assemblies and gives them one shared
 * recorder; Clear repeats this with fresh nodes and the same recorder.
 */
using System.Diagnostics.CodeAnalysis;
using ObrelEngine.Utils;

namespace SharedModel;

/// <inheritdoc cref="ISharedModelManager"/>
public sealed class SharedModelManager : SharedObjectWithDisposeFlagCheck, ISharedModelManager
{
    private OrderedDictionary<Type, ISharedModelNode> nodesMap_ = [];
    private SharedLogicCommandsQueue? queue_;
    private UpdateMessageRecorder recorder_ = null!;

    public bool ExecutionInProgress => queue_ is { ExecutionInProgress: true };

    public ICollection<ISharedModelNode> Data => nodesMap_.Values;

    public UpdateMessageRecorder GetRecorder() => recorder_;

    public T GetNode<T>() where T : SharedModelNode => (T)GetNode(typeof(T), null)!;

    public T? GetNode<T>(string? key) where T : AbstractSharedModel => (T?)GetNode(typeof(T), key);

    public AbstractSharedModel? GetNode(Type type, string? key)
    {
        if (!nodesMap_.TryGetValue(type, out var node))
        {
            Exc.Report(ExcMap.RUNTIME_ERROR, "Unable to find node " + type.Name);
            return null;
        }

        // Without a key the node itself is the answer, or null if it is not a record. With a key
        // the node must be a map, or the cast throws.
        return string.IsNullOrEmpty(key) ? node as AbstractSharedModel : ((ISharedModelMap)node).Find(key);
    }

    public bool TryGetNode<T>(string? key, [NotNullWhen(true)] out T? value) where T : AbstractSharedModel
    {
        value = GetNode<T>(key);
        return value is not null;
    }

    public IDictionary<string, T> GetNodes<T>() where T : BaseSharedModel
    {
        if (nodesMap_.TryGetValue(typeof(T), out var node))
            return (IDictionary<string, T>)node;
        Exc.Report(ExcMap.RUNTIME_ERROR, "Unable to find nodes " + typeof(T).Name);
        return null!;
    }

    public SharedModelMapNode<T> GetMap<T>() where T : BaseSharedModel => (GetNodes<T>() as SharedModelMapNode<T>)!;

    public T GetOrAddNode<T>(string key) where T : BaseSharedModel, new()
    {
        if (GetNode<T>(key) is { } found)
            return found;
        // The record has no recorder yet while its Id is set; Add attaches one and records the
        // addition.
        var added = new T { Id = key };
        GetMap<T>().Add(key, added);
        return added;
    }

    /// <summary>
    /// Scans all records of the model. A null parentId selects those that have no parent.
    /// </summary>
    public Dictionary<string, T> GetChildren<T>(string? parentId) where T : BaseSharedModel, ISharedModelChildNode =>
        GetNodes<T>().Where(entry => entry.Value.ParentId == parentId).ToDictionary();

    public void Clear() => InitNodes();

    /// <summary>Fills the state of a new player.</summary>
    public void CreateUser()
    {
        // This does not go through a command, so writing is opened here; the finally block closes
        // it even when a step throws.
        AbstractSharedModel.allWritable = true;
        try
        {
            foreach (var step in AssemblyScannerUtils.CreateInstances<ISharedLogicCreateUserController>(context.assemblyScanner))
                step.Create(context, this);
        }
        finally
        {
            AbstractSharedModel.allWritable = false;
        }
    }

    protected override void Initialize()
    {
        recorder_ = new UpdateMessageRecorder();
        InitNodes();
        queue_ = GetSharedObject<SharedLogicCommandsQueue>();
    }

    private void InitNodes()
    {
        var nodes = AssemblyScannerUtils.CreateInstances<ISharedModelNode>(context.assemblyScanner);
        var map = new OrderedDictionary<Type, ISharedModelNode>(nodes.Count);
        foreach (var node in nodes)
        {
            node.Recorder = recorder_;
            map.Add(node.ModelType, node);
        }

        // Swapped in last, so that a failure above, such as two nodes with the same ModelType,
        // leaves the old state in place.
        nodesMap_ = map;
    }
}
