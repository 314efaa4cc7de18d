namespace Quarn.Engine;

/// <summary>The engine's clocks. All values but <see cref="RealSinceStart"/> hold for the entire frame.</summary>
public static class Time
{
    public const float FixedDeltaTime = 1 / 60f;

    public static float DeltaTime => throw new NotImplementedException();

    public static float UnscaledDeltaTime => throw new NotImplementedException();

    /// <summary>The sum of all <see cref="DeltaTime"/>.</summary>
    public static double Elapsed => throw new NotImplementedException();

    public static double UnscaledElapsed => throw new NotImplementedException();

    /// <summary>Monotonic, read live, above 0 from the start.</summary>
    public static double RealSinceStart => throw new NotImplementedException();

    public static float Scale { get; set; } = 1;

    public static int FrameCount => throw new NotImplementedException();

    /// <summary>The device's clock, which the player may set.</summary>
    public static DateTime UtcNow => throw new NotImplementedException();

    public static DateTime LocalNow => throw new NotImplementedException();
}
