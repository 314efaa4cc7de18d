/// <summary>Reports leaked subscriptions: those to an event that were never disposed.</summary>
internal static class LeakedSubscriptions
{
    public static void Report(BaseEventSubscription[]? subscriptions, WeakReference<object>? holder)
    {
        object? owner = null;
        holder?.TryGetTarget(out owner);
        foreach (var subscription in subscriptions ?? [])
            if (!subscription.Disposed)
                Exc.Report(ExcMap.RUNTIME_WARNING, "Invalid subscription left: " + subscription.GetDebugName(), owner);
    }
}
