using ObrelEngine;

namespace ExceptionsModule;

/// <summary>A leaky-bucket counter: rises with each error and falls with time. Restarts at the critical amount.</summary>
/// <param name="greedDuration">The seconds in which it falls by one. At 0 it does not fall.</param>
public sealed class GreedyCounter(int criticalAmount, float greedDuration)
{
    /// <summary>Null while it is stopped.</summary>
    private double? startedAt;
    private double fallen;
    private int amount;

    public event Action? CriticalAmountReached;

    public int CurrentAmount
    {
        get
        {
            Fall();
            return amount;
        }
        set
        {
            Fall();
            amount = value;
        }
    }

    /// <summary>Sets the amount to 0. From now on it falls with time.</summary>
    public void Start() => (startedAt, fallen, amount) = (Time.RealSinceStart, 0, 0);

    /// <summary>The amount no longer falls.</summary>
    public void Stop()
    {
        Fall();
        startedAt = null;
    }

    /// <summary>Counts an error. Returns true when it reaches the critical amount.</summary>
    public bool PushError()
    {
        Fall();
        amount++;
        if (amount < criticalAmount)
            return false;
        Reset();
        return true;
    }

    public void Reset()
    {
        CriticalAmountReached.SafeInvoke();
        amount = 0;
    }

    // Read from the clock instead of counted by a timer, which would need a thread and an end.
    private void Fall()
    {
        if (greedDuration <= 0 || startedAt is not { } start)
            return;
        var steps = Math.Floor((Time.RealSinceStart - start) / greedDuration);
        amount = (int)Math.Max(0, amount - (steps - fallen));
        fallen = steps;
    }
}
