namespace Quarn.Tests;

/// <summary>Measures what code allocates each time that it runs.</summary>
internal static class Garbage
{
    private const int Rounds = 4;

    /// <summary>
    /// The bytes of the round that allocates least. One round alone may show some that are not the code's: a background collection
    /// counts the unused rest of this thread's allocation buffer, up to 8 KB, and the game saves now and then.
    /// </summary>
    /// <param name="round">Runs up to four times, and has to be long enough to hold every tick that matters.</param>
    /// <param name="prepare">Runs before each round, and is not measured.</param>
    public static long Of(Action round, Action? prepare = null)
    {
        long least = long.MaxValue;
        for (int i = 0; i < Rounds && least > 0; i++)
        {
            prepare?.Invoke();
            long before = GC.GetAllocatedBytesForCurrentThread();
            round();
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }

        return least;
    }
}
