using ObrelEngine.Utils;
using Quarn.Game.Scripting;
using StartingCharacters;

namespace Quarn.Game.Tests.Devtools;

/// <summary>Somebody who works the debug menu with pointer and keyboard. Each step fails if the menu has swallowed an exception.</summary>
internal sealed class Tester : IDisposable
{
    private readonly GuiSteps steps;

    /// <summary>No frame has run yet.</summary>
    /// <param name="atEachStart">Runs before the start-up, after a restart too, which resets all statics.</param>
    public Tester(HostOptions? options = null, Action? atEachStart = null)
    {
        Game = new Playthrough(options ?? GameSetup.Options);
        steps = new GuiSteps(Game.Host.Input);
        Exc.ExceptionReceived += Reports.Add;
        Scenes.Loaded += (_, mode) =>
        {
            if (mode != SceneLoadMode.Single)
                return;
            Starts++;
            Exc.ExceptionReceived += Reports.Add;
            atEachStart?.Invoke();
        };
    }

    public Playthrough Game { get; }

    public List<ExceptionArgs> Reports { get; } = [];

    /// <summary>How often the first scene has been loaded.</summary>
    public int Starts { get; private set; }

    public static DebugMethodCallerUi? Menu => Scenes.FindFirst<DebugMethodCallerRuntimeWindow>()?.Ui;

    public static List<DebugMethodMeta> Rows => Menu!.Caller!.methodsWithArguments;

    public static string PrefsFile => Path.Combine(Application.PersistentDataPath, "QuarndebugPrefs.txt");

    public static bool HasLogged(string text) => GameRun.Lines().Any(line => line.Contains(text));

    /// <summary>The menu alone, without a game, over the marked methods of one class.</summary>
    public static Tester WithMethodsOf(SampleScanner scanner, HostOptions? options = null)
    {
        var tester = new Tester((options ?? GameSetup.Options) with { FirstScene = null });
        Context.root = new Context("Eternal", null, null, scanner);
        LoadingStatusChangedEvent.IsLoading = false;
        new SceneObject("DebugMenu").AddComponent<DebugMethodCallerRuntimeWindow>();
        return tester;
    }

    /// <summary>Accepts the terms, if the game asks for that.</summary>
    public void ReachStartWindow()
    {
        Game.Host.StepUntilPlaying();
        Game.WaitFor("Play");
    }

    public void Open()
    {
        Press("debug");
        Game.WaitUntil(() => Menu?.Caller is not null);
    }

    public void Press(string button) => Do(steps.Press(button));

    public void Type(string field, string text) => Do(steps.Type(field, text));

    /// <summary>Finds a command with the filter, types its arguments, and presses it.</summary>
    public void Run(string caption, params (string Name, object Value)[] arguments)
    {
        Type("filter", caption);
        foreach (var (name, value) in arguments)
        {
            if (value is true)
                Press(name);
            else
                Type(name, value.ToString()!);
        }

        Press(caption);
    }

    /// <summary>Waits with very short frames, so that a slow machine does not run into the game's timeouts.</summary>
    public void AwaitServer(Func<bool> condition) => Assert.True(Game.Host.StepUntil(condition, maxFrames: 20_000, seconds: 0.001f), string.Join('\n', GameRun.Lines()));

    public void AwaitRestart()
    {
        var before = Starts;
        AwaitServer(() => Starts > before);
        ReachStartWindow();
    }

    /// <summary>Waits for the list of starting characters, and shows it.</summary>
    public void ListCharacters(int count)
    {
        AwaitServer(() => Game.Service<StartingCharactersController>().Characters?.Count == count);
        Press("Refresh");
    }

    /// <summary>Whether the last pass had this button.</summary>
    public bool Sees(string button)
    {
        Gui.FindButton(button);
        Game.Host.Step(2);
        return Gui.FindButton(button) is not null;
    }

    public void Dispose() => Game.Dispose();

    private void Do(IEnumerable<Frame> step)
    {
        Game.Do(step);
        Assert.Null(Menu?.LastFailure);
    }
}
