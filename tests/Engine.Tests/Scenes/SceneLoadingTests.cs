/*
 * Drives scene loading through a headless host. The constructor clears the Witness log and points
 * Scenes.FindSource at a dictionary of scene texts, so scenes come from memory. Tests start a
 * load, step the host until the operation is done, then look at Scenes or at the lines Witness
 * components logged as the engine called them. Log and count of Witness are static, hence shared
 * by its instances and between tests, and have to be cleared before each one.
 */
namespace Quarn.Engine.Tests;

public sealed class SceneLoadingTests : IDisposable
{
    private readonly HeadlessHost host = TestHost.Start();
    private readonly Dictionary<string, string> files = [];

    public SceneLoadingTests()
    {
        Witness.Reset();
        // The dictionary is searched when a scene is asked for, so a test may still add a text
        // later, as "unmade" is. An unknown name such as "missing" gives null instead of a source.
        Scenes.FindSource = name => files.TryGetValue(name, out string? text) ? new SceneSource($"{name}.scene", () => text, (_, _) => null) : null;
        files["level"] = SceneWith("root", "child");
        files["Awake"] = SceneWith("executor");
        files["empty"] = "{}";
        // A JSON object cut off after 40 characters lacks its closing brace, so the source is
        // found but its text can't be parsed.
        files["broken"] = files["level"][..40];
    }

    public void Dispose() => host.Dispose();

    [Fact]
    public void AllObjectsAreValidatedThenAwakeBeforeLoadedAndStartAfterIt()
    {
        Scenes.Loaded += (scene, mode) => Witness.Lines.Add($"{scene.Name} {mode}");
        SceneOperation operation = Scenes.Load("level", SceneLoadMode.Additive);
        operation.Completed += _ => Witness.Lines.Add("Completed");
        Assert.True(host.StepUntil(() => operation.IsDone, 3));
        // Each phase goes through the whole scene, parent before child, before the next begins.
        // Loaded is raised between OnEnable and Start, and Completed follows it, so handlers of
        // both see awake objects that have not started.
        Assert.Equal(
            ["root OnValidate", "child OnValidate", "root Awake", "child Awake", "root OnEnable", "child OnEnable", "level Additive", "Completed", "root Start", "child Start"],
            Witness.Lines);
        Assert.Null(operation.Error);
    }

    [Fact]
    public void AReplayedLevelIsFoundWithoutItsPredecessor()
    {
        Load("level", SceneLoadMode.Additive);
        Scene old = Scenes.All[^1];
        SceneObject oldRoot = Scenes.Find("root")!;

        EngineOperation unload = Scenes.Unload(old);
        SceneOperation load = Scenes.Load("level", SceneLoadMode.Additive);
        // Nothing has been stepped yet: the unloaded scene is gone from the lookups at once, while
        // its objects exist until the host steps. Without this, Find("root") could return the
        // outgoing object during a replay.
        Assert.False(old.IsLoaded);
        Assert.DoesNotContain(old, Scenes.All);
        Assert.Null(Scenes.Find("root"));
        Assert.Null(Scenes.FindFirst<Witness>());
        Assert.True(oldRoot.Exists());

        Assert.True(host.StepUntil(() => load.IsDone, 3));
        Assert.True(unload.IsDone);
        Assert.False(oldRoot.Exists());
        Assert.Same(Scenes.All[^1], Scenes.Find("root")!.Scene);
    }

    [Fact]
    public void SingleModeReplacesAllButKeptObjects()
    {
        var kept = new SceneObject("kept");
        var gone = new SceneObject("gone");
        Scenes.Keep(kept);
        Load("level", SceneLoadMode.Single);
        Assert.True(kept.Exists());
        Assert.False(gone.Exists());
        // The kept object still exists, yet "level" is the one scene listed, so the scene a kept
        // object belongs to is not part of Scenes.All.
        Assert.Equal("level", Assert.Single(Scenes.All).Name);
        Assert.Same(Scenes.Active, new SceneObject("new").Scene);
    }

    [Theory]
    [InlineData("broken")]
    [InlineData("empty")]
    [InlineData("missing")]
    public void ASceneThatCannotBeReadLeavesTheOldOneAlone(string name)
    {
        var old = new SceneObject("old");
        // Counted before and after, since the console may already hold errors; a failed load must
        // add exactly one.
        int errors = EngineConsole.RecentLines().Count(line => line.Kind == LogKind.Error);
        bool hasLoaded = false;
        Scenes.Loaded += (_, _) => hasLoaded = true;
        SceneOperation operation = Load(name, SceneLoadMode.Single);
        Assert.False(hasLoaded);
        Assert.Contains(name, operation.Error);
        Assert.Equal(errors + 1, EngineConsole.RecentLines().Count(line => line.Kind == LogKind.Error));
        Assert.True(old.Exists());
    }

