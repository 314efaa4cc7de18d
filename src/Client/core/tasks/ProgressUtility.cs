using ObrelEngine;
using ObrelEngine.Infrastructure;

/// <summary>
/// Combines the progress of all tasks that pass through its queues into one value from 0 to 1. It is computed anew
/// whenever a task reports progress; the end of a task without progress shows with the next report.
/// </summary>
public abstract class ProgressUtility : IProgressable, IDisposable
{
    public int totalTaskAmount;
    public int completedTaskAmount;

    private readonly ProgressSegment defaultSegment_ = new();
    private readonly List<ProgressSegment> segments_;
    private float progress_;
    private float lastProgress_;

    protected ProgressUtility() => segments_ = [defaultSegment_];

    public event Action<float>? Progressed;

    public float Weight { get; private set; }

    public float Progress
    {
        get => progress_;
        protected set
        {
            if (progress_ == value)
                return;
            progress_ = value;
            Progressed.SafeInvoke(value);
        }
    }

    public void AddQueue(ITaskQueue queue)
    {
        queue.TaskAdded += HandleTaskAdded;
        foreach (var task in queue.Tasks)
            TryAddTask(task);
    }

    /// <summary>Takes no further tasks from this queue; those it had stay.</summary>
    public void RemoveQueue(ITaskQueue queue) => queue.TaskAdded -= HandleTaskAdded;

    public bool TryAddTask(ITask? task)
    {
        if (task is IProgressable progressable)
            AddTask(progressable);
        else if (task is AsynchronousTask asynchronous)
            AddTask(asynchronous);
        else
            return false;
        return true;
    }

    public void AddTask(IProgressable task)
    {
        task.Progressed += UpdateByTask;
        defaultSegment_.AddTask(task);
    }

    public void AddTask(AsynchronousTask task) => defaultSegment_.AddTask(task);

    public void Update()
    {
        totalTaskAmount = 0;
        completedTaskAmount = 0;
        var all = 0f;
        var done = 0f;
        foreach (var segment in segments_)
        {
            segment.Update();
            totalTaskAmount += segment.totalTaskAmount;
            completedTaskAmount += segment.completedTaskAmount;
            all += segment.weight;
            done += segment.weight * segment.Progress;
        }

        var trueProgress = all == 0 ? 0 : done / all;
        if (trueProgress == lastProgress_)
            return;
        lastProgress_ = trueProgress;
        UpdateView(trueProgress);
    }

    /// <summary>Starts again from 0, without telling the listeners.</summary>
    public void Clear()
    {
        progress_ = lastProgress_ = 0;
        foreach (var segment in segments_)
            segment.Clear();
    }

    public virtual void Dispose()
    {
        Progressed = null;
        Clear();
    }

    protected virtual void UpdateView(float trueProgress) => Progress = trueProgress;

    private void HandleTaskAdded(ITask task) => TryAddTask(task);

    private void UpdateByTask(float progress) => Update();
}
