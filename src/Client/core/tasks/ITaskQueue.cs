/// <summary>A queue that runs tasks. All calls and events are on the main thread.</summary>
public interface ITaskQueue : IDisposable
{
    event Action<ITask>? TaskAdded;

    event Action<ITask>? TaskCompleted;

    event Action<ITask>? TaskStarted;

    event Action? AllTasksCompleted;

    IReadOnlyCollection<ITask> Tasks { get; }

    TaskQueueSettings Settings { get; }

    string DebugName { get; set; }

    /// <param name="first">Put it in front of the waiting tasks.</param>
    void Add(ITask task, bool first = false);

    void Add(Action action, bool first = false);

    void Clear();
}
