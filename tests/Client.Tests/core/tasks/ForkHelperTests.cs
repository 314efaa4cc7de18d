/*
 * Checks that a ForkHelper calls back once, when the tasks added to it have ended, whether they
 * succeed, fail or were already over. Each test adds tasks, passes a callback to Finalize and ends
 * the waiting tasks by hand, while the finished field counts the callbacks.
 */
using ObrelEngine.Infrastructure;

namespace Quarn.Client.Tests.Core;

public sealed class ForkHelperTests : IDisposable
{
    private readonly Reports reports = new();
    private readonly Context context = new("Eternal", null);
    private readonly ForkHelper fork;
    private int finished;

    public ForkHelperTests() => fork = new ForkHelper(context);

    public void Dispose()
    {
        // ItsCallbacksEndWithItsContext has already disposed the context, so this may be the
        // second call for it.
        context.Dispose();
        reports.Dispose();
    }

    [Fact]
    public void ItCallsBackWhenTheLastTaskHasEnded()
    {
        var first = new Waits("first");
        var second = new Waits("second");
        fork.Add(first);
        fork.Add(second);
        // This task is over before Add returns, so it must not be waited for.
        fork.Add(new Ends("at once"));
        fork.Finalize(() => finished++);

        // The tasks end in reverse order, which shows that the fork counts them and does not wait
        // for the last one added.
        second.End();
        Assert.Equal(0, finished);
        first.End();
        Assert.Equal(1, finished);

        // A finished task means nothing to the fork any more.
        first.End();
        // Neither ending the task again nor adding it again, now that it is completed, may bring a
        // second callback.
        fork.Add(first);
        Assert.Equal(1, finished);
    }

    [Fact]
    public void ItCallsBackAtOnceWhenNothingRuns()
    {
        // Nothing is left to end later, so Finalize itself has to make the call.
        fork.Add(new Ends("at once"));
        fork.Finalize(() => finished++);
        Assert.Equal(1, finished);
    }

    [Fact]
    public void AFailingTaskDoesNotHoldTheForkUp()
    {
        var completed = new List<string?>();
        fork.TaskCompleted += task => completed.Add(task.ToString());
        var other = new Waits("other");
        fork.Add(other);
        fork.Add(new Fails("body"));
        fork.Add(new FailsInStart("start"));
        fork.Finalize(() => finished++);

        other.End();

        Assert.Equal(1, finished);
        // The failing tasks count as completed as soon as they are added, and so come before
        // "other", which was added first.
        Assert.Equal(["body", "start", "other"], completed);
        Assert.Equal(Enumerable.Repeat(ExcMap.TASK_ERROR, 3), reports.Keys);
    }

    [Fact]
    public void ItsCallbacksEndWithItsContext()
    {
        var task = new Waits("task");
        fork.Add(task);
        fork.Finalize(() => finished++);

        // The task ends after the context is gone, so the callback that Finalize took is dropped.
        context.Dispose();
        task.End();

        Assert.Equal(0, finished);
    }
}
