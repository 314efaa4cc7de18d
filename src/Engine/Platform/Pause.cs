namespace Quarn.Engine;

/// <summary>A blocking sleep, for the few places where a thread may really wait: between frames, and for the disk at the end.</summary>
internal static class Pause
{
#pragma warning disable RS0030 // Everybody else awaits, or takes a routine.
    public static void Milliseconds(int milliseconds) => Thread.Sleep(milliseconds);
#pragma warning restore RS0030
}
