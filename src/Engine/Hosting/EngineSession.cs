namespace Quarn.Engine;

/// <summary>What both hosts have in common: one running game in this process, from its start to the last object's end.</summary>
internal sealed class EngineSession : IDisposable
{
    private static EngineSession? current;

    public EngineSession(HostOptions options, IHostClock clock)
    {
        if (current != null)
            throw new InvalidOperationException("A host lives already in this process. Dispose it first.");
        current = this;
        Options = options;
        MainThread.Start();
        Time.Start(clock);
        RandomSource.Global = new RandomSource(options.Seed ?? Environment.ProcessId);
        TypeRegistry.Start(options.GameAssemblies);
        Scenes.Start();
        Subsystems.Start();
        if (options.FirstScene != null)
            Scenes.Load(options.FirstScene, SceneLoadMode.Single);
    }

    /// <summary>None while no host lives.</summary>
    public static EngineSession? Current => current;

    public HostOptions Options { get; }

    public void RunFrame(float seconds) => FrameLoop.RunFrame(seconds);

    /// <summary>Takes the game back to where it was before its first scene. All objects are gone by then.</summary>
    public void ResetGame()
    {
        StaticState.Reset(Options.GameAssemblies);
        Time.Scale = 1;
    }

    public void Dispose()
    {
        if (current != this)
            return;
        Scenes.DestroyAll(withKept: true);
        ResetGame();
        StaticState.Reset([typeof(EngineSession).Assembly]);
        current = null;
    }
}
