/*
 * Checks what happens as frames pass: fixed steps, routines, awaited tasks and delayed
 * destruction, and that a settled scene allocates nothing. Each test gets its own headless host,
 * started by the field before the test's body and disposed after it. Time only moves when a test
 * calls host.Step, with a frame length it can choose, so counts and times can be worked out
 * beforehand.
 */
using System.Collections;

namespace Quarn.Engine.Tests.Frame;

public sealed class FrameTests : IDisposable
{
    private readonly HeadlessHost host = TestHost.Start();

    public void Dispose() => host.Dispose();

    [Fact]
    public void ASettledFrameAllocatesNothing()
    {
        for (int i = 0; i < 1000; i++)
        {
            var node = new SceneObject("node");
            node.AddComponent<Mover>();
            for (int j = 0; j < 10; j++)
                node.AddComponent<Idle>();
        }

        // The first 60 frames may still allocate, as the new components start; only the next 60
        // are measured.
        host.Step(60);
        Assert.Equal(0, Garbage.Of(() => host.Step(60)));
    }

    [Theory]
    [InlineData(1, 1 / 60f, 60, 60)]
    [InlineData(1, 0.0163f, 60, 58)] // a screen that is a little fast
    [InlineData(1, 1 / 30f, 10, 20)]
    [InlineData(1, 1 / 120f, 10, 5)]
    [InlineData(0.5f, 1 / 60f, 10, 5)]
    [InlineData(1, 2f, 1, 6)] // the rest is dropped
    [InlineData(0, 1 / 60f, 10, 0)]
    public void FixedStepsFollowScaledTime(float scale, float seconds, int frames, int steps)
    {
        Time.Scale = scale;
        int taken = 0;
        FrameLoop.Add(FrameStage.FixedUpdate, () => taken++);
        // A fixed step lasts 1/60 of a second of scaled time: 60 frames of 0.0163 are 0.978
        // seconds, or 58.68 steps, of which 58 are complete. One frame of 2 seconds would owe 120
        // but takes 6.
        host.Step(frames, seconds);
        Assert.Equal(steps, taken);
        // Dropped steps do not shorten the delta times: the frame of 2 seconds still reports 2.
        Assert.Equal((seconds, seconds * scale), (Time.UnscaledDeltaTime, Time.DeltaTime));
        Assert.Equal(frames * seconds, Time.UnscaledElapsed, 4);
    }

    [Fact]
    public void ARoutineMayDestroyItsObjectInItsFirstStep()
    {
        Idle brief = new SceneObject("brief").AddComponent<Idle>();
        int steps = 0;
        // StartRoutine runs the first step at once, so the object is gone before this call
        // returns.
        brief.StartRoutine(End());
        new SceneObject("other").AddComponent<Idle>().StartRoutine(Count());
        host.Step(2);
        // The first step stops at the yield without counting; each of the two frames then adds
        // one.
        Assert.Equal(2, steps);

        IEnumerator End()
        {
            EngineObject.DestroyNow(brief.SceneObject);
            yield return null;
        }

        IEnumerator Count()
        {
            for (; ; steps++)
                yield return null;
        }
    }

    [Fact]
    public void RoutinesTakeOneStepAFrameRestWithTheirObjectAndEndWithIt()
    {
        var node = new SceneObject("node");
        Idle owner = node.AddComponent<Idle>();
        var done = new TaskCompletionSource();
        var log = new List<int>();
        Routine routine = owner.StartRoutine(Steps());
        Assert.Equal([1], log);

        host.Step();
        Assert.Equal([1, 2], log);
        host.Step(3);
        Assert.Equal([1, 2], log);
        // The awaited task is done now, but the inactive object holds its routine back until it is
        // active again.
        done.SetResult();
        node.SetActive(false);
        host.Step(3);
        Assert.Equal([1, 2], log);
        node.SetActive(true);
        host.Step();
        Assert.Equal([1, 2, 3], log);
        // Destruction ends the routine at its last yield: the finally block logs 99, and 4 is
        // never logged.
        EngineObject.DestroyNow(node);
        Assert.Equal([1, 2, 3, 99], log);
        Assert.True(routine.IsDone);

        IEnumerator Steps()
        {
            try
            {
                log.Add(1);
                yield return null;
                log.Add(2);
                yield return done.Task;
                log.Add(3);
                yield return null;
                log.Add(4);
            }
            finally
            {
                log.Add(99);
            }
        }
    }

    [Fact]
    public void AwaitingGoesOnInALaterDeliveryOnTheMainThread()
    {
        var log = new List<string>();
        // Runs up to the first await and returns; the rest waits for a frame.
        _ = Work();
        Assert.Empty(log);
        host.Step();
        Assert.Equal(["1 True"], log);
        host.Step();
        // The second await begins during the delivery of frame 1 and must wait for frame 2, or
        // both lines would carry a 1.
        Assert.Equal(["1 True", "2 True"], log);

        async Task Work()
        {
            await Task.Yield();
            log.Add($"{Time.FrameCount} {MainThread.IsCurrent}");
            await Task.Yield();
            log.Add($"{Time.FrameCount} {MainThread.IsCurrent}");
        }
    }

    [Fact]
    public void DelayedDestructionWaitsInScaledTime()
    {
        var node = new SceneObject("node");
        EngineObject.Destroy(node, 0.5f);
        Time.Scale = 0.5f;
        // 9 frames of 0.1 at half speed are 0.45 seconds, short of 0.5; two more make 0.55. The
        // scale counts although it is set after the call to Destroy.
        host.Step(9, 0.1f);
        Assert.True(node.Exists());
        host.Step(2, 0.1f);
        Assert.False(node.Exists());
    }

    private sealed class Mover : Component
    {
        /// <summary>
        /// Moves its object in each frame, so the settled scene still has work to do.
        /// </summary>
        protected internal override void Update() => Transform.LocalPosition += System.Numerics.Vector3.UnitX * Time.DeltaTime;
    }

    private sealed class Idle : Component;
}
