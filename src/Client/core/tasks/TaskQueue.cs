using System.Collections;
using ObrelEngine.Utils;

namespace ObrelEngine.Infrastructure;

/// <summary>
/// Runs tasks one after another. Tasks that end inside their start follow each other within one update. A new queue
/// works by itself; with "allowSync" off its owner calls <see cref="Update"/>. Each task is disposed after it has run.
/// </summary>
public class TaskQueue : AbstractTaskQueue, ITask, IEnumerable<ITask>
{
    private readonly Action<ITask?> cachedHandleActiveTaskCompleted_;

    /// <summary>The waiting tasks; null once the queue is disposed.</summary>
    private LinkedList<ITask>? tasks_ = new();

    /// <summary>An update further up the stack is starting a task; it will pick up what is added meanwhile.</summary>
    private bool executing_;
    private bool allCompletedReported_;

    public TaskQueue(string? name = null)
    {
        Settings.allowSync = true;
        DebugName = string.IsNullOrEmpty(name) ? GetType().Name + Guid.NewGuid() : name;
        cachedHandleActiveTaskCompleted_ = HandleActiveTaskCompleted;
    }

    public override event Action<ITask>? TaskAdded;

    public override event Action<ITask>? TaskCompleted;

    public override event Action<ITask>? TaskStarted;

    /// <summary>Raised once each time the queue becomes empty. An exception from a handler propagates to whoever caused that.</summary>
    public override event Action? AllTasksCompleted;

    /// <summary>Raised when the queue completes, if it is itself used as a task.</summary>
    public event Action<ITask>? Completed;

    /// <summary>A live view of the waiting tasks.</summary>
    public override IReadOnlyCollection<ITask> Tasks => tasks_ is null ? [] : tasks_;

    public int TaskCount => tasks_?.Count ?? 0;

    /// <summary>The task that has started and not yet completed.</summary>
    public ITask? ActiveTask { get; private set; }

    public bool Busy => ActiveTask is not null;

    public override void Add(ITask task, bool first = false)
    {
        ArgumentNullException.ThrowIfNull(task);
        Prepare(task);
        if (tasks_ is null)
        {
            Exc.Report(ExcMap.MINOR_RUNTIME_ERROR, "Attempt to add task to disposed queue");
            TaskStarted.SafeInvoke(task);
            task.Start();
            return;
        }

        if (Settings.logTasks)
            Log.Info("Add task {0} to {1}", task, DebugName);
        allCompletedReported_ = false;
        if (first)
            tasks_.AddFirst(task);
        else
            tasks_.AddLast(task);
        TaskAdded.SafeInvoke(task);
        if (Settings.startOnAdd)
            Update();
    }

    /// <summary>Starts the next task unless one is running.</summary>
    public virtual void Update()
    {
        if (!Settings.enabled || executing_)
            return;
        while (ActiveTask is null && tasks_?.First is { Value: var task })
        {
            tasks_.RemoveFirst();
            if (task is IFinishableTask { IsFinished: true })
            {
                LogTask(false, task);
                TaskCompleted.SafeInvoke(task);
                continue;
            }

            executing_ = true;
            try
            {
                ActiveTask = task;
                task.Completed += cachedHandleActiveTaskCompleted_;
                StartActiveTask(task);
            }
            finally
            {
                executing_ = false;
            }
        }

        TryReportAllCompleted();
    }

    /// <summary>As a task, the queue only waits for its end; it does not start any work by itself.</summary>
    public virtual void Start()
    {
        if (TaskCount > 0 || Busy)
            AllTasksCompleted += ReportCompleted;
        else
            ReportCompleted();
    }

    /// <summary>Drops the last waiting task without disposing it.</summary>
    public virtual void RemoveLast() => tasks_!.RemoveLast();

    public override void Clear() => Clear(false);

    /// <summary>Disposes all waiting tasks and, unless it is kept, the active one, to which the queue listens no longer.</summary>
    public void Clear(bool keepActiveTask)
    {
        if (!keepActiveTask && ActiveTask is { } active)
        {
            ActiveTask = null;
            DisposeTask(active);
        }

        while (tasks_?.First is { Value: var task })
        {
            tasks_.RemoveFirst();
            DisposeTask(task);
        }
    }

    public override void Dispose()
    {
        Settings.allowSync = false;
        Clear();
        tasks_ = null;
    }

    public IEnumerator<ITask> GetEnumerator() => Tasks.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public override string ToString() =>
        $"{GetType().FullName} {DebugName} {ActiveTask} {ArrayUtils.ArrayToString(Tasks, ", ")}";

    protected virtual void StartActiveTask(ITask task)
    {
        try
        {
            LogTask(true, task);
            TaskStarted.SafeInvoke(task);
            task.Start();
        }
        catch (Exception exception)
        {
            ReportFailedStart(task, exception);
            HandleActiveTaskCompleted(task);
        }
    }

    protected virtual void HandleActiveTaskCompleted(ITask? task)
    {
        if (task is null)
        {
            Exc.Report(ExcMap.RUNTIME_WARNING, "Active task is null");
            return;
        }

        // Either it completed before it threw, or another listener of its end has cleared the queue.
        if (!ReferenceEquals(task, ActiveTask))
            return;
        ActiveTask = null;
        LogTask(false, task);
        TaskCompleted.SafeInvoke(task);
        DisposeTask(task);
        if (Settings.startNextOnComplete)
            Update();
        TryReportAllCompleted();
    }

    private void ReportCompleted() => Completed.SafeInvoke(this);

    private void DisposeTask(ITask task)
    {
        task.Completed -= cachedHandleActiveTaskCompleted_;
        try
        {
            (task as IDisposable)?.Dispose();
        }
        catch (Exception exception)
        {
            // The tasks behind this one must not wait for ever.
            Exc.Report(ExcMap.TASK_ERROR, ExceptionArgs.TextOf(task), exc: exception);
        }
    }

    private void TryReportAllCompleted()
    {
        if (executing_ || allCompletedReported_ || Busy || tasks_ is not { Count: 0 } || AllTasksCompleted is null)
            return;
        allCompletedReported_ = true;
        AllTasksCompleted();
    }
}
