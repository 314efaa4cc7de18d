/*
 * Wraps a callback as a synchronous task, so that queues can take a plain action; a null callback
 * does nothing.
 */
namespace ObrelEngine.Infrastructure;

/// <summary>Runs one callback.</summary>
public sealed class ActionTask(Action? action) : SyncTask
{
    private readonly Action? action_ = action;

    public override void Body() => action_?.Invoke();

    /// <summary>
    /// Without a target, only the method name is shown.
    /// </summary>
    public override string ToString() => action_ switch
    {
        null => "Empty Action Task",
        { Target: null } => $"Action Task {action_.Method.Name}",
        { Target: var target } => $"Action Task {target.GetType().FullName} {action_.Method.Name}",
    };
}
