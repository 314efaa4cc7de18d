/*
 * Starts, restarts and quits the game in a test host and checks that nothing is left over, doubled
 * or stuck, even when a service or a task fails. GameRun.Start gives the host; tests that pass
 * null make the first step themselves, by loading the Awake scene or through Start, which builds
 * the Executor with one more class for the scanner. Counting objects before and after a restart
 * shows whether a second game runs beside the first. The tests read the outcome from the lines and
 * errors that GameRun collects.
 */
using ObrelEngine.Infrastructure;
using ObrelEngine.Utils;
using Quarn.Game.Tests.Content;

namespace Quarn.Game.Tests.Core;

public sealed class StartUpTests
{
    [Fact]
    public void TheGameStartsRestartsAndEndsWithoutALeftover()
    {
        Play(); // fills caches
        // The snapshot is taken after one whole run, so values that are filled once do not count
        // as changes. The two runs that follow must leave the static fields of both assemblies as
        // they are.
        var fields = new StaticFields(typeof(Component).Assembly, typeof(Context).Assembly);
        Play();
        Play();
        fields.AssertUnchanged();
    }

    [Fact]
    public void TheLoadingScreenShowsItsTextUntilTheLevelIsThere()
    {
        using var host = GameRun.Start();
        host.Step(2);
        var label = Scenes.Find("LoadingScreen/Sheet/Text")!.GetComponent<Label>()!;
        Assert.Equal(Installation.TextsIn("en")["UI_Loading"], label.Text);
        // Checked while the loading screen is still up: the version has to be known before there
        // is a level.
        Assert.True(LogReporterModel.TryGet("version", out var version));
        Assert.Equal(VersionUtil.GetThreePartsVersion(Resources.LoadText("version")!), version);

        host.StepUntilPlaying();
        Assert.Null(Scenes.Find("LoadingScreen"));
    }

    [Fact]
    public void AServiceThatFailsStopsTheStartThereAndTheGameStillEnds()
    {
        using var host = GameRun.Start(null);
        Start<FailingAddon>();
        host.Step(60);

        Assert.Contains(GameRun.Errors(), line => line.Contains("the service is broken"));
        // Loading stays unfinished and the content loader was never made, which shows that the
        // start stopped at the broken service and did not skip it.
        Assert.True(LoadingStatusChangedEvent.IsLoading);
        Assert.False(Context.root.TryFindServiceDebug<ObrelEngine.ContentLoaderModel>(out _));

        Assert.Equal(0, host.Quit());
        // The contexts that were already made are still closed in order, Permanent before Eternal.
        Assert.Equal(["[Info]: Disposed Permanent", "[Info]: Disposed Eternal"], GameRun.Lines().TakeLast(2));
    }

    [Fact]
    public void ATaskThatFailsDoesNotKeepTheGameFromPlaying()
    {
        using var host = GameRun.Start(null);
        Start<FailingTask>();
        host.StepUntilPlaying();
        Assert.Contains(GameRun.Errors(), line => line.Contains(nameof(FailingTask)));
    }

