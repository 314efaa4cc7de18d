namespace ObrelEngine.Infrastructure;

/// <summary>Once a frame, on the bus of each context that has an <see cref="EngineUpdateEventController"/>.</summary>
public sealed class EngineUpdateEvent : GlobalEvent;

/// <summary>Once for each step of physics.</summary>
public sealed class EngineFixedUpdateEvent : GlobalEvent;

/// <summary>Once a frame, when all updates, animations and tweens are done.</summary>
public sealed class EngineLateUpdateEvent : GlobalEvent;

/// <summary>The application gained or lost the focus.</summary>
public sealed class HasFocusChanged : GlobalEvent
{
    public static bool hasFocus;

    [ResetsStatics]
    private static void ResetStatics() => hasFocus = false;
}

/// <summary>The application was paused or goes on.</summary>
public sealed class IsPlayingChanged : GlobalEvent
{
    public static bool isPlaying;

    [ResetsStatics]
    private static void ResetStatics() => isPlaying = false;
}

/// <summary>The application is about to quit; everything still lives.</summary>
public sealed class ApplicationQuit : GlobalEvent;

/// <summary>The drawing surface has another size than in the frame before, in pixels.</summary>
public sealed class ScreenSizeChangedEvent : GlobalEvent
{
    public static int Width;
    public static int Height;

    [ResetsStatics]
    private static void ResetStatics() => Width = Height = 0;
}
