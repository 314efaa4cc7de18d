using System.Collections;

namespace Quarn.Engine;

/// <summary>All running coroutines, in the order of their start.</summary>
internal static class Routines
{
    private static readonly List<Routine> Running = [];

    public static Routine Start(Component owner, IEnumerator steps)
    {
        var routine = new Routine(owner, steps);
        owner.HasRoutines = true;

        // Before its first step, which may destroy the owner and so has to find it here.
        Running.Add(routine);
        routine.Advance();
        return routine;
    }

    public static void Run()
    {
        int count = Running.Count;
        for (int i = 0; i < count; i++)
            Running[i].Step();
        Running.RemoveAll(static routine => routine.IsDone);
    }

    /// <summary>Stops the coroutines of a destroyed component.</summary>
    public static void StopAll(Component owner)
    {
        // By index: a routine may start others while it is released.
        for (int i = 0; i < Running.Count; i++)
        {
            if (Running[i].Owner == owner)
                Running[i].Stop();
        }
    }

    [ResetsStatics]
    private static void ResetStatics() => Running.Clear();
}
