/// <summary>What debugging tools can use of any priority event.</summary>
public interface IPriorityEvent : IDisposable
{
    BaseEventSubscription[]? GetSubscriptions();

    /// <summary>Reports every subscription that is still live.</summary>
    void CheckSubscriptions();
}
