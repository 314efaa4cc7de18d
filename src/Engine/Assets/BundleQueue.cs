namespace Quarn.Engine;

/// <summary>The priority queue of bundles that wait to be read in the background.</summary>
internal static class BundleQueue
{
    private static readonly PriorityQueue<Action, (int Rank, long Turn)> Waiting = new();
    private static long turn;

    public static void Add(int priority, Action read)
    {
        lock (Waiting)
            Waiting.Enqueue(read, (-priority, turn++));
        Background.Start(ReadNext);
    }

    // As many calls as there are bundles; each takes the foremost, not the one that it was started for.
    private static void ReadNext()
    {
        Action? read;
        lock (Waiting)
            if (!Waiting.TryDequeue(out read, out _))
                return;
        read();
    }

    [ResetsStatics]
    private static void ResetStatics()
    {
        lock (Waiting)
            Waiting.Clear();
        turn = 0;
    }
}
