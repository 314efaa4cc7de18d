/// <summary>
/// Pairs a handler with the state that a priority event's pass checks before calling it. Disposal
/// sets the handler to null, so Invoke may only be called while the entry isn't disposed. Two
/// entries count as equal when their handlers do.
/// </summary>
public sealed class EventSubscription(Action action) : BaseEventSubscription
{
    public Action? action = action;

    /// <summary>
    /// A comparison with null is false, so an entry without a limit is never spent.
    /// </summary>
    internal override bool Spent => shots <= 0;

    public void Invoke()
    {
        Invoked = true;
        if (shots is null)
        {
            action!();
            return;
        }

        // Counted before the call, so that a handler which raises its own event isn't called beyond its limit,
        // and given back when it throws.
        shots--;
        try
        {
            action!();
        }
        catch
        {
            shots++;
            throw;
        }

        // With shots at 2, a handler that raises its event once gets to 0 in the inner call; both
        // calls then dispose, which is harmless.
        if (Spent)
            Dispose();
    }

    public override bool Equals(PriorityEventElement? other) => other is EventSubscription same && Equals(same.action, action);

    public override string GetDebugName() => DebugNameOf(action);

    protected override void OnDispose() => action = null;
}

public sealed class EventSubscription<T>(Action<T> action) : BaseEventSubscription
{
    public Action<T>? action = action;

    public void Invoke(T argument)
    {
        Invoked = true;
        action!(argument);
    }

    public override bool Equals(PriorityEventElement? other) =>
        other is EventSubscription<T> same && Equals(same.action, action);

    public override string GetDebugName() => DebugNameOf(action);

    protected override void OnDispose() => action = null;
}
