/*
 * Checks that requests for the same file share one holder and one load, while each requester still
 * gets its own answer. Callbacks and queue steps write words into a common log, and the tests
 * compare it to see who was served, how often and in what order. The queues made here start
 * nothing by themselves, so a test decides with Update when each gets going. The hard cases are
 * failing files, throwing callbacks, early unloading and contexts that end during a load.
 */
using ObrelEngine.Infrastructure;
using ObrelEngine.Infrastructure.FileSystem;
using Quarn.Testing;

namespace Quarn.Client.Tests.Files;

/// <summary>One file that several requests, queues and contexts wait for.</summary>
public sealed class SharedFileTests : IDisposable
{
    private static readonly string Path = "content/a" + AssetBundle.Extension;

    private readonly FileGame game = new();
    private readonly List<string> log = [];

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TasksThatWaitForAFileEndWithItsLoadAlsoWhenItFails(bool isSound)
    {
        // Three bytes are no bundle, so the second row takes the path of a failing load; the
        // expected log is the same.
        game.Ship(Path, isSound ? FileGame.Bundle("a.txt", "a") : [1, 2, 3]);
        var (observing, waiting, loading) = (Queue("observing"), Queue("waiting"), Queue("loading"));
        var observer = new FilesManagerObserverTask();
        observing.Add(observer);
        observing.Add(() => log.Add("observed"));
        // The observer has to be running before the request is made, since it waits for files that
        // are added while it observes.
        observing.Update();

        game.files.AddLoadTask(Request("loaded", isSound) with { queue = loading });
        // It takes on no further files from here, but it still has to wait for the one it has
        // seen.
        observer.StopObserve();
        waiting.Add(new WaitLoadFileTask(game.model.allFiles_.Values.Single()));
        waiting.Add(() => log.Add("waited"));
        // The queue with the load is left out, so ten frames' worth of updates to the others would
        // prove nothing more than these five: without it nothing ends.
        Run(observing, waiting);
        Assert.Empty(log);

        Run(observing, waiting, loading);
        // Sorted, because the order between independent queues is not what is checked.
        Assert.Equal(["loaded", "observed", "waited"], log.Order());

        void Run(params TaskQueue[] queues)
        {
            for (var frame = 0; frame < 5; frame++)
            {
                Array.ForEach(queues, queue => queue.Update());
                game.playground.host.Step();
            }
        }
    }

    /// <param name="order">The queues in the order in which they get going; a dot is a frame.</param>
    [Theory]
    [InlineData("AB...", true, "a b A B")]
    [InlineData("A...B", true, "a b A B")]
    [InlineData("B...A", true, "a b B A")]
    [InlineData("B...", true, "a b B")]
    [InlineData("AB...", false, "a b A B")]
    [InlineData("B...A", false, "a b B A")]
    public void EachQueueGoesOnAndEachCallbackRunsOnce(string order, bool isSound, string expected)
    {
        game.Ship(Path, isSound ? FileGame.Bundle("a.txt", "a") : [1, 2, 3]);
        var queues = new Dictionary<char, TaskQueue> { ['A'] = Queue("A"), ['B'] = Queue("B") };
        foreach (var (name, queue) in queues)
        {
            // A small letter stands for the callback of a request, a capital for the step that
            // follows it in the queue.
            game.files.AddLoadTask(Request(char.ToLowerInvariant(name).ToString(), isSound) with { queue = queue });
            queue.Add(() => log.Add(name.ToString()));
        }

        foreach (var step in order)
        {
            if (step == '.')
                game.playground.host.Step();
            else
            {
                // Lets the queue work within this call; until now Queue had switched that off.
                queues[step].Settings.allowSync = true;
                queues[step].Update();
            }
        }

        // In "B...A" queue B alone loads the file, and both callbacks run then, although A has not
        // moved. When A gets going it finds the file done and just continues, which gives "a b B
        // A".
        Assert.Equal(expected, string.Join(' ', log));
    }

    [Fact]
    public void ACallbackMayAskForTheSameFile()
    {
        game.Ship(Path, FileGame.Bundle("a.txt", "a"));
        var request = Request("first", true);
        // The second request arrives while the first is being answered. It must neither get lost
        // nor run the first callback again.
        request.callback += _ => game.files.AddLoadTask(Request("second", true));
        game.Load(request);
        Assert.Equal(["first", "second"], log);
    }

