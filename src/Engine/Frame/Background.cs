using System.Collections.Concurrent;

namespace Quarn.Engine;

/// <summary>Runs work on background threads. Its tasks complete only in the Delivery stage, so none changes in the middle of a frame.</summary>
public static class Background
{
    private static readonly ConcurrentQueue<Action> Waiting = new();
    private static readonly ConcurrentQueue<Action> Ended = new();

    /// <summary>Set by the headless host: work then runs inside <see cref="Deliver"/>, and each run of a test is the same.</summary>
    internal static bool RunsInDelivery { get; set; }

    /// <summary>
    /// Runs work on the thread pool; awaiting it on the main thread resumes there. The headless host runs it in the next Delivery stage, so that
    /// tests are deterministic.
    /// </summary>
    public static Task<T> Run<T>(Func<T> work)
    {
        var result = new BackgroundResult<T>();
        Start(() => result.Settle(work));
        return result.Task;
    }

    /// <summary>Starts background work without a result. The work must not throw.</summary>
    internal static void Start(Action work)
    {
        if (RunsInDelivery)
            Waiting.Enqueue(work);
        else
            ThreadPool.UnsafeQueueUserWorkItem(static work => work(), work, preferLocal: false);
    }

    /// <summary>Queues a callback for the next <see cref="Deliver"/>, on the main thread.</summary>
    internal static void End(Action end) => Ended.Enqueue(end);

    /// <summary>Runs the queued callbacks. Called once a frame, before the continuations that wait for the main thread.</summary>
    internal static void Deliver()
    {
        // What this work starts anew waits for the next frame.
        for (int left = Waiting.Count; left > 0 && Waiting.TryDequeue(out var work); left--)
            work();
        for (int left = Ended.Count; left > 0 && Ended.TryDequeue(out var end); left--)
            end();
    }

    [ResetsStatics]
    internal static void ResetStatics()
    {
        RunsInDelivery = false;
        Waiting.Clear();
        Ended.Clear();
    }
}
