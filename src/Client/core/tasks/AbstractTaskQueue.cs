/*
 * Holds what task queues share: the context, the settings, a debug name and helpers that log,
 * prepare and report. Subclasses supply the storage, the events and the way tasks run. ForkHelper,
 * for one, calls Prepare before it stores or starts a task, and ReportFailedStart when the start
 * throws.
 */
namespace ObrelEngine.Infrastructure;

public abstract class AbstractTaskQueue : ITaskQueue
{
    /// <summary>Every queue made in the editor, for its tools.</summary>
    private static readonly List<WeakReference<AbstractTaskQueue>> allQueues_ = [];

    private Context? context_;

    protected AbstractTaskQueue()
    {
        // Weak references let a dropped queue be collected; its entry stays listed until
        // ResetStatics.
        if (CompileConstants.EDITOR)
            allQueues_.Add(new WeakReference<AbstractTaskQueue>(this));
    }

    public abstract event Action<ITask>? TaskAdded;

    public abstract event Action<ITask>? TaskCompleted;

    public abstract event Action<ITask>? TaskStarted;

    public abstract event Action? AllTasksCompleted;

    /// <summary>The context that disposes the queue. It holds only a weak reference to it.</summary>
    public Context? context
    {
        get => context_;
        set
        {
            // Null is refused, so the context is null only before the first assignment.
            ArgumentNullException.ThrowIfNull(value);
            context_ = value;
            value.AddWeakDisposable(this);
        }
    }

    public abstract IReadOnlyCollection<ITask> Tasks { get; }

    public TaskQueueSettings Settings { get; } = new();

    public string DebugName { get; set; } = "";

    public abstract void Add(ITask task, bool first = false);

    public void Add(Action action, bool first = false) => Add(new ActionTask(action), first);

    public abstract void Clear();

    public abstract void Dispose();

    protected void LogTask(bool start, ITask task)
    {
        if (Settings.logTasks)
            Log.Info(start ? "{0} Start Task {1}" : "{0} Complete Task {1}", DebugName, task);
    }

    /// <summary>Gives the task its context and tells the loading screen about it.</summary>
    protected void Prepare(ITask task)
    {
        (task as IContextInstance)?.Init(context_!);
        if (task is not ILoadTask loadTask)
            return;
        // The event carries its task in a static field, which must be set before listeners run.
        // Init has already run by then.
        NewLoadTaskEvent.task = loadTask;
        context_?.InvokeEventInParents<NewLoadTaskEvent>();
    }

    /// <summary>
    /// This only reports; the caller must still take the task out of its queue, as ForkHelper does
    /// by completing it.
    /// </summary>
    protected static void ReportFailedStart(ITask task, Exception exception) =>
        Exc.Report(
            ExcMap.TASK_ERROR,
            data: $"Unable to start task {ExceptionArgs.TextOf(task)} /exception: {exception.Message}",
            exc: exception);

    [ResetsStatics]
    private static void ResetStatics() => allQueues_.Clear();
}
