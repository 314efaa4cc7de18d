/*
 * Carries one subscription through a task queue and raises Completed even if that subscription was
 * disposed while waiting, in which case the handler is skipped.
 */
using ObrelEngine;

/// <summary>One handler's call, for events that are raised through a queue.</summary>
public sealed class InvokeEventSubscriptionTask(EventSubscription subscription) : ISortableTask
{
    public event Action<ITask>? Completed;

    public float Priority => 0;

    public int Index { get; set; }

    public void Start()
    {
        if (!subscription.Disposed)
            subscription.Invoke();
        Completed.SafeInvoke(this);
    }

    /// <summary>
    /// Reversed, so higher priorities sort first: against 5 this returns 1.
    /// </summary>
    public int CompareTo(ISortableTask? other) => other!.Priority.CompareTo(Priority);

    public int CompareTo(object? obj) => obj is ISortableTask other ? CompareTo(other) : 0;
}
