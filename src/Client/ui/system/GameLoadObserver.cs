using ObrelEngine.Infrastructure;

namespace SystemUI;

/// <summary>Counts the load tasks of all contexts, and publishes their progress in each frame.</summary>
public sealed class GameLoadObserver : SharedObjectWithDisposeFlagCheck
{
    private const float Finished = 0.999f;
    private const float TopSpeed = 100;

    /// <summary>The expected number of load tasks. The progress uses it as the total while fewer have been announced.</summary>
    public int expectedTasks;

    /// <summary>The announced tasks that have not ended. One that two queues wait for is announced twice.</summary>
    private readonly List<ITask> running_ = [];

    private int total_;
    private int completed_;
    private int max_;
    private float velocity_;

    /// <summary>Counts without the tasks under way: the player does not wait for them any more.</summary>
    public void ForgetRunning()
    {
        foreach (var task in running_)
            task.Completed -= HandleCompleted;
        total_ -= running_.Count;
        max_ = Math.Max(expectedTasks, total_);
        running_.Clear();
    }

    protected override void Initialize()
    {
        GameLoadingProgressEvent.progress = 0;
        Subscribe(context.events.Subscribe<NewLoadTaskEvent>(AddTask));
        Subscribe(context.events.Subscribe<EngineUpdateEvent>(Publish));
    }

    private void AddTask()
    {
        total_++;
        max_ = Math.Max(expectedTasks, total_);
        var task = NewLoadTaskEvent.task!;
        if (task is IFinishableTask { IsFinished: true })
        {
            completed_++;
            return;
        }

        running_.Add(task);
        task.Completed += HandleCompleted;
    }

    private void HandleCompleted(ITask task)
    {
        task.Completed -= HandleCompleted;
        running_.Remove(task);
        completed_++;
    }

    private void Publish()
    {
        if (max_ == 0)
            return;
        GameLoadingProgressEvent.progress = GetSmoothProgress();
        context.events.Invoke<GameLoadingProgressEvent>();
    }

    /// <summary>Returns the smoothed progress. It never decreases, and catches up faster near the end.</summary>
    private float GetSmoothProgress()
    {
        var ratio = (float)completed_ / max_;
        if (ratio >= Finished)
            return ratio;
        var shown = GameLoadingProgressEvent.progress;
        var target = MathF.Max(ratio, shown);
        return Smoothing.Damp(shown, target, ref velocity_, 2 * (1 - 0.9f * target), TopSpeed, EngineEventInfo.deltaTime);
    }
}