    [Fact]
    public void ARequesterThatFailsSilencesNobody()
    {
        game.Ship(Path, FileGame.Bundle("a.txt", "a"));
        game.files.AddLoadTask(Request("first", true) with { callback = _ => throw new InvalidOperationException("broken") });
        game.Load(Request("second", true));
        Assert.Equal(["second"], log);
        // The exception is caught for each callback and reported, so the requester behind it is
        // still served.
        Assert.Equal([ExcMap.SAFE_INVOKE_ERROR], game.reports.Keys);
    }

    [Fact]
    public void AFileOnlyMeantForTheCacheStaysWhileOthersWaitForIt()
    {
        game.Ship(Path, FileGame.Bundle("a.txt", "a"));
        game.files.AddLoadTask(Request("cached", true) with { unloadAfterCache = true });
        var holder = game.Load(Request("used", true))!;
        // The first request wants the file unloaded after caching, but the second waits for the
        // same holder, so the bundle stays.
        Assert.True(holder.loadedAssetBundle.Exists());

        // Now nobody else is waiting, and the file is unloaded at once. Only the cache callback
        // runs, not the ordinary one, and the holder returned earlier loses its bundle.
        game.files.AddLoadTask(Request("never", true) with { unloadAfterCache = true, cacheCallback = _ => log.Add("cached again") });
        Assert.Equal(["cached", "used", "cached again"], log);
        Assert.False(holder.loadedAssetBundle.Exists());
    }

    [Fact]
    public void ALaterRequestForTheCacheTakesNoFileAwayFromAnEarlierOne()
    {
        game.Ship(Path, FileGame.Bundle("a.txt", "a"));
        var holder = game.files.AddLoadTask(Request("used", true))!;
        game.files.AddLoadTask(Request("cached", true) with { unloadAfterCache = true });
        Assert.True(game.StepUntil(() => holder.Done));
        // The same rule with the order turned round: the later request must not unload what the
        // earlier one was promised.
        Assert.True(holder.loadedAssetBundle.Exists());
    }

    [Fact]
    public void WhatAnEndedContextWasLoadingGoesOnlyToThoseWhoAlsoWaitForIt()
    {
        using var server = new LoopbackServer(request => new ServerAnswer(200, request.Path));
        var level = game.AddLevel(out var levelFiles);
        var fork = new ForkHelper(game.playground.permanent);
        levelFiles.AddLoadTask(Remote("/own"));
        levelFiles.AddLoadTask(Remote("/shared") with { queue = new ForkHelper(level) });
        // This request belongs to the permanent context and has to survive the end of the level,
        // although the level asked first.
        game.files.AddLoadTask(Remote("/shared") with { queue = fork });
        // Taken before the level ends, since its holder is disposed then.
        var own = game.model.allFiles_[server.Address + "/own"];
        fork.Finalize(() => log.Add("all"));

        level.Dispose();
        Assert.True(own is { disposed: true, FileTask.IsFinished: true });
        Assert.True(game.StepUntil(() => log.Count > 1));
        // The level's own two callbacks are silent. The download of "/shared" goes on for the
        // remaining requester, and "all" follows once the fork has nothing left to wait for.
        Assert.Equal(["/shared", "all"], log);
        Assert.Empty(game.reports.All);

        LoadFileArgs Remote(string name) =>
            new(server.Address + name, FileType.Text) { callback = holder => log.Add(holder!.loadedText!) };
    }

    [Fact]
    public void AnEndedHolderIsLoadedAnewAndLeavesItsForkOnce()
    {
        game.Ship(Path, FileGame.Bundle("a.txt", "a"));
        var fork = new ForkHelper(game.playground.permanent);
        var holder = game.files.AddLoadTask(Request("never", true) with { queue = fork })!;
        fork.Finalize(() => log.Add("fork"));
        game.files.Unload(holder);
        game.playground.host.Step(3);
        // Unloading drops the callback but still releases the fork; otherwise whatever waits for
        // the fork would hang.
        Assert.Equal(["fork"], log);

        Assert.NotSame(holder, game.Load(Request("new", true)));
        Assert.Equal(["fork", "new"], log);
    }

    private LoadFileArgs Request(string name, bool isSound) => new(Path, FileType.UncompressedBundle)
    {
        silent = !isSound,
        callback = holder =>
        {
            // An exception in a callback is caught and reported, so a failure here does not stop
            // the test directly. It does keep the name out of the log, and the comparison there
            // fails.
            Assert.Equal(isSound, holder!.loadedAssetBundle.Exists());
            log.Add(name);
        },
    };

    private TaskQueue Queue(string name)
    {
        var queue = new TaskQueue(name) { context = game.playground.permanent };
        // Otherwise adding a task could already run it, and the order set by the tests would be
        // lost.
        queue.Settings.allowSync = false;
        return queue;
    }
}
