namespace Quarn.Engine;

/// <summary>An asynchronous operation of the engine, which completes on the main thread.</summary>
public class EngineOperation
{
    private Action<EngineOperation>? completed;

    internal EngineOperation() { }

    /// <summary>A handler that is added after the end runs at once.</summary>
    public event Action<EngineOperation>? Completed
    {
        add
        {
            if (IsDone)
                value?.Invoke(this);
            else
                completed += value;
        }

        remove => completed -= value;
    }

    public bool IsDone { get; private set; }

    public float Progress { get; internal set; }

    /// <summary>The error message; null unless the operation has failed.</summary>
    public string? Error { get; private set; }

    /// <summary>Ends the operation and calls the handlers. Call it on the main thread, once.</summary>
    internal void Finish(string? error = null)
    {
        Error = error;
        Progress = 1;
        IsDone = true;
        Delegate[] handlers = completed?.GetInvocationList() ?? [];
        completed = null;
        foreach (Delegate handler in handlers)
        {
            try
            {
                ((Action<EngineOperation>)handler)(this);
            }
            catch (Exception exception)
            {
                EngineConsole.Exception(exception);
            }
        }
    }
}
