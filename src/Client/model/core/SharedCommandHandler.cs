using ObrelEngine;
using SharedCommand;

namespace SharedModel;

/// <summary>A subscription to all commands of one class. Dispose it to unsubscribe.</summary>
public abstract class SharedCommandHandler : IDisposable
{
    public string commandName = "";

    public event Action? LogReceived;

    public string? CommandLog { get; private set; }

    public bool Disposed { get; protected set; }

    public abstract void Invoke(IBaseSharedCommand command);

    public abstract void Dispose();

    public void SetCommandLog(string? log)
    {
        CommandLog = log;
        if (log is not null)
            LogReceived.SafeInvoke();
    }
}

public sealed class SharedCommandHandler<T> : SharedCommandHandler where T : class, IBaseSharedCommand
{
    public Action<T>? action;

    /// <summary>Calls the action, but ignores commands of another class with the same short name.</summary>
    public override void Invoke(IBaseSharedCommand command)
    {
        if (command is not T expected)
            return;
        try
        {
            action?.Invoke(expected);
        }
        catch (Exception exception)
        {
            Exc.Report(ExcMap.SAFE_INVOKE_ERROR, "Unable to execute handler " + commandName, exc: exception);
        }
    }

    public override void Dispose()
    {
        action = null;
        Disposed = true;
    }
}
