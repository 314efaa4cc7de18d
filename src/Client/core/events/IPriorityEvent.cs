/// <summary>What debugging tools may ask of an ordered event.</summary>
public interface IPriorityEvent : IDisposable
{
    BaseEventSubscription[]? GetSubscriptions();

    /// <summary>Reports every subscription that is still live.</summary>
    void CheckSubscriptions();
}
