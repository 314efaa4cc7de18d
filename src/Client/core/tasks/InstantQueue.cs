/*
 * Passes each task straight through, raising all four events before Add returns. Nothing is
 * stored, so Tasks is always empty, Clear has nothing to drop and the argument first has no
 * effect.
 */
namespace ObrelEngine.Infrastructure;

/// <summary>A queue that starts each task at once and treats it as completed, without waiting for it.</summary>
public sealed class InstantQueue : ITaskQueue
{
    public event Action<ITask>? TaskAdded;

    public event Action<ITask>? TaskCompleted;

    public event Action<ITask>? TaskStarted;

    public event Action? AllTasksCompleted;

    public IReadOnlyCollection<ITask> Tasks => [];

    public TaskQueueSettings Settings { get; } = new();

    public string DebugName { get; set; } = "";

    public void Add(ITask task, bool first = false)
    {
        TaskAdded.SafeInvoke(task);
        // If Start throws, the exception reaches the caller and the three events below are not
        // raised.
        task.Start();
        TaskStarted.SafeInvoke(task);
        TaskCompleted.SafeInvoke(task);
        AllTasksCompleted.SafeInvoke();
    }

    public void Add(Action action, bool first = false) => Add(new ActionTask(action), first);

    public void Clear()
    {
    }

    public void Dispose()
    {
    }
}
