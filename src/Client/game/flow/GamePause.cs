namespace QuarnGameBase;

/// <summary>Pauses the game's time and remembers who paused it: only that caller can resume, and it restores the time scale that it found.</summary>
public sealed class GamePause : SharedObject
{
    private object? holder_;
    private float takenScale_;

    /// <summary>True while the time scale is 0. The time manager's ticks go on then, and the level's clocks have to skip them.</summary>
    public static bool IsTimeStopped => Time.Scale == 0;

    public void Pause(object who)
    {
        if (holder_ is null)
            (holder_, takenScale_) = (who, Time.Scale);
        Time.Scale = 0;
    }

    public void Resume(object who)
    {
        if (holder_ != who)
            return;
        holder_ = null;
        Time.Scale = takenScale_;
    }

    /// <summary>Stops the time at the end of a level and forgets who paused. The next level starts the time again.</summary>
    public void Stop()
    {
        holder_ = null;
        Time.Scale = 0;
    }
}
