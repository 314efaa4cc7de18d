/*
 * Checks the order in which task queues start, finish, dispose and report their tasks, including
 * failures, clearing, disposal and parallel lanes. Most tests share one queue, whose completion
 * events the constructor records as text in the calls list. The helper tasks either end inside
 * their start, fail, or wait until the test calls End, so the test decides when the queue moves
 * on. Expected lists are compared as a whole, which also catches events that come twice.
 */
using ObrelEngine.Infrastructure;

namespace Quarn.Client.Tests.Core;

public sealed class TaskQueueTests : IDisposable
{
    private readonly Reports reports = new();
    private readonly TaskQueue queue = new();
    private readonly List<string> calls = [];

    public TaskQueueTests()
    {
        // The text uses the task's ToString, which is why the helper tasks return their names
        // there.
        queue.TaskCompleted += task => calls.Add($"{task} completed");
        queue.AllTasksCompleted += () => calls.Add("all completed");
    }

    public void Dispose() => reports.Dispose();

    [Fact]
    public void TheInstantQueueRunsATaskInsideAddBetweenItsEvents()
    {
        using var instant = new InstantQueue();
        instant.TaskAdded += _ => calls.Add("added");
        instant.TaskCompleted += _ => calls.Add("completed");
        instant.AllTasksCompleted += () => calls.Add("all completed");
        instant.Add(() => calls.Add("ran"));
        Assert.Equal(["added", "ran", "completed", "all completed"], calls);
    }

    [Fact]
    public void TasksThatEndInsideTheirStartRunWithinOneUpdate()
    {
        // Without this, Add would run the tasks on the spot. Now they wait for Update, which works
        // through all three in one call.
        queue.Settings.allowSync = false;
        queue.Add(new Ends("1"));
        queue.Add(new Ends("2"));
        // The second argument puts the task at the front, so "0" runs before the two added
        // earlier.
        queue.Add(new Ends("0"), true);
        Assert.Empty(calls);

        queue.Update();

        Assert.Equal(["0 completed", "1 completed", "2 completed", "all completed"], calls);
    }

    [Fact]
    public void ATaskStartsWhenTheOneBeforeItHasEnded()
    {
        var first = new Waits("first");
        var second = new Waits("second");
        queue.Add(first);
        queue.Add(second);
        // Goes ahead of second but does not interrupt first, which is already running.
        queue.Add(new Ends("urgent"), true);
        Assert.True(first.Started && !second.Started && queue.Busy);

        first.End();
        // Ending first runs urgent to its end and starts second, all within this one call. The
        // queue also disposes the task that has ended.
        Assert.True(second.Started && first.Disposed);
        second.End();

        Assert.Equal(["first completed", "urgent completed", "second completed", "all completed"], calls);
        Assert.False(queue.Busy);
    }

    [Fact]
    public void AFailingTaskCountsAsCompletedOnce()
    {
        // Holds the tasks back, so that one Update meets both failures and has to carry on past
        // them.
        queue.Settings.startOnAdd = false;
        queue.Add(new Fails("body"));
        queue.Add(new FailsInStart("start"));
        queue.Add(new Ends("next"));

        queue.Update();

        Assert.Equal(["body completed", "start completed", "next completed", "all completed"], calls);
        // Three reports come from two failing tasks, because the first two of them both concern
        // the task "body".
        Assert.Equal(Enumerable.Repeat(ExcMap.TASK_ERROR, 3), reports.Keys);
        Assert.Equal("body", reports.All[0].title);
        Assert.Equal("Unable to start task body /exception: no body", reports.All[1].data);
    }

    [Fact]
    public void TasksAddedFromACompletionRunToo()
    {
        var added = false;
        queue.TaskCompleted += _ =>
        {
            if (!added)
                queue.Add(new Ends("added"));
            // Set only after Add has returned. If Add ran the new task right there, its completion
            // would find the flag still false and add another one.
            added = true;
        };

        queue.Add(new Ends("first"));

        Assert.Equal(["first completed", "added completed", "all completed"], calls);
    }

    [Fact]
    public void AClearedQueueForgetsItsRunningTaskAndGoesOn()
    {
        var running = new Waits("running");
        var waiting = new Waits("waiting");
        queue.Add(running);
        queue.Add(waiting);

        queue.Clear();
        Assert.True(running.Disposed && waiting.Disposed && !waiting.Started);

        // Clear has cut the queue off from this task, so its late end is neither recorded nor
        // taken for the end of a newer one.
        running.End();
        queue.Add(new Ends("new"));
        Assert.Equal(["new completed", "all completed"], calls);
    }

