/// <summary>How a queue works through its tasks.</summary>
public sealed class TaskQueueSettings
{
    /// <summary>Start as soon as a task is added.</summary>
    public bool startOnAdd;

    /// <summary>Start the next task as soon as one has completed.</summary>
    public bool startNextOnComplete;
    public bool addPause;
    public bool enabled = true;

    /// <summary>Log each task that is added, started and completed.</summary>
    public bool logTasks;
    public bool strict;

    /// <summary>Whether the queue works by itself, or only when its owner updates it.</summary>
    public bool allowSync
    {
        set => startOnAdd = startNextOnComplete = value;
    }

    public void Set(TaskQueueSettings other)
    {
        startOnAdd = other.startOnAdd;
        startNextOnComplete = other.startNextOnComplete;
        addPause = other.addPause;
        enabled = other.enabled;
        logTasks = other.logTasks;
        strict = other.strict;
    }
}
