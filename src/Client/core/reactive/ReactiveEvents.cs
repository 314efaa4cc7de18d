/// <summary>What the reactive holders have in common.</summary>
internal static class ReactiveEvents
{
    public static PriorityEvent Ensure(ref PriorityEvent? changed) => changed ??= new PriorityEvent();

    public static PriorityEvent<T> Ensure<T>(ref PriorityEvent<T>? changed) => changed ??= new PriorityEvent<T>();

    /// <param name="changed">By reference: a handler of the other event may be the first to subscribe to this one.</param>
    public static void Raise<T>(PriorityEvent<T>? changedT, ref PriorityEvent? changed, T value)
    {
        changedT?.Invoke(value);
        changed?.Invoke();
    }

    public static void LogChange<T>(ref string? debugName, string holderName, T value)
    {
        if (string.IsNullOrEmpty(debugName))
            debugName = holderName;
        Log.Info("{0} changed to {1}", debugName, value);
    }
}
