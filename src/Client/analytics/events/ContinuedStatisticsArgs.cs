using ObrelEngine.Infrastructure;

namespace UniversalStatistics;

/// <summary>A debounced event: it merges later events with the same id, and is sent when none has come for a while.</summary>
public abstract class ContinuedStatisticsArgs(int id)
{
    public int Id { get; } = id;

    /// <summary>The time of the last merge, in game time, which stands still while the game is paused.</summary>
    public float LastUpdateTime { get; set; } = EngineEventInfo.time;

    /// <summary>Seconds without an update after which it is sent.</summary>
    public virtual float TimeToSend => 0;

    public bool ShouldSend => EngineEventInfo.time > LastUpdateTime + TimeToSend;

    public abstract void SendEvent();

    /// <summary>Merges a later event into this one.</summary>
    public abstract void UpdateEvent(ContinuedStatisticsArgs newEvent);
}
