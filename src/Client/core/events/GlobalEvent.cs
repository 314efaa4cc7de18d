/// <summary>
/// Base of all events of a context's bus. Event classes are never instantiated; their data, if any, lies in static
/// fields that the raiser writes just before the raise. A nested raise overwrites them: handlers copy what they
/// need at the top.
/// </summary>
public abstract class GlobalEvent;

/// <summary>An event whose raises are written to the log.</summary>
public abstract class LoggedGlobalEvent : GlobalEvent;

/// <summary>Raised by a context on its own bus when its disposal begins.</summary>
public sealed class ContextDisposed : GlobalEvent;

/// <summary>The loading screen shows and hides itself on this event.</summary>
public sealed class LoadingStatusChangedEvent : GlobalEvent
{
    public static bool IsLoading = true;

    [ResetsStatics]
    private static void ResetStatics() => IsLoading = true;
}
