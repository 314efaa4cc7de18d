using ObrelEngine;

namespace ExceptionsModule;

/// <summary>A leaky-bucket counter: rises with each error and falls with time. Restarts at the critical amount.</summary>
/// <param name="greedDuration">The seconds in which it falls by one. At 0 it does not fall.</param>
public sealed class GreedyCounter(int criticalAmount, float greedDuration)
{
    /// <summary>Null while it is stopped.</summary>
    private double? startedAt_;
    private double fallen_;
    private int amount_;

    public event Action? CriticalAmountReached;

    public int CurrentAmount
    {
        get
        {
            Fall();
            return amount_;
        }
        set
        {
            Fall();
            amount_ = value;
        }
    }

    /// <summary>Sets the amount to 0. From now on it falls with time.</summary>
    public void Start() => (startedAt_, fallen_, amount_) = (Time.RealSinceStart, 0, 0);

    /// <summary>The amount no longer falls.</summary>
    public void Stop()
    {
        Fall();
        startedAt_ = null;
    }

    /// <summary>Counts an error. Returns true when it reaches the critical amount.</summary>
    public bool PushError()
    {
        Fall();
        amount_++;
        if (amount_ < criticalAmount)
            return false;
        Reset();
        return true;
    }

    public void Reset()
    {
        CriticalAmountReached.SafeInvoke();
        amount_ = 0;
    }

    // Read from the clock instead of counted by a timer, which would need a thread and an end.
    private void Fall()
    {
        if (greedDuration <= 0 || startedAt_ is not { } start)
            return;
        var steps = Math.Floor((Time.RealSinceStart - start) / greedDuration);
        amount_ = (int)Math.Max(0, amount_ - (steps - fallen_));
        fallen_ = steps;
    }
}
