namespace Quarn.Engine;

/// <summary>All live tweens, except for those inside sequences.</summary>
internal static class RunningTweens
{
    private static readonly List<Tween> Running = [];

    /// <summary>For developer panels and tests.</summary>
    public static int Count => Running.Count(static tween => tween is { IsAlive: true, IsPart: false });

    public static void Add(Tween tween) => Running.Add(tween);

    public static void Step()
    {
        // What a callback adds waits for the next frame. Nothing is taken out while callbacks run, since they may walk the list, too.
        int count = Running.Count;
        for (int i = 0; i < count; i++)
        {
            if (Running[i] is { IsAlive: true, IsPart: false } tween)
                tween.Step();
        }

        Running.RemoveAll(static tween => !tween.IsAlive || tween.IsPart);
    }

    public static void KillTarget(object target, bool complete)
    {
        int count = Running.Count;
        for (int i = 0; i < count; i++)
        {
            if (Running[i].Changes(target))
                Running[i].Kill(complete);
        }
    }

    public static void KillAll()
    {
        foreach (Tween tween in Running)
            tween.Die(isSilent: true);
    }

    [ResetsStatics]
    private static void ResetStatics() => Running.Clear();
}
