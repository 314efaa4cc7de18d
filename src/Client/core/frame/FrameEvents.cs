namespace ObrelEngine.Infrastructure;

/// <summary>Raised once a frame, on the bus of each context that has an <see cref="EngineUpdateEventController"/>.</summary>
public sealed class EngineUpdateEvent : GlobalEvent;

/// <summary>Raised once for each fixed physics step.</summary>
public sealed class EngineFixedUpdateEvent : GlobalEvent;

/// <summary>Raised once a frame, when all updates, animations and tweens are done.</summary>
public sealed class EngineLateUpdateEvent : GlobalEvent;

/// <summary>The application gained or lost the focus.</summary>
public sealed class HasFocusChanged : GlobalEvent
{
    public static bool hasFocus;

    [ResetsStatics]
    private static void ResetStatics() => hasFocus = false;
}

/// <summary>The application was paused or resumed.</summary>
public sealed class IsPlayingChanged : GlobalEvent
{
    public static bool isPlaying;

    [ResetsStatics]
    private static void ResetStatics() => isPlaying = false;
}

/// <summary>The application is about to quit; nothing has been disposed yet.</summary>
public sealed class ApplicationQuit : GlobalEvent;

/// <summary>The screen's size in pixels has changed since the last frame.</summary>
public sealed class ScreenSizeChangedEvent : GlobalEvent
{
    public static int Width;
    public static int Height;

    [ResetsStatics]
    private static void ResetStatics() => Width = Height = 0;
}
