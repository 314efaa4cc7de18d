/// <summary>One handler's subscription to a priority event. Disposing it unsubscribes.</summary>
public abstract class BaseEventSubscription : PriorityEventElement
{
    /// <summary>How many calls are left; null for no limit.</summary>
    public int? shots;
    public bool alwaysValid;

    public abstract string GetDebugName();

    protected static string DebugNameOf(Delegate? handler) =>
        handler is null
            ? ""
            : $"{(handler.Target?.GetType() ?? handler.Method.DeclaringType)?.FullName}.{handler.Method.Name}();";
}
