namespace ObrelEngine.Infrastructure;

/// <summary>A task that ends when its own code calls <see cref="Complete"/>.</summary>
public abstract class AsynchronousTask : ISortableTask, IContextInstance
{
    public event Action<ITask>? Completed;

    /// <summary>Null until <see cref="Init"/>.</summary>
    public Context context { get; protected set; } = null!;

    public float Priority { get; set; }

    /// <summary>This task's weight in a combined progress value.</summary>
    public virtual float Weight { get; set; }

    public int Index { get; set; }

    /// <summary>Stays true once the task has completed, also when it is used again.</summary>
    public bool IsCompleted { get; private set; }

    /// <summary>Creates a task with its context set, without initialising it.</summary>
    public static T InContext<T>(Context context) where T : AsynchronousTask, new() => new() { context = context };

    public void Init(Context context)
    {
        this.context = context;
        OnInit();
    }

    public abstract void Start();

    public int CompareTo(ISortableTask? other) => other!.Priority.CompareTo(Priority);

    public int CompareTo(object? obj) => obj is ISortableTask other ? CompareTo(other) : 0;

    /// <summary>Completes the task. Each call raises the event again.</summary>
    protected void Complete()
    {
        IsCompleted = true;
        Completed.SafeInvoke(this);
    }

    protected virtual void OnInit()
    {
    }

    /// <summary>Removes all listeners, for tasks that are reused.</summary>
    protected virtual void Reset() => Completed = null;
}
