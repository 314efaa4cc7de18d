/// <summary>An entry of a priority event.</summary>
public abstract class PriorityEventElement : IDisposable
{
    /// <summary>A disposed entry is skipped, and removed by the next raise.</summary>
    public bool Disposed { get; private set; }

    /// <summary>True when the entry was already called in the current pass.</summary>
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
