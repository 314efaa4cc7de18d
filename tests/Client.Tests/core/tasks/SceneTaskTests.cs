/*
 * Runs the tasks that load and unload scenes, wait for frames or time and await asynchronous work,
 * all inside a headless playground. OpenScenes writes small scenes into a temporary bundle and
 * opens it, which has to happen before a test loads them by name. Start then initialises a task
 * with the permanent context and starts it without a queue. After that the tests step the host and
 * compare scene counts, completion and reports.
 */
using ObrelEngine.Infrastructure;

namespace Quarn.Client.Tests.Core;

public sealed class SceneTaskTests : IDisposable
{
    private readonly Playground playground = new();
    private readonly Reports reports = new();
    private readonly string file = Path.GetTempFileName();

    public void Dispose()
    {
        reports.Dispose();
        playground.Dispose();
        // Deleted last, once the playground that loaded scenes from it has been disposed.
        File.Delete(file);
    }

    [Fact]
    public void ASceneLoadsBesideTheOthersAndSetsTheLight()
    {
        OpenScenes("Hills", "Lake");
        // The playground may hold scenes of its own, so the tests count relative to this number.
        var before = Scenes.All.Count;
        var hills = Start(new LoadSceneTask("Hills"));
        var lake = Start(new LoadSceneTask("Lake"));
        var arrivals = new List<(string Scene, bool LakeHasEnded)>();
        Scenes.Loaded += (scene, _) => arrivals.Add((scene.Name, lake.IsCompleted));

        Assert.True(playground.host.StepUntil(() => lake.IsCompleted, 10));
        // The flag is read while Loaded is being told. At the arrival of Lake its task is already
        // completed, so listeners find the task done.
        Assert.Equal([("Hills", false), ("Lake", true)], arrivals);
        Assert.True(hills.IsCompleted);
        Assert.Equal(before + 2, Scenes.All.Count);
        Assert.Equal("Lake", Scenes.Active.Name);
        Assert.True(LogReporterModel.TryGet("scene", out var named));
        Assert.Equal("Lake", named);
        Assert.False(playground.permanent.GetSharedObject<SceneModel>(false)!.navMeshAvailable);

        var unload = Start(new UnloadSceneTask(Scenes.Active));
        Assert.True(playground.host.StepUntil(() => unload.IsCompleted, 10));
        Assert.Equal(before + 1, Scenes.All.Count);
    }

    [Fact]
    public void AQueueStopsAtASceneThatCannotLoad()
    {
        var queue = new TaskQueue { context = playground.permanent };
        var load = new LoadSceneTask("Nowhere");
        bool failed = false, wentOn = false;
        load.Failed += _ => failed = true;
        queue.Add(load);
        queue.Add(() => wentOn = true);
        playground.host.Step(10);
        Assert.True(failed);
        // A scene that cannot load fails its task without completing it, so the queue never gets
        // to the next one.
        Assert.False(wentOn || load.IsCompleted);
        Assert.Equal([ExcMap.RUNTIME_ERROR], reports.Keys);
        Assert.Contains("Nowhere", reports.All[0].title);
    }

    [Fact]
    public void ADisposedLoadOpensNoSceneAndReportsNothing()
    {
        OpenScenes("Hills", "Lake");
        var before = Scenes.All.Count;
        Start(new LoadSceneTask("Hills")).Dispose();
        Start(new LoadSceneTask("Nowhere")).Dispose();
        Start(new LoadSceneWithoutActivationTask("Hills")).Dispose();
        // A load started after the three disposed ones. Once it has finished, the frames stepped
        // would have shown any scene or report of theirs.
        var lake = Start(new LoadSceneTask("Lake"));
        Assert.True(playground.host.StepUntil(() => lake.IsCompleted, 10));
        Assert.Equal(before + 1, Scenes.All.Count);
        Assert.Empty(reports.All);
    }

