namespace Quarn.Engine;

/// <summary>Where the engine's time comes from.</summary>
internal interface IHostClock
{
    /// <summary>Monotonic and above 0.</summary>
    double SecondsSinceStart { get; }

    DateTime UtcNow { get; }
}

/// <summary>Moves only when told.</summary>
internal sealed class ManualClock(DateTime startTime) : IHostClock
{
    public double SecondsSinceStart { get; private set; } = Time.FixedDeltaTime;

    public DateTime UtcNow => startTime + TimeSpan.FromSeconds(SecondsSinceStart - Time.FixedDeltaTime);

    public void Advance(double seconds) => SecondsSinceStart += seconds;
}
