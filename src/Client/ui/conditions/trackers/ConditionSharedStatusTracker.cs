using ObrelEngine;
using ObrelEngine.Infrastructure;
using SharedModel;

namespace Conditions;

/// <summary>Base of the trackers that measure each record of one map of the player's state.</summary>
public abstract class ConditionSharedStatusTracker<T> : DisposableList, IConditionStatusTracker where T : BaseSharedModel
{
    protected SharedModelMapNode<T> map_ = null!;
    protected Context context_ = null!;
    protected ISharedModelManager modelManager_ = null!;

    private readonly List<T> snapshot_ = [];

    public event Action<ConditionStatusChangedArgs>? StatusChanged;

    public void Init(Context context)
    {
        context_ = context;
        modelManager_ = context.GetSharedObject<ISharedModelManager>();
        map_ = modelManager_.GetMap<T>();
        InitTracker();
        AddDisposable(map_.ManageNowAndNew((model, removed) =>
        {
            if (removed)
                Unhandle(model);
            else
                Handle(model);
        }));
    }

    public abstract void Actualize(int entryId);

    public abstract string GetObjectName(int objectId);

    protected virtual void InitTracker()
    {
    }

    /// <summary>Called for each record that is there at the start, and for each that is added.</summary>
    protected abstract void Handle(T model);

    protected virtual void Unhandle(T model)
    {
    }

    protected void Invoke(int entryId, int status) => StatusChanged.SafeInvoke(new ConditionStatusChangedArgs(entryId, status));

    protected void Invoke(int status) => StatusChanged.SafeInvoke(new ConditionStatusChangedArgs(status));

    /// <summary>For statuses that change with the clock: calls <see cref="Handle"/> for every record once a second.</summary>
    protected void HandleEachSecond(ITimeManager timeManager) =>
        Subscribe(() => timeManager.EachSecondTick += HandleAll, () => timeManager.EachSecondTick -= HandleAll);

    private void HandleAll()
    {
        // A report may lead to a command that adds or removes a record.
        snapshot_.AddRange(map_.Values);
        foreach (var model in snapshot_)
            Handle(model);
        snapshot_.Clear();
    }
}
