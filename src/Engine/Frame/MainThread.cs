namespace Quarn.Engine;

/// <summary>The game's main thread, and the queue of actions that are posted to it.</summary>
public static class MainThread
{
    private static readonly Lock Gate = new();
    private static int threadId;
    private static List<Action> posted = [];
    private static List<Action> running = [];

    public static bool IsCurrent => Environment.CurrentManagedThreadId == threadId;

    /// <summary>Runs the action in a later Delivery stage.</summary>
    public static void Post(Action action)
    {
        lock (Gate)
            posted.Add(action);
    }

    /// <summary>Makes the calling thread the main one; <c>await</c> on it resumes there.</summary>
    internal static void Start()
    {
        threadId = Environment.CurrentManagedThreadId;
        SynchronizationContext.SetSynchronizationContext(new Context());
    }

    /// <summary>Runs the actions that were queued when the call began; those that they post wait for the next call.</summary>
    internal static void RunPosted()
    {
        lock (Gate)
            (posted, running) = (running, posted);
        foreach (Action action in running)
        {
            try
            {
                action();
            }
            catch (Exception exception)
            {
                EngineConsole.Exception(exception);
            }
        }

        running.Clear();
    }

    [ResetsStatics]
    private static void ResetStatics()
    {
        threadId = 0;
        lock (Gate)
            posted.Clear();
        if (SynchronizationContext.Current is Context)
            SynchronizationContext.SetSynchronizationContext(null);
    }

    private sealed class Context : SynchronizationContext
    {
        public override void Post(SendOrPostCallback callback, object? state) => MainThread.Post(() => callback(state));

        public override void Send(SendOrPostCallback callback, object? state)
        {
            if (!IsCurrent)
                throw new NotSupportedException("Nothing may block until the main thread comes round. Use Post.");
            callback(state);
        }

        public override SynchronizationContext CreateCopy() => this;
    }
}
