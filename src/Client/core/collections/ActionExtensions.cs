namespace ObrelEngine;

/// <summary>
/// Invokes delegates safely. An exception from a handler is reported and never reaches the caller; the handlers attached after it are
/// skipped for that call.
/// </summary>
public static class ActionExtensions
{
    public static void SafeInvoke(this Action? target)
    {
        if (target is null)
            return;
        try
        {
            target();
        }
        catch (Exception exception)
        {
            Report("SafeInvoke " + exception, target, exception);
        }
    }

    public static void SafeInvoke<T0>(this Action<T0>? target, T0 param0)
    {
        if (target is null)
            return;
        try
        {
            target(param0);
        }
        catch (Exception exception)
        {
            Report("SafeInvoke<T0>", target, exception);
        }
    }

    public static void SafeInvoke<T0, T1>(this Action<T0, T1>? target, T0 param0, T1 param1)
    {
        if (target is null)
            return;
        try
        {
            target(param0, param1);
        }
        catch (Exception exception)
        {
            Report("SafeInvoke<T0, T1>", target, exception);
        }
    }

    public static void SafeInvoke<T0, T1, T2>(this Action<T0, T1, T2>? target, T0 param0, T1 param1, T2 param2)
    {
        if (target is null)
            return;
        try
        {
            target(param0, param1, param2);
        }
        catch (Exception exception)
        {
            Report("SafeInvoke<T0, T1, T2>", target, exception);
        }
    }

    public static void SafeInvoke<T0, T1, T2, T3>(
        this Action<T0, T1, T2, T3>? target, T0 param0, T1 param1, T2 param2, T3 param3)
    {
        if (target is null)
            return;
        try
        {
            target(param0, param1, param2, param3);
        }
        catch (Exception exception)
        {
            Report("SafeInvoke<T0, T1, T2, T3>", target, exception);
        }
    }

    public static void SafeInvoke<T>(this EventHandler<T>? target, object? obj, T args) where T : EventArgs
    {
        if (target is null)
            return;
        try
        {
            target(obj, args);
        }
        catch (Exception exception)
        {
            Report("SafeInvoke<T> with sender" + exception, target, exception);
        }
    }

    private static void Report(string title, Delegate target, Exception exception) =>
        Exc.Report(ExcMap.SAFE_INVOKE_ERROR, title, target, null, exception);
}
