namespace Quarn.Engine;

/// <summary>Runs the operations on one save in the order of their calls, one at a time, in the background.</summary>
internal sealed class SaveQueue(SaveFile file, string identifier)
{
    private readonly Lock gate = new();
    private readonly Queue<Action> operations = new();
    private PendingWrite? lastWrite;
    private int unwritten;
    private bool runs;
    private volatile bool fails;

    /// <summary>Whether a text has been handed over that is not on disk yet.</summary>
    public bool IsWriting => Volatile.Read(ref unwritten) > 0;

    /// <summary>Whether the latest text never reached the disk.</summary>
    public bool HasFailed => fails;

    public Task<T> Add<T>(Func<SaveFile, T> operation)
    {
        var result = new BackgroundResult<T>();
        lock (gate)
        {
            lastWrite = null;
            Enqueue(() => result.Settle(() => operation(file)));
        }
        return result.Task;
    }

    /// <summary>Queues a write. If the last queued operation is a write that still waits, that takes the newer text and completes for both callers.</summary>
    public Task Write(string text)
    {
        lock (gate)
        {
            if (lastWrite != null)
            {
                lastWrite.Text = text;
                return lastWrite.Result.Task;
            }

            var write = lastWrite = new PendingWrite { Text = text };
            Interlocked.Increment(ref unwritten);
            Enqueue(() => Run(write));
            return write.Result.Task;
        }
    }

    private void Run(PendingWrite write)
    {
        string text;
        lock (gate)
        {
            if (lastWrite == write)
                lastWrite = null;
            text = write.Text;
        }

        var failure = write.Result.Settle(() =>
        {
            file.Write(text);
            return true;
        });
        bool isFirst = !fails;
        fails = failure != null;
        Interlocked.Decrement(ref unwritten);
        if (failure == null)
            return;

        // Most callers never look at the task. Looking here keeps the runtime from reporting it a second time.
        // On a full disk every save of the game fails: one line tells all.
        if (isFirst)
            EngineConsole.Error($"The save '{identifier}' is not on disk: {failure.Message}");
        write.Result.Task.ContinueWith(static task => task.Exception, TaskContinuationOptions.OnlyOnFaulted);
    }

    private void Enqueue(Action operation)
    {
        operations.Enqueue(operation);
        if (runs)
            return;
        runs = true;
        Background.Start(RunAll);
    }

    private void RunAll()
    {
        while (true)
        {
            Action? operation;
            lock (gate)
            {
                if (!operations.TryDequeue(out operation))
                {
                    runs = false;
                    return;
                }
            }
            operation();
        }
    }

    private sealed class PendingWrite
    {
        public BackgroundResult<bool> Result { get; } = new();
        public required string Text { get; set; }
    }
}
