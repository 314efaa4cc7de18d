/// <summary>
/// Base of all events of a context's bus. Event classes are never instantiated; arguments travel in static
/// fields, so set those first and then invoke. A nested raise overwrites them: handlers copy what they
/// need at the top.
/// </summary>
public abstract class GlobalEvent;

/// <summary>An event whose raises are written to the log.</summary>
public abstract class LoggedGlobalEvent : GlobalEvent;

/// <summary>Tells a context's subscribers that it is about to be disposed.</summary>
public sealed class ContextDisposed : GlobalEvent;

/// <summary>The loading screen shows and hides itself on this event.</summary>
public sealed class LoadingStatusChangedEvent : GlobalEvent
{
    public static bool IsLoading = true;

    [ResetsStatics]
    private static void ResetStatics() => IsLoading = true;
}
