namespace Quarn.Engine;

/// <summary>Loads and unloads scenes one after another, in the order of the calls.</summary>
internal static class SceneQueue
{
    private static readonly Queue<Step> Steps = [];

    /// <summary>Tries to end an operation; false while it has to wait.</summary>
    public delegate bool Step();

    public static void Add(Step step) => Steps.Enqueue(step);

    /// <summary>Once a frame, after background work was delivered.</summary>
    public static void Run()
    {
        while (Steps.TryPeek(out Step? step) && step())
            Steps.Dequeue();
    }

    /// <summary>Drops the queued steps; their operations never complete.</summary>
    [ResetsStatics]
    public static void Clear() => Steps.Clear();
}
