/// <summary>A sink of log lines. Lines come from any thread.</summary>
public abstract class LogTarget : IDisposable
{
    /// <summary>The sink writes to the engine's console.</summary>
    public virtual bool engineNative => false;

    /// <summary>Takes a line and calls its <see cref="IMessageContainer.Release"/> exactly once, now or later.</summary>
    public abstract void AddMessage(IMessageContainer record);

    public virtual void Dispose()
    {
    }
}
