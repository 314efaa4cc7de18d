using ObrelEngine.Utils;

/// <summary>One unit of work, which raises <see cref="Completed"/> when it ends, perhaps already inside <see cref="Start"/>.</summary>
public interface ITask
{
    event Action<ITask>? Completed;

    void Start();
}

/// <summary>A task that sorts by priority, the highest first.</summary>
public interface ISortableTask : ITask, IComparable<ISortableTask>, IComparable
{
    float Priority { get; }

    int Index { get; set; }
}

/// <summary>
/// A task that may finish before a queue starts it, because another queue holds it, too; it then counts as completed and isn't started. It
/// needs its own flag, since a reused task keeps its <see cref="ObrelEngine.Infrastructure.AsynchronousTask.IsCompleted"/>.
/// </summary>
public interface IFinishableTask : ITask
{
    bool IsFinished { get; }
}

public interface IProgressable
{
    event Action<float>? Progressed;

    float Weight { get; }

    float Progress { get; }
}

/// <summary>A task that the loading screen counts.</summary>
public interface ILoadTask : ITask;

/// <summary>One instance of each class joins the loading of the game.</summary>
[CachedType(CachedTypeMode.Normal)]
public interface IGameLoadingTask : ITask;

/// <summary>A task of level loading.</summary>
[CachedType(CachedTypeMode.Normal)]
public interface ILevelLoadingTask : ISortableTask;
