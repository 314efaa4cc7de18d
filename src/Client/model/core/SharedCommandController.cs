using ObrelEngine.Infrastructure;

namespace SharedModel;

/// <summary>
/// Base of all command controllers. One instance serves every run of its command, so <see cref="Validate"/> must not rely on what an earlier
/// run has left in the fields.
/// </summary>
public abstract class SharedCommandController<T> : ISharedCommandController where T : class, ISharedCommand
{
    protected T command = null!;

    private ISharedModelManager? manager_;
    private ISharedModelMessagePool pool_ = null!;
    private ITimeManager timeManager_ = null!;
    private SharedHolder sharedHolder_ = null!;

    public Context Context => sharedHolder_.context;

    public virtual ISharedModelManager Manager => manager_!;

    public virtual ISharedModelMessagePool Pool => pool_;

    public virtual ITimeManager TimeManager => timeManager_;

    public virtual SharedHolder SharedHolder => sharedHolder_;

    public virtual ISharedCommand Command
    {
        get => command;
        set => command = (T)value;
    }

    public virtual void Init(SharedHolder sharedHolder)
    {
        sharedHolder_ = sharedHolder;
        timeManager_ = sharedHolder.timeManager;
        manager_ = sharedHolder.modelManager;
        pool_ = sharedHolder.pool;
    }

    public abstract void Execute();

    public virtual bool Validate(out ExceptionArgs exception)
    {
        exception = default;
        return true;
    }
}