    [Fact]
    public void ASceneWithAComponentThatCannotBeMadeHoldsBackNoOther()
    {
        files["unmade"] = $$"""{"objects": [{"components": [{"type": "{{typeof(Unmakeable).FullName}}"}]}]}""";
        SceneOperation unmade = Scenes.Load("unmade", SceneLoadMode.Additive);
        // Waiting for the second load is enough to finish the first as well, because operations
        // complete in the order they were started.
        Assert.Null(Load("level", SceneLoadMode.Additive).Error);
        Assert.Contains("unmade", unmade.Error);
    }

    [Fact]
    public void ActivationWaitsAndHoldsBackWhatComesAfter()
    {
        SceneOperation held = Scenes.Load("level", SceneLoadMode.Additive);
        held.AllowActivation = false;
        SceneOperation next = Scenes.Load("Awake", SceneLoadMode.Additive);
        host.Step(5);
        // A held load stops at 0.9, the rest being its activation. The next one is allowed to
        // activate but must wait its turn, so after five steps neither is done.
        Assert.Equal((0.9f, false, false), (held.Progress, held.IsDone, next.IsDone));
        Assert.Null(Scenes.Find("root"));
        held.AllowActivation = true;
        host.Step();
        Assert.True(held.IsDone && next.IsDone);
    }

    [Fact]
    public void LoadingTheFirstSceneAgainStartsTheGameAnew()
    {
        Load("Awake", SceneLoadMode.Single);
        SceneObject kept = Scenes.Find("executor")!;
        Scenes.Keep(kept);
        Time.Scale = 0;
        Assert.Equal(1, Witness.AwakeCount);

        Load("Awake", SceneLoadMode.Single);
        Assert.False(kept.Exists());
        // The second load would bring the count to 2. It is 1 because the statics were reset to 0
        // before the new Awake; the time scale returns from 0 to 1 the same way, and even the kept
        // object goes.
        Assert.Equal((1, 1f), (Witness.AwakeCount, Time.Scale));
    }

    [Fact]
    public void WhenTheActiveSceneGoesTheFirstOneTakesItsPlace()
    {
        Scene first = Scenes.Active;
        Load("level", SceneLoadMode.Additive);
        Scenes.Active = Scenes.All[^1];
        Scenes.Unload(Scenes.Active);
        Assert.Same(first, Scenes.Active);
        Scenes.Unload(first);
        // Both known scenes are unloaded by now, so Active has to supply another one that is
        // loaded.
        Assert.True(Scenes.Active.IsLoaded);
    }

    /// <summary>
    /// Makes the scene text by writing a template tree. The constructor calls this after
    /// Witness.Reset, so it matters that components of a template don't wake: their lines would
    /// otherwise precede the expected ones.
    /// </summary>
    private static string SceneWith(string name, string? child = null)
    {
        SceneObject root = SceneObject.CreateTemplate(name, new Transform());
        root.AddComponent<Witness>();
        if (child != null)
            new SceneObject(child, root.Transform).AddComponent<Witness>();
        return ObjectFile.Write([root]);
    }

    /// <summary>
    /// A failed load is done too, so callers that care have to look at Error.
    /// </summary>
    private SceneOperation Load(string name, SceneLoadMode mode)
    {
        SceneOperation operation = Scenes.Load(name, mode);
        Assert.True(host.StepUntil(() => operation.IsDone, 3));
        return operation;
    }

    private sealed class Unmakeable : Component
    {
        public Unmakeable() => throw new InvalidOperationException("never");
    }

    private sealed class Witness : Component
    {
        public static readonly List<string> Lines = [];

        public static int AwakeCount { get; private set; }

        /// <summary>
        /// Runs from the test constructor and, through the attribute, when the engine resets
        /// statics for a new game.
        /// </summary>
        [ResetsStatics]
        public static void Reset()
        {
            AwakeCount = 0;
            Lines.Clear();
        }

        protected internal override void OnValidate() => Lines.Add($"{Name} OnValidate");

        protected internal override void Awake()
        {
            AwakeCount++;
            Lines.Add($"{Name} Awake");
        }

        protected internal override void OnEnable() => Lines.Add($"{Name} OnEnable");

        protected internal override void Start() => Lines.Add($"{Name} Start");
    }
}
