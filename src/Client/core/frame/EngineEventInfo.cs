namespace ObrelEngine.Infrastructure;

/// <summary>The game's clock. Its values change once a frame, before any context but the root gets its update.</summary>
public static class EngineEventInfo
{
    /// <summary>Scaled length of the last frame, in seconds.</summary>
    public static float deltaTime;
    public static float fixedDeltaTime;
    public static bool HasFocus;
    public static bool IsPlaying;

    /// <summary>Real seconds since the game started.</summary>
    public static float realtimeSinceStartup;

    /// <summary>The sum of all scaled frames, in seconds.</summary>
    public static float time;
    public static float unscaledDeltaTime;
    public static float unscaledTime;
    public static double PlayingTime;

    /// <summary>The three clocks in full precision, for whoever adds to them: after a week, a float moves in steps of four frames.</summary>
    internal static double exactTime, exactUnscaledTime, exactRealtime;

    [ResetsStatics]
    private static void ResetStatics()
    {
        deltaTime = fixedDeltaTime = realtimeSinceStartup = time = unscaledDeltaTime = unscaledTime = 0;
        PlayingTime = exactTime = exactUnscaledTime = exactRealtime = 0;
        HasFocus = IsPlaying = false;
    }
}
