using ObrelEngine;

namespace ObrelBundles;

/// <summary>
/// One step from a graphics bundle to its instance. Called directly, a step that fails ends the chain. In a queue every
/// step completes, whatever those before it have found.
/// </summary>
public abstract class InstantiateTask(RenderHierarchyArgs args) : ISortableTask
{
    protected readonly RenderHierarchyArgs args_ = args;

    public event Action<ITask>? Completed;

    public float Priority => args_.priority;

    public int Index { get; set; }

    /// <summary>Does the step's work at once.</summary>
    public abstract bool TryRun();

    public virtual void Start()
    {
        TryRun();
        Complete();
    }

    public int CompareTo(ISortableTask? other) => other!.Priority.CompareTo(Priority);

    public int CompareTo(object? obj) => obj is ISortableTask other ? CompareTo(other) : 0;

    public override string ToString() => $"{GetType().Name} {args_}";

    protected void Complete() => Completed.SafeInvoke(this);
}

/// <summary>A step that takes one asset from the bundle, in a queue perhaps over several frames.</summary>
public abstract class InstantiateLoadTask<TAsset>(RenderHierarchyArgs args) : InstantiateTask(args) where TAsset : EngineObject
{
    protected abstract string? AssetName { get; }

    public sealed override void Start()
    {
        if (!args_.assetBundle.Exists() || string.IsNullOrEmpty(AssetName))
            Complete();
        else if (args_.synchronous)
            Finish(args_.assetBundle.Load<TAsset>(AssetName));
        else
            args_.assetBundle.LoadAsync<TAsset>(AssetName).Completed += request => Finish(((AssetRequest)request).Asset as TAsset);
    }

    protected abstract void Take(TAsset? asset);

    private void Finish(TAsset? asset)
    {
        Take(asset);
        Complete();
    }
}
