using System.Collections;

namespace Quarn.Engine;

/// <summary>All routines that have not ended, in the order of their start.</summary>
internal static class Routines
{
    private static readonly List<Routine> running = [];

    public static Routine Start(Component owner, IEnumerator steps)
    {
        var routine = new Routine(owner, steps);
        owner.HasRoutines = true;
        routine.Advance();
        if (!routine.IsDone)
            running.Add(routine);
        return routine;
    }

    public static void Run()
    {
        int count = running.Count;
        for (int i = 0; i < count; i++)
            running[i].Step();
        running.RemoveAll(static routine => routine.IsDone);
    }

    /// <summary>Ends what a destroyed component has left.</summary>
    public static void StopAll(Component owner)
    {
        // By index: a routine may start others while it is released.
        for (int i = 0; i < running.Count; i++)
        {
            if (running[i].Owner == owner)
                running[i].Stop();
        }
    }

    [ResetsStatics]
    private static void ResetStatics() => running.Clear();
}
