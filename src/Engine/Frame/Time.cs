namespace Quarn.Engine;

/// <summary>The engine's clocks. All values but <see cref="RealSinceStart"/> and the device's clock hold for the entire frame.</summary>
public static class Time
{
    public const float FixedDeltaTime = 1 / 60f;

    // A frame that comes a little early still gets its step: at 60 Hz one each frame, not none and two by turns.
    private const double FixedTolerance = 0.001;

    private const int MaxFixedSteps = 6;

    private static IHostClock? clock;
    private static double fixedOwed;
    private static float scale = 1;

    public static float DeltaTime { get; private set; }

    public static float UnscaledDeltaTime { get; private set; }

    /// <summary>The sum of all <see cref="DeltaTime"/>.</summary>
    public static double Elapsed { get; private set; }

    public static double UnscaledElapsed { get; private set; }

    /// <summary>Real seconds since the start: monotonic, read live, and always above 0.</summary>
    public static double RealSinceStart => Clock.SecondsSinceStart;

    /// <summary>The time scale. A change takes effect in the next frame.</summary>
    public static float Scale
    {
        get => scale;
        set => scale = value >= 0 && float.IsFinite(value) ? value : throw new ArgumentOutOfRangeException(nameof(value), value, "Time runs at scale 0 or faster.");
    }

    public static int FrameCount { get; private set; }

    /// <summary>The device's clock, which the player may set.</summary>
    public static DateTime UtcNow => Clock.UtcNow;

    public static DateTime LocalNow => Clock.UtcNow.ToLocalTime();

    private static IHostClock Clock => clock ?? throw new InvalidOperationException("Time needs a running host.");

    internal static void Start(IHostClock hostClock) => clock = hostClock;

    internal static void BeginFrame(float seconds)
    {
        FrameCount++;
        UnscaledDeltaTime = seconds;
        UnscaledElapsed += seconds;
        DeltaTime = seconds * scale;
        Elapsed += DeltaTime;
        fixedOwed += DeltaTime;
    }

    /// <summary>How many fixed steps this frame takes. Time left over beyond the maximum is dropped.</summary>
    internal static int TakeFixedSteps()
    {
        int steps = 0;
        while (fixedOwed >= FixedDeltaTime - FixedTolerance)
        {
            if (steps == MaxFixedSteps)
            {
                fixedOwed = 0;
                break;
            }

            fixedOwed -= FixedDeltaTime;
            steps++;
        }

        return steps;
    }

    [ResetsStatics]
    private static void ResetStatics()
    {
        clock = null;
        fixedOwed = 0;
        scale = 1;
        DeltaTime = 0;
        UnscaledDeltaTime = 0;
        Elapsed = 0;
        UnscaledElapsed = 0;
        FrameCount = 0;
    }
}
