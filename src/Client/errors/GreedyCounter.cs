using ObrelEngine;

namespace ExceptionsModule;

/// <summary>Counts up with each error and down again with time. Starts anew at the critical amount.</summary>
/// <param name="greedDuration">The seconds in which it falls by one. At 0 it does not fall.</param>
public sealed class GreedyCounter(int criticalAmount, float greedDuration)
{
    private readonly double startedAt = Time.RealSinceStart;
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
    }

    /// <summary>True when this error completes the critical amount.</summary>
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
        if (greedDuration <= 0)
            return;
        var steps = Math.Floor((Time.RealSinceStart - startedAt) / greedDuration);
        amount = (int)Math.Max(0, amount - (steps - fallen));
        fallen = steps;
    }
}
