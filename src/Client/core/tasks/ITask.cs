using ObrelEngine.Utils;

/// <summary>One unit of work that tells when it has ended, perhaps already inside <see cref="Start"/>.</summary>
public interface ITask
{
    event Action<ITask>? Completed;

    void Start();
}

/// <summary>Sorts by priority, the highest first.</summary>
public interface ISortableTask : ITask, IComparable<ISortableTask>, IComparable
{
    float Priority { get; }

    int Index { get; set; }
}

/// <summary>
/// May end before a queue starts it, because another queue holds it, too. Such a task counts as completed and isn't
/// started. Its own question, since a reused task keeps its <see cref="ObrelEngine.Infrastructure.AsynchronousTask.IsCompleted"/>.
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
