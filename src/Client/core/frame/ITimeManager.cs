namespace ObrelEngine.Infrastructure;

/// <summary>Game time in Unix seconds, and its ticks.</summary>
public interface ITimeManager : IContextInstance
{
    event Action? EachSecondTick;

    event Action? EachOneTenthSecondTick;

    /// <summary>The game's time, including the offset that a developer has set.</summary>
    int CurrentTimestamp { get; }

    /// <summary>The time without the developer's offset.</summary>
    int TrueCurrentTimestamp { get; }

    /// <summary>Sets the true time, which goes on from there.</summary>
    void SetTime(int timestamp);

    void SetTimeOffset(int timeOffset);

    void EnableTicks(bool enable);
}
