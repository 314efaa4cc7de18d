namespace Quarn.Engine;

/// <summary>Runs the game in a window. One host at a time lives in a process.</summary>
public sealed class WindowHost : IDisposable
{
    public WindowHost(HostOptions options) => throw new NotImplementedException();

    /// <summary>Runs until the game quits, or for a number of frames; answers the exit code.</summary>
    public int Run(int? frames = null) => throw new NotImplementedException();

    public void Dispose() => throw new NotImplementedException();
}
