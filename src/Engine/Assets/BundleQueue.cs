namespace Quarn.Engine;

/// <summary>Bundles that wait to be read in the background.</summary>
internal static class BundleQueue
{
    private static readonly PriorityQueue<Action, (int Rank, long Turn)> waiting = new();
    private static long turn;

    public static void Add(int priority, Action read)
    {
        lock (waiting)
            waiting.Enqueue(read, (-priority, turn++));
        Background.Start(ReadNext);
    }

    // As many calls as there are bundles; each takes the foremost, not the one that it was started for.
    private static void ReadNext()
    {
        Action? read;
        lock (waiting)
            if (!waiting.TryDequeue(out read, out _))
                return;
        read();
    }

    [ResetsStatics]
    private static void ResetStatics()
    {
        lock (waiting)
            waiting.Clear();
        turn = 0;
    }
}
