/// <summary>An entry of an ordered event.</summary>
public abstract class PriorityEventElement : IDisposable
{
    /// <summary>Ended: skipped from now on, and dropped by the next raise.</summary>
    public bool Disposed { get; private set; }

    /// <summary>Called in the current pass.</summary>
    public bool Invoked { get; set; }

    /// <summary>Lower values run first. Fixed from the start, because events insert their entries in order.</summary>
    public int Sort { get; init; }

    /// <summary>No calls are left, although the last one may still be running.</summary>
    internal virtual bool Spent => false;

    public void Dispose()
    {
        Disposed = true;
        OnDispose();
    }

    public abstract bool Equals(PriorityEventElement? other);

    protected abstract void OnDispose();
}
