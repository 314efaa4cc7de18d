/// <summary>A handler's place in an ordered event. Disposing it ends the subscription.</summary>
public abstract class BaseEventSubscription : PriorityEventElement
{
    /// <summary>How many calls are left; none for no limit.</summary>
    public int? shots;
    public bool alwaysValid;

    public abstract string GetDebugName();

    protected static string DebugNameOf(Delegate? handler) =>
        handler is null
            ? ""
            : $"{(handler.Target?.GetType() ?? handler.Method.DeclaringType)?.FullName}.{handler.Method.Name}();";
}
