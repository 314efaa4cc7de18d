namespace ObrelEngine.Utils;

/// <summary>The clock of a timer.</summary>
public enum TimeMode
{
    UnscaledTime = 0,

    /// <summary>Game time, which stops while the game is paused.</summary>
    ScaledTime = 1,

    /// <summary>Real seconds since the start.</summary>
    PlayingTime = 2,
}
