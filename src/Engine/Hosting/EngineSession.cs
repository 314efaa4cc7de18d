using System.Security.Cryptography;

namespace Quarn.Engine;

/// <summary>What both hosts have in common: one running game in this process, from its start to the last object's end.</summary>
internal sealed class EngineSession : IDisposable
{
    private const int UnsavedExitCode = 4;
    private const int QuietRoundsAtEnd = 3;

    // Ten seconds, but not by the clock: a machine that has slept meanwhile has written nothing in that time.
    private const int MostSavingPauses = 1000;
    private const int SavingPauseMilliseconds = 10;

    private static EngineSession? current;
    private readonly UnhandledFaults faults;
    private bool hasBegun;
    private bool hasEnded;

    public EngineSession(HostOptions options, IHostClock clock, InputQueue input, ApplicationSetting setting)
    {
        if (current != null)
            throw new InvalidOperationException("A host lives already in this process. Dispose it first.");
        current = this;
        faults = new UnhandledFaults();
        Options = options;
        try
        {
            MainThread.Start();
            Time.Start(clock);
            Application.Start(setting);
            Screen.Resize(options.Width, options.Height);
            Layers.Start(options.Layers);
            Input.Start(input);
            RandomSource.Global = new RandomSource(options.Seed ?? RandomNumberGenerator.GetInt32(int.MaxValue));
            TypeRegistry.Start(options.GameAssemblies);
            Resources.Start(options.ContentFolder, options.Texts);
            Scenes.Start();
            AudioOutput.Start(options.SoundFile);
            Subsystems.Start();
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    /// <summary>The running session; null while no host is running.</summary>
    public static EngineSession? Current => current;

    public HostOptions Options { get; }

    public void RunFrame(float seconds, bool draws)
    {
        // Not before the first frame: the host is ready by then.
        if (!hasBegun && Options.FirstScene != null)
            Scenes.Load(Options.FirstScene, SceneLoadMode.Single);
        hasBegun = true;
        Graphics.IsWanted = draws;
        FrameLoop.RunFrame(seconds);
        Graphics.End();
    }

    /// <summary>Shuts down normally: components may save, and the process waits until all of it is on disk. Returns the exit code.</summary>
    public int End()
    {
        if (hasEnded)
            return Application.ExitCode ?? 0;
        hasEnded = true;
        Application.Quit();
        Callbacks.Quit();
        SceneQueue.Clear();
        bool isSaved = FinishSaving();
        AudioOutput.Close();
        Scenes.DestroyAll(withKept: true);
        SceneQueue.Clear();
        isSaved &= FinishSaving();
        return isSaved && !SaveStorage.HasFailed ? Application.ExitCode ?? 0 : UnsavedExitCode;
    }

    /// <summary>Takes the game back to where it was before its first scene. All objects are gone by then.</summary>
    public void ResetGame()
    {
        StaticState.Reset(Options.GameAssemblies);
        AssetBundle.UnloadAll();
        Time.Scale = 1;
    }

    public void Dispose()
    {
        if (current != this)
            return;
        End();
        faults.Dispose();
        ResetGame();
        StaticState.Reset([typeof(EngineSession).Assembly]);
        current = null;
    }

    /// <summary>Runs the Delivery stage until every save is on disk, including those that only begin after another one. False on a timeout.</summary>
    private static bool FinishSaving()
    {
        int pauses = 0;
        for (int quietRounds = 0; quietRounds < QuietRoundsAtEnd;)
        {
            FrameLoop.Deliver();
            if (!SaveStorage.Unwritten.Any())
            {
                quietRounds++;
                continue;
            }

            quietRounds = 0;
            if (pauses++ == MostSavingPauses)
            {
                EngineConsole.Error($"The game ends although these saves are not on disk: {string.Join(", ", SaveStorage.Unwritten)}");
                return false;
            }
            Pause.Milliseconds(SavingPauseMilliseconds);
        }

        Preferences.Save();
        return true;
    }
}
