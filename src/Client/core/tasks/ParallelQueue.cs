namespace ObrelEngine.Infrastructure;

/// <summary>Runs tasks concurrently on a fixed number of sequential queues, the lanes.</summary>
public sealed class ParallelQueue(int parallel) : AbstractTaskQueue
{
    private readonly Queue<ITask> tasks_ = new();
    private readonly List<TaskQueue> queues_ = [];
    private bool working_;

    /// <summary>Tasks were added since the last time that all were complete.</summary>
    private bool hasWork_;

    public override event Action<ITask>? TaskAdded;

    public override event Action<ITask>? TaskCompleted;

    public override event Action<ITask>? TaskStarted;

    public override event Action? AllTasksCompleted;

    /// <summary>A snapshot of the tasks that no lane has taken.</summary>
    public override IReadOnlyCollection<ITask> Tasks => tasks_.ToArray();

    /// <summary>All waiting tasks, those in the lanes included.</summary>
    public int TasksCount => tasks_.Count + queues_.Sum(queue => queue.TaskCount);

    public bool HasWork => TasksCount > 0 || queues_.Exists(queue => queue.Busy);

    public override void Add(ITask task, bool first = false)
    {
        ArgumentNullException.ThrowIfNull(task);
        hasWork_ = true;
        tasks_.Enqueue(task);
        TaskAdded.SafeInvoke(task);
        if (Settings.startOnAdd)
            Update();
    }

    /// <summary>Gives waiting tasks to the lanes that are free, and lets the lanes start those they hold.</summary>
    public void Update()
    {
        if (working_ || TasksCount == 0)
            return;
        working_ = true;
        try
        {
            for (var i = 0; i < parallel && (tasks_.Count > 0 || i < queues_.Count); i++)
                Feed(GetQueue(i));
        }
        finally
        {
            working_ = false;
        }

        Check();
    }

    public override void Clear()
    {
        tasks_.Clear();
        foreach (var queue in queues_)
            queue.Clear();
        queues_.Clear();
    }

    public override void Dispose() => Clear();

    private void Feed(TaskQueue queue)
    {
        queue.Update();
        while (!queue.Busy && tasks_.TryDequeue(out var task))
        {
            queue.Add(task);
            if (!Settings.startNextOnComplete)
                return;
        }
    }

    private TaskQueue GetQueue(int index)
    {
        if (index == queues_.Count)
        {
            var added = new TaskQueue($"Parallel_{index}");
            added.AllTasksCompleted += Check;
            added.TaskStarted += task => TaskStarted.SafeInvoke(task);
            added.TaskCompleted += TryUpdate;
            queues_.Add(added);
        }

        var queue = queues_[index];
        queue.Settings.Set(Settings);
        return queue;
    }

    private void TryUpdate(ITask task)
    {
        TaskCompleted.SafeInvoke(task);
        Update();
    }

    private void Check()
    {
        if (working_ || !hasWork_ || HasWork)
            return;
        hasWork_ = false;
        AllTasksCompleted.SafeInvoke();
    }
}