    [Fact]
    public void WithItsHolderSwitchedOffTheGameFindsItsTypesByItself()
    {
        using var host = GameRun.Start(null);
        // The holder can be found only once the scene has loaded, so it is switched off in the
        // callback of the load.
        Scenes.Load("Awake", SceneLoadMode.Single).Completed += _ => Scenes.FindFirst<CachedAssemblyScannerHolder>()!.Enabled = false;
        host.StepUntilPlaying();
        Assert.True(new CachedAssemblyScannerInfoProvider().GetInfo(out var info));
        Assert.Equal("DynamicAssembly", info);
        Assert.Empty(GameRun.Errors());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ARestartAtAnyMomentOfLoadingStartsOneGame(bool keepsEternal)
    {
        using var host = GameRun.Start();
        host.StepUntilPlaying();
        host.Step(10);
        var objects = CountObjects();
        // Makes 14 restarts, followed by 1, 2, 3 and up to 14 frames. Each restart after the first
        // thus interrupts the one before at a later point of its loading.
        for (var frames = 1; frames < 15; frames++)
        {
            if (keepsEternal)
                Scenes.FindFirst<Executor>()!.LoadPermanent();
            else
                Scenes.Load("Awake", SceneLoadMode.Single);
            host.Step(frames);
        }

        host.StepUntilPlaying();
        host.Step(10);
        // A restart that left its predecessor alive would show here as a higher count than after
        // the first start.
        Assert.Equal(objects, CountObjects());
        Assert.Empty(GameRun.Errors());
    }

    [Fact]
    public void PermanentCanBeBuiltAnew()
    {
        using var host = GameRun.Start();
        host.StepUntilPlaying();
        Context.root.TryFindContext("Permanent", out var old);

        Scenes.FindFirst<Executor>()!.LoadPermanent();
        // Asserted without a step in between: the old context must be disposed by the time
        // LoadPermanent returns.
        Assert.True(old!.disposed);
        Assert.False(GameRun.IsPlaying());
        host.StepUntilPlaying();

        // The deploy may load again, too: nothing starts twice.
        Context.root.TryFindContext("Permanent", out var context);
        context!.events.Invoke<DeployLoaded>();
        host.Step(10);
        Assert.Empty(GameRun.Errors());
    }

    /// <summary>
    /// One whole life of the game: start, play, restart through the first scene, play again and
    /// quit. It checks the object count, the errors and the order of disposal on the way.
    /// </summary>
    private static void Play()
    {
        using var host = GameRun.Start();
        host.StepUntilPlaying();
        host.Step(10);
        var objects = CountObjects();

        Scenes.Load("Awake", SceneLoadMode.Single);
        // These steps let the old game end. Without them StepUntilPlaying could return at once
        // because the old level still plays.
        host.Step(2);
        Assert.False(GameRun.IsPlaying());
        host.StepUntilPlaying();
        host.Step(10);
        Assert.Equal(objects, CountObjects());

        Assert.Equal(0, host.Quit());
        Assert.Empty(GameRun.Errors());
        string[] ends = ["[Info]: Disposed Level", "[Info]: Disposed Permanent", "[Info]: Disposed Eternal"];
        // The three contexts end twice, first at the restart and then at Quit, so exactly six
        // lines are expected, from the innermost context outwards both times.
        Assert.Equal([.. ends, .. ends], GameRun.Lines().Where(line => line.Contains("Disposed")));
    }

    private static int CountObjects()
    {
        var found = new List<Transform>();
        Scenes.FindAll(found, true);
        return found.Count;
    }

    /// <summary>Starts the game as its first scene does, with one more class for the scanner to find.</summary>
    private static void Start<T>()
    {
        var start = new SceneObject("Executor");
        // The holder gets its scanner before the Executor is added, so the extra class can be
        // found from the Executor's first moment.
        start.AddComponent<AssemblyScannerHolder>().scanner = new ScannerWith(typeof(T));
        start.AddComponent<Executor>();
    }

    /// <summary>
    /// Passes the calls on to the cached table and changes only the map of types by name, where the
    /// added class joins.
    /// </summary>
    private sealed class ScannerWith(Type added) : IAssemblyScanner
    {
        private readonly CachedAssemblyScanner table = new();

        public bool Enabled => true;

        public bool TrySetEditorNextCall(bool enabled) => false;

        public Dictionary<string, Type> GetAllTypesWithAttribute<T>() where T : Attribute => table.GetAllTypesWithAttribute<T>();

        public void GetMethodsWithAttribute<T>(ScannerArgs args) where T : Attribute => table.GetMethodsWithAttribute<T>(args);

        public Dictionary<string, Type> GetTypesMapByNameSafe<T>()
        {
            var map = table.GetTypesMapByNameSafe<T>();
            // The class joins only the maps of types it can stand for: FailingAddon appears when
            // ExecutorAddon is asked for, but not for IGameLoadingTask. Add throws on a name that
            // is already there, so the table itself must not list the class.
            if (added.IsAssignableTo(typeof(T)))
                map.Add(added.FullName!, added);
            return map;
        }
    }

    /// <summary>
    /// Brings BrokenService into the start: adding it to the context leads to its Initialize, which
    /// throws.
    /// </summary>
    private sealed class FailingAddon : ExecutorAddon
    {
        public override void Execute(Context context) => context.shared.Add<BrokenService>();
    }

    private sealed class BrokenService : SharedObjectWithDisposeFlagCheck
    {
        protected override void Initialize() => throw new NotSupportedException("the service is broken");
    }

    /// <summary>
    /// The test looks for this class name in the errors, so the failure has to be logged with the
    /// name of its task.
    /// </summary>
    private sealed class FailingTask : AsynchronousTask, IGameLoadingTask
    {
        public override void Start() => throw new NotSupportedException("the task is broken");
    }
}