    /// <summary>The listener hears of the end before the queue does.</summary>
    [Fact]
    public void AListenerOfTheRunningTaskCanReplaceAllTasks()
    {
        Waits running = new("running"), next = new("next"), last = new("last");
        // Subscribed before the task is added, and therefore called before the queue's own
        // handler. By then next is already running, and the old task's end must not be mistaken
        // for its end, or last would start too early.
        running.Completed += _ =>
        {
            queue.Clear();
            queue.Add(next);
            queue.Add(last);
        };
        queue.Add(running);
        running.End();
        Assert.True(next.Started && !last.Started);
        next.End();
        last.End();
        Assert.Equal(["next completed", "last completed", "all completed"], calls);
    }

    /// <summary>
    /// The task is not lost: it is started, but its end raises no event of the queue. The attempt
    /// is reported.
    /// </summary>
    [Fact]
    public void ADisposedQueueStartsALateTaskWithoutWatchingIt()
    {
        queue.Dispose();
        var late = new Waits("late");

        queue.Add(late);
        late.End();

        Assert.True(late.Started);
        Assert.Empty(calls);
        Assert.Equal("Attempt to add task to disposed queue", Assert.Single(reports.All).title);
    }

    [Fact]
    public void ATaskThatAnotherQueueFinishedIsNotStartedAgain()
    {
        var shared = new Waits("shared");
        var other = new TaskQueue();
        var blocker = new Waits("blocker");
        other.Add(blocker);
        other.Add(shared);
        // This queue is idle and starts the task at once, while it still waits behind blocker in
        // the other queue.
        queue.Add(shared);
        shared.End();
        var ended = false;
        other.AllTasksCompleted += () => ended = true;

        blocker.End();

        Assert.True(ended);
        // When the other queue reaches the task, it is already finished. It is passed over, and
        // that queue still runs dry.
        Assert.Equal(1, shared.Starts);
    }

    [Fact]
    public void AQueueIsATaskThatEndsWhenItHasRunDry()
    {
        var task = new Waits("task");
        var ends = 0;
        // A wrong sender adds 100, so the count also checks that the queue passes itself.
        queue.Completed += ended => ends += ReferenceEquals(ended, queue) ? 1 : 100;
        // An empty queue has nothing to wait for and completes inside Start. With a task waiting,
        // the second Start completes only when that task ends.
        queue.Start();
        Assert.Equal(1, ends);

        queue.Add(task);
        queue.Start();
        Assert.Equal(1, ends);
        task.End();
        Assert.Equal(2, ends);
    }

    [Fact]
    public void LoadTasksAreAnnouncedToTheContextAndItsAncestors()
    {
        using var root = new Context("Eternal", null);
        var announced = new List<ILoadTask?>();
        // The event carries its task in a static field, so it is read while the event is being
        // told.
        root.events.Subscribe<NewLoadTaskEvent>(() => announced.Add(NewLoadTaskEvent.task));
        var child = new Context("Permanent", root);
        queue.context = child;

        var task = new LoadTask();
        queue.Add(task);
        // The queue and the fork each announce the task, hence two entries, and both reach the
        // root although they work on the child context.
        new ForkHelper(child).Add(task);

        Assert.Equal([task, task], announced);
        Assert.Same(child, task.context);
    }

    [Fact]
    public void AParallelQueueThatIsPolledStartsItsLastTaskToo()
    {
        // Two lanes for three tasks: one lane has to take a second task while it is only driven by
        // Update. Five rounds leave enough time for it.
        var parallel = new ParallelQueue(2);
        var (ran, ended) = (0, 0);
        parallel.AllTasksCompleted += () => ended++;
        for (var i = 0; i < 3; i++)
            parallel.Add(() => ran++);
        for (var frame = 0; frame < 5; frame++)
            parallel.Update();
        Assert.Equal((3, 1), (ran, ended));
    }

    [Fact]
    public void LanesShareTheTasksOfAParallelQueue()
    {
        var parallel = new ParallelQueue(2);
        parallel.Settings.allowSync = true;
        var ended = 0;
        parallel.AllTasksCompleted += () => ended++;
        var tasks = Enumerable.Range(0, 4).Select(i => new Waits(i.ToString())).ToArray();
        foreach (var task in tasks)
            parallel.Add(task);
        Assert.Equal([true, true, false, false], tasks.Select(task => task.Started));

        // The free lane takes task 2 while task 0 still holds the other. After 2 and 3 have ended
        // as well, the queue still has work because of task 0.
        tasks[1].End();
        Assert.Equal([true, true, true, false], tasks.Select(task => task.Started));
        tasks[2].End();
        tasks[3].End();
        Assert.True(parallel.HasWork && ended == 0);
        tasks[0].End();
        Assert.True(!parallel.HasWork && ended == 1);
    }

    /// <summary>
    /// Does nothing. The ILoadTask interface is what gets it announced.
    /// </summary>
    private sealed class LoadTask : SyncTask, ILoadTask
    {
        public override void Body()
        {
        }
    }
}