    [Fact]
    public void ASceneWhoseLoadIsGivenUpWhileItWakesIsGoneWhenTheNextOneWakes()
    {
        OpenScenes("Hills");
        var before = Scenes.All.Count;
        var rootCounts = new List<int>();
        Scene? lost = null;
        // Declared ahead of the handler, which needs both variables before the tasks exist.
        LoadSceneTask? first = null, second = null;
        Scenes.Loaded += (scene, _) =>
        {
            // Keeps the first scene only, so the second call looks at that same scene again.
            lost ??= scene;
            rootCounts.Add(lost.RootCount);
            first!.Dispose();
            // Starts one more load on the first call. On the second call the variable is set, and
            // the handler does not go on loading for ever.
            second ??= Start(new LoadSceneTask("Hills"));
        };
        first = Start(new LoadSceneTask("Hills"));
        Assert.True(playground.host.StepUntil(() => second is { IsCompleted: true }, 10));
        // The first scene has its one root object while it wakes. When the second scene wakes, the
        // first is already empty.
        Assert.Equal([1, 0], rootCounts);
        Assert.Equal((before + 1, false), (Scenes.All.Count, first.IsCompleted));
    }

    [Fact]
    public void ASceneCanBeReadAndWokenLater()
    {
        OpenScenes("Hills");
        var load = Start(new LoadSceneWithoutActivationTask("Hills"));
        // The load counts as completed once the scene has been read, although its objects do not
        // exist yet. They appear in the step after activation is allowed.
        Assert.True(playground.host.StepUntil(() => load.IsCompleted, 10));
        Assert.Null(Scenes.Find("Ground of Hills"));
        load.asyncOperation.AllowActivation = true;
        playground.host.Step();
        Assert.NotNull(Scenes.Find("Ground of Hills"));
    }

    /// <summary>
    /// The number of steps is frames + 1, because the frame that starts the task does not count.
    /// With 2 frames, three steps are still too few.
    /// </summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(2, 3)]
    public void FramesAreCountedFromTheNextEvent(int frames, int steps)
    {
        var task = new WaitFramesTask(frames);
        var completed = 0;
        task.Completed += _ => completed++;
        // The task is started from inside an update event, and autoUnsubscribe keeps later updates
        // from starting it again.
        playground.permanent.events.Subscribe<EngineUpdateEvent>(() => Start(task), autoUnsubscribe: true);
        playground.host.Step(steps);
        Assert.Equal(0, completed);
        playground.host.Step(5);
        Assert.Equal(1, completed);
    }

    [Fact]
    public void WaitingStandsWithTheGame()
    {
        var task = Start(new WaitTask(1));
        var dropped = Start(new WaitTask(1));
        dropped.Dispose();
        // Ten seconds at scale 0 add nothing to the wait. Half a second at scale 2 then makes
        // exactly the one second asked for, and the task completes with the frame after it.
        Time.Scale = 0;
        playground.host.Step(10, 1);
        Time.Scale = 2;
        playground.host.Step(1, 0.5f);
        Assert.False(task.IsCompleted);
        playground.host.Step();
        Assert.True(task.IsCompleted);
        Assert.False(dropped.IsCompleted);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AsynchronousWorkIsAwaitedWhateverItsEnd(bool fails)
    {
        var work = new TaskCompletionSource();
        var task = Start(new AwaitTask(work.Task));
        playground.host.Step(3);
        Assert.False(task.IsCompleted);
        if (fails)
            work.SetException(new IOException());
        else
            work.SetResult();
        playground.host.Step();
        // A failed work item completes the task too. The failure shows only in the reports.
        Assert.True(task.IsCompleted);
        Assert.Equal(fails ? [ExcMap.TASK_ERROR] : [], reports.Keys);
    }

    /// <summary>
    /// Init comes first, so that the task has its context when it starts. Returning the task lets
    /// callers create and start it in one expression.
    /// </summary>
    private T Start<T>(T task) where T : AsynchronousTask
    {
        task.Init(playground.permanent);
        task.Start();
        return task;
    }

    private void OpenScenes(params string[] names)
    {
        // The writer is closed by the end of this block, before the bundle is opened for reading.
        using (var writer = new AssetBundleWriter(file))
            foreach (var name in names)
                writer.AddScene($"scenes/{name}.scene", [new SceneObject($"Ground of {name}")]);
        // The objects made for the writer can be found in the running scenes as well. They are
        // destroyed so that a later search by name meets only objects that were loaded.
        foreach (var name in names)
            EngineObject.DestroyNow(Scenes.Find($"Ground of {name}"));
        Assert.NotNull(AssetBundle.Open(file));
    }
}
