using SharedCommand;

namespace SharedModel;

/// <summary>
/// Tells whether a command runs. Also keeps commands that wait for the answer of a server; the game has none, so nobody
/// queues any.
/// </summary>
public sealed class SharedLogicCommandsQueue : SharedObjectWithDisposeFlagCheck
{
    /// <summary>A controller validates or executes.</summary>
    public bool ExecutionInProgress;

    /// <summary>As above, and until the change events have ended. Commands that are added meanwhile wait.</summary>
    public bool executing;

    private readonly Queue<QueuedCommand> queue_ = new();
    private int seq_;

    public bool HasCommandsInQueue => queue_.Count > 0;

    public void Enqueue(object manager, QueuedCommand queued)
    {
        queued.manager = manager;
        queued.seq = GetSeq();
        SharedLogWrapper.LogCommand(queued.command!, queued.seq, "Queueing timestamp:{0})", queued.logicTimestamp);
        queue_.Enqueue(queued);
    }

    public int GetSeq() => ++seq_;

    public QueuedCommand? PeekNextCommand() => queue_.TryPeek(out var next) ? next : null;

    public bool TryDequeue(object manager, out QueuedCommand? command)
    {
        command = null;
        return PeekNextCommand()?.manager == manager && queue_.TryDequeue(out command);
    }

    public int GetCount(object manager) => queue_.Count(queued => queued.manager == manager);

    protected override void OnDispose() => queue_.Clear();
}

/// <summary>A command on its way to a server.</summary>
public sealed class QueuedCommand
{
    public IBaseSharedCommand? command;
    public int logicTimestamp;
    public int seq;
    public object? manager;
    public bool silent;

    public void Release()
    {
        command = null;
        logicTimestamp = 0;
        seq = 0;
    }
}
