namespace Quarn.Engine;

/// <summary>Where the engine's time comes from.</summary>
internal interface IHostClock
{
    /// <summary>Seconds since the start: monotonic and above 0.</summary>
    double SecondsSinceStart { get; }

    DateTime UtcNow { get; }
}

/// <summary>A clock that moves only when <see cref="Advance"/> is called.</summary>
internal sealed class ManualClock(DateTime startTime) : IHostClock
{
    public double SecondsSinceStart { get; private set; } = Time.FixedDeltaTime;

    public DateTime UtcNow => startTime + TimeSpan.FromSeconds(SecondsSinceStart - Time.FixedDeltaTime);

    public void Advance(double seconds) => SecondsSinceStart += seconds;
}
