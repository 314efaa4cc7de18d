namespace ObrelEngine.Infrastructure;

/// <summary>A task whose work is done when <see cref="Start"/> returns.</summary>
public abstract class SyncTask : ISortableTask, IContextInstance
{
    /// <summary>Where the task was created, for debugging. Empty unless its creator fills it in.</summary>
    public string CreateCallStack = "";

    public event Action<ITask>? Completed;

    /// <summary>Null until <see cref="Init"/>.</summary>
    public Context context { get; private set; } = null!;

    public float Priority { get; set; }

    public int Index { get; set; }

    public void Init(Context context) => this.context = context;

    /// <summary>Runs the body and completes, even when the body throws; the exception then propagates to the caller.</summary>
    public void Start()
    {
        try
        {
            Body();
        }
        catch (Exception exception)
        {
            Exc.Report(ExcMap.TASK_ERROR, ExceptionArgs.TextOf(this), exc: exception);
            throw;
        }
        finally
        {
            Completed?.Invoke(this);
        }
    }

    public abstract void Body();

    public int CompareTo(ISortableTask? other) => other!.Priority.CompareTo(Priority);

    public int CompareTo(object? obj) => obj is ISortableTask other ? CompareTo(other) : 0;
}
