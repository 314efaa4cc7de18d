namespace ObrelEngine.Infrastructure;

/// <summary>
/// Runs tasks concurrently (fork and join), each from the moment it is added, and calls back when all have completed. Owners add all their
/// tasks first and call <see cref="Finalize"/> last.
/// </summary>
public sealed class ForkHelper : AbstractTaskQueue, ITask
{
    private readonly HashSet<ITask> tasks_ = new(ReferenceEqualityComparer.Instance);
    private readonly Action<ITask> handleCompleted_;

    public ForkHelper(Context context)
    {
        this.context = context;
        handleCompleted_ = HandleCompleted;
    }

    public override event Action<ITask>? TaskAdded;

    public override event Action<ITask>? TaskCompleted;

    public override event Action<ITask>? TaskStarted;

    public override event Action? AllTasksCompleted;

    /// <summary>Raised when the fork completes, if it is itself used as a task.</summary>
    public event Action<ITask>? Completed;

    /// <summary>The fork's own settings. Through <see cref="ITaskQueue"/> it shows plain defaults.</summary>
    public new TaskQueueSettings Settings { get; } = new() { startOnAdd = true };

    /// <summary>The running tasks.</summary>
    public override IReadOnlyCollection<ITask> Tasks => tasks_;

    /// <summary>Starts a task. One that has completed before is ignored.</summary>
    public override void Add(ITask task, bool first = false)
    {
        if (task is AsynchronousTask { IsCompleted: true } or IFinishableTask { IsFinished: true })
            return;
        Prepare(task);
        tasks_.Add(task);
        TaskAdded.SafeInvoke(task);
        task.Completed += handleCompleted_;
        if (!Settings.startOnAdd)
            return;

        TaskStarted.SafeInvoke(task);
        try
        {
            task.Start();
        }
        catch (Exception exception)
        {
            ReportFailedStart(task, exception);

            // A task that completed before it threw has left the set already.
            if (tasks_.Contains(task))
                HandleCompleted(task);
        }
    }

    /// <summary>Calls back when the last running task has ended, or at once when none runs.</summary>
    public void Finalize(Action callback)
    {
        if (tasks_.Count > 0)
            AllTasksCompleted += callback;
        else
            callback();
    }

    public void Start() => Finalize(() => Completed.SafeInvoke(this));

    /// <summary>Forgets the running tasks, which keep running.</summary>
    public override void Clear() => tasks_.Clear();

    public override void Dispose()
    {
        Clear();
        AllTasksCompleted = null;
    }

    private void HandleCompleted(ITask task)
    {
        task.Completed -= handleCompleted_;
        tasks_.Remove(task);
        TaskCompleted.SafeInvoke(task);
        if (tasks_.Count == 0)
            AllTasksCompleted.SafeInvoke();
    }
}
