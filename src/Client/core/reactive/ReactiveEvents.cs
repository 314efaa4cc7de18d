/// <summary>What the reactive holders have in common.</summary>
internal static class ReactiveEvents
{
    public static PriorityEvent Ensure(ref PriorityEvent? changed) => changed ??= new PriorityEvent();

    public static PriorityEvent<T> Ensure<T>(ref PriorityEvent<T>? changed) => changed ??= new PriorityEvent<T>();

    public static void Raise<T>(PriorityEvent<T>? changedT, PriorityEvent? changed, T value)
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
