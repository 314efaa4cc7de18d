using SharedCommand;

namespace SharedModel;

/// <summary>
/// Tracks whether a command is running. Also queues commands that wait for a server's response; the game has no server, so the queue stays
/// empty.
/// </summary>
public sealed class SharedLogicCommandsQueue : SharedObjectWithDisposeFlagCheck
{
    /// <summary>True while a controller validates or executes.</summary>
    public bool ExecutionInProgress;

    /// <summary>
    /// Like <see cref="ExecutionInProgress"/>, but stays true until the change events have been raised. Commands added meanwhile are queued.
    /// </summary>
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
