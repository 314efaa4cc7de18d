/*
 * Works out the weighted progress of a group of tasks. Tasks that report progress count by their
 * current share, the others only once completed. The figures are recomputed in Update, which
 * ProgressUtility calls on each segment before reading them.
 */
using ObrelEngine.Infrastructure;

/// <summary>A weighted part of a progress meter.</summary>
public sealed class ProgressSegment : IDisposable
{
    public float weight = 1;

    /// <summary>The weight used for a task whose own weight is 0.</summary>
    public float defaultTaskWeight = 0.1f;
    public int totalTaskAmount;
    public int completedTaskAmount;

    private readonly List<AsynchronousTask> asynchronousTasks_ = [];
    private readonly List<IProgressable> progressableTasks_ = [];

    public float Progress { get; private set; }

    public void AddTask(AsynchronousTask task)
    {
        // A task of both kinds joins only the progress list, so it is not counted twice.
        if (task is IProgressable progressable)
            AddTask(progressable);
        else
            asynchronousTasks_.Add(task);
    }

    public void Update()
    {
        completedTaskAmount = 0;
        var all = 0f;
        var done = 0f;
        foreach (var task in asynchronousTasks_)
        {
            var share = WeightOf(task.Weight);
            all += share;
            if (!task.IsCompleted)
                continue;
            completedTaskAmount++;
            done += share;
        }

        foreach (var task in progressableTasks_)
        {
            var share = WeightOf(task.Weight);
            all += share;
            done += share * task.Progress;
            // This affects only the count; Progress still uses the exact share.
            if (task.Progress > 0.99f)
                completedTaskAmount++;
        }

        totalTaskAmount = asynchronousTasks_.Count + progressableTasks_.Count;
        // A completed task of weight 0 counts as 0.1; with a half-done one of weight 0.3, this
        // gives 0.25 / 0.4 = 0.625. Without tasks, the check avoids 0 / 0.
        Progress = all == 0 ? 0 : done / all;
    }

    /// <summary>
    /// The two amounts keep their values until the next Update.
    /// </summary>
    public void Clear()
    {
        Progress = 0;
        asynchronousTasks_.Clear();
        progressableTasks_.Clear();
    }

    public void Dispose() => Clear();

    internal void AddTask(IProgressable task) => progressableTasks_.Add(task);

    private float WeightOf(float taskWeight) => taskWeight == 0 ? defaultTaskWeight : taskWeight;
}
