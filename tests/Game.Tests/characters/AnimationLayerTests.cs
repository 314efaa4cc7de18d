/*
 * Plays clips on a one-armed figure in a headless game and reads the arm's position to see which
 * clip, or which blend of two, is on show. The constructor links the states controller, the holder
 * and the animator and appends a first bundle: idle 1, run 2, hit 3, attack1 4, attack2 5. Tests
 * then append more bundles or play requests, and step the game, since nothing moves between steps.
 * Animation events and callbacks gather in one list, whose order is checked too.
 */
using System.Numerics;
using AnimationsModule;
using ObrelBundles;
using ObrelEngine.Infrastructure;
using ObrelEngine.Infrastructure.FileSystem;

namespace Quarn.Game.Tests.Characters;

/// <summary>Each clip lasts a second and holds the node "arm" at its own number, so X tells which one is shown.</summary>
public sealed class AnimationLayerTests : IDisposable
{
    private readonly FigureRun run = new();
    private readonly SceneObject figure = new("Figure");
    private readonly AnimatorOverrideStatesController states;
    private readonly AnimatorHolder holder;
    private readonly Transform arm;
    private readonly List<string> heard = [];

    public AnimationLayerTests()
    {
        // The arm hangs under the figure by the name that the clip tracks use, so they can move
        // it.
        arm = new SceneObject("arm", figure.Transform).Transform;
        states = new AnimatorOverrideStatesController(run.Context, AnimatorControllerType.Dynamic);
        states.OnAnimationEvent += heard.Add;
        holder = new AnimatorHolder(run.Context);
        holder.model.fallbackToIdle = true;
        holder.SetAnimator(new EngineAnimator(figure.AddComponent<Animator>()));
        states.AddAnimator(holder);
        Append(Bundle("idle", "run", "hit", "attack1", "attack2"));
    }

    /// <summary>
    /// Rounding removes the small float errors of a blend, so that tests can compare with whole
    /// numbers.
    /// </summary>
    private float Shown => MathF.Round(arm.LocalPosition.X, 2);

    public void Dispose() => run.Dispose();

    [Fact]
    public void AFigureStandsRunsStrikesAndStandsAgain()
    {
        Assert.Equal(1, ShownAfter(0.1f));
        holder.SetWalkSpeed(2.4f);
        // A value between 1 and 2 is a fade from idle to run that is still under way.
        Assert.InRange(ShownAfter(0.1f), 1.1f, 1.9f);
        Assert.Equal(2, ShownAfter(0.2f));
        holder.SetWalkSpeed(0);
        Assert.Equal(1, ShownAfter(0.1f));

        Assert.True(states.Play(new AnimationArgs { stateName = "Hit", allowIdleFallback = true }));
        // The clip is over after 1 second, but its last pose still stands at 1.05; only then does
        // the fade back to idle begin.
        Assert.Equal(3, ShownAfter(1.05f));
        Assert.InRange(ShownAfter(0.2f), 1.1f, 2.9f);
        Assert.Equal(1, ShownAfter(0.3f));
        Assert.False(states.Play("dance"));
    }

    [Fact]
    public void ThirtyClipsShareTwentySixSlotsAndASecondBundleTakesThemOver()
    {
        Append(Bundle([.. Enumerable.Range(1, 30).Select(number => $"pose {number}.")]));
        // Slots count from 0, so the 26th clip sits in empty025. Clips 27 to 30 get none: playing
        // "pose 27." is accepted, yet the arm stays at 26.
        Assert.Equal("pose 26.", states.ReadClip("empty025")!.Name);
        Assert.False(states.Play("hit"));
        states.Play("pose 26.");
        Assert.Equal(26, ShownAfter(0.1f));
        Assert.True(states.Play("pose 27."));
        Assert.Equal(26, ShownAfter(0.1f));
    }

    [Fact]
    public void AClipThatIsStillInAFreedSlotIsNotWrittenOver()
    {
        // The new bundle brings along the very clip that empty00 holds. Were "hit" written into
        // that slot, idle would show 7 instead of 1.
        Append(new AnimatorController([states.ReadClip("empty00")!, Clip("hit", 7)]));
        states.Play("idle");
        Assert.Equal(1, ShownAfter(0.1f));
    }

    [Fact]
    public void TheOldestSupplementGivesWayWhenTheSlotsRunOutAndAllDoToAnActualBundle()
    {
        // The first bundle's 5 clips and two supplements of 10 fill 25 of 26 slots. The third
        // supplement needs 10 more, so "wave", the oldest, goes, while "hit" from the default
        // bundle stays.
        foreach (string name in (string[])["wave", "bow", "nod"])
            Append(Bundle([.. Enumerable.Range(1, 10).Select(number => $"{name} {number}.")]), AnimatorLayerHolderType.Supplement);
        Assert.Equal((false, true, true), (states.Play("wave"), states.Play("bow"), states.Play("hit")));
        states.Play("nod 10.");
        Assert.Equal(10, ShownAfter(0.1f));

        Append(Bundle("salute"), AnimatorLayerHolderType.Actual);
        Assert.Equal((false, true, true), (states.Play("nod"), states.Play("salute"), states.Play("hit")));
    }

    [Fact]
    public void AClipFadesIntoItself()
    {
        var ramp = new ClipTrack("arm", NodePose.Rest, NodePose.Rest with { Offset = new Vector3(10, 0, 0) });
        Append(new AnimatorController([new AnimationClip("hit", 1, false, 0, ramp)]));
        states.Play("hit");
        run.StepSeconds(0.5f);
        states.Play("hit", transitionDuration: 0.4f);
        // After 0.5 seconds the ramp is at 5. Another 0.2 seconds bring the old run to 7 and the
        // new one to 2, and halfway through the fade of 0.4 the arm is at 4.5. An old run that
        // stood still would give 3.5.
        Assert.Equal(4.5f, ShownAfter(0.2f));
    }

    [Fact]
    public void VariantsTakeTurnsAlsoUnderATagThatOnlyStandsInForTheirs()
    {
        float[] shown = [.. Enumerable.Range(0, 4).Select(_ => states.Play("QuickMelee") ? ShownAfter(0.1f) : 0)];
        // Each pair of plays must show both attacks, but either may come first, hence the sorting
        // within pairs. An index picks the variant directly, counts from 1 and may repeat.
        Assert.Equal([4, 5, 4, 5], shown.Chunk(2).SelectMany(turn => turn.Order()));
        Assert.Equal([5, 5, 4], new[] { 2, 2, 1 }.Select(index => states.Play(new AnimationArgs { stateName = "attack", index = index }) ? ShownAfter(0.1f) : 0));
    }

    /// <summary>
    /// The clip lasts 1 second. A longer duration counts only with allowSlowerSpeed, and then the
    /// speed stays 1; fitting 1 second into 0.5 doubles the speed.
    /// </summary>
    [Theory]
    [InlineData(null, false, false, 1, 1)]
    [InlineData(3f, false, false, 1, 1)]
    [InlineData(3f, true, false, 3, 1)]
    [InlineData(0.5f, false, true, 0.5f, 2)]
    public void ARequestCallsBackWhenItsTimeIsOverWhichStandsWithTheGame(float? duration, bool allowSlower, bool fitsSpeed, float seconds, float speed)
    {
        var request = new AnimationArgs { stateName = "hit", duration = duration, allowSlowerSpeed = allowSlower, autoAdjustSpeedByDuration = fitsSpeed };
        request.AddCallback(() => heard.Add("end"));
        states.Play(request);
        Assert.Equal(speed, holder.GetAnimator()!.speed);
        // Stops 0.05 seconds before the end. Two seconds of steps at scale 0 must not bring the
        // callback, and 0.1 seconds of running time must.
        run.StepSeconds(seconds - 0.05f);
        Time.Scale = 0;
        run.StepSeconds(2);
        Assert.Equal(["contact hit"], heard);
        Time.Scale = 1;
        run.StepSeconds(0.1f);
        Assert.Equal(["contact hit", "end"], heard);
    }

    [Fact]
    public void ALoopIsPlayedAgainButHeardOnlyOnce()
    {
        var request = new AnimationArgs { stateName = "hit", loop = true };
        request.AddCallback(() => heard.Add("end"));
        states.Play(request);
        run.StepSeconds(3.5f);
        Assert.True(holder.IsClipInProgress(out _));
        Assert.Equal(["contact hit"], heard);
    }

    [Fact]
    public void ALoopOfAnIdleClipRunsToItsEndBeforeItBeginsAgain()
    {
        var ramp = new ClipTrack("arm", NodePose.Rest, NodePose.Rest with { Offset = new Vector3(10, 0, 0) });
        Append(new AnimatorController([new AnimationClip("idle", 1, false, 0, ramp)]));
        states.Play(new AnimationArgs { stateName = "idle", loop = true });
        Assert.Equal(5, ShownAfter(0.5f), 0.4f);
        // One second later the ramp is at 5 again, so it has run through once; a clip held at its
        // end would show 10. The tolerance covers about two frames of 10 / 60 each.
        Assert.Equal(5, ShownAfter(1), 0.4f);
    }

    [Fact]
    public void StepsAreReceivedOnlyWhileTheModelAsksForThem()
    {
        foreach (bool asks in (bool[])[true, false, true])
        {
            holder.model.useStepEventReciever = asks;
            // The changed flag is followed by Dirtify and two frames before the component is
            // looked for. The third round checks that it comes back after its removal.
            holder.Dirtify();
            run.Host.Step(2);
            Assert.Equal(asks, figure.GetComponent<AnimatorStepEventReciever>() is not null);
        }
    }

    [Fact]
    public void ATaskServesTheNextRequestOnlyAfterItsEndAndWithoutTheOldOnesEvents()
    {
        AnimationArgs first = new() { stateName = "hit", duration = 0.1f }, second = new() { stateName = "attack1" }, third = new() { stateName = "attack2" };
        var heardByThird = new List<string>();
        third.SubscribeEvents(heardByThird.Add);
        states.Play(first);
        // The second request starts while the first one's task is still reporting its end, so it
        // needs another task. By the third request the first task is free again.
        first.task!.Completed += _ => states.Play(second);
        run.StepSeconds(0.15f);
        states.Play(third);
        Assert.NotSame(first.task, second.task);
        Assert.Same(first.task, third.task);

        run.StepSeconds(3);
        Assert.Equal(["contact attack2"], heardByThird);
        // The requests follow each other faster than the contact at 0.4 seconds, yet each contact
        // is expected once, in the order of the requests.
        Assert.Equal(["contact hit", "contact attack1", "contact attack2"], heard);
    }

    [Fact]
    public void ARequestToAnAnimatorThatIsNotReadyIsDroppedAndItsQueueGoesOn()
    {
        var queue = new TaskQueue("Clips") { context = run.Context };
        var request = new AnimationArgs { stateName = "hit", queue = queue };
        request.AddCallback(() => heard.Add("end"));
        // An inactive figure makes the animator unready. The request's callback must stay silent,
        // but the queue must still reach "next".
        figure.SetActive(false);
        states.Play(request);
        queue.Add(() => heard.Add("next"));
        run.StepSeconds(2);
        Assert.True(request.Dropped);
        Assert.Equal(["next"], heard);
    }

    [Fact]
    public void AWalkSpeedThatChangesInAPauseCountsAfterIt()
    {
        holder.model.smoothSpeed = 0.1f;
        run.StepSeconds(0.1f);
        Time.Scale = 0;
        // Frames at scale 0 pass no game time, so the smoothed speed can't move in them; the new
        // walk speed must last until time runs again.
        run.Host.Step();
        holder.SetWalkSpeed(1);
        run.StepSeconds(0.1f);
        Time.Scale = 1;
        Assert.Equal(2, ShownAfter(1.5f));
    }

    [Fact]
    public void NewClipsTakeThePlaceOfAllThatAHolderKnew()
    {
        var clips = states.holders[0];
        // These lookups come before AddClips on purpose: an answer remembered from them would show
        // up in the checks after it.
        Assert.NotNull(clips.GetClipsByState("hit"));
        Assert.NotNull(clips.GetIndexedClipByState("attack", 1));
        Assert.Null(clips.GetClipsByState("dance"));
        clips.AddClips(Describe(Bundle("dance")));
        Assert.Null(clips.GetClipsByState("hit"));
        Assert.Null(clips.GetIndexedClipByState("attack", 1));
        Assert.Single(clips.GetClipsByState("dance")!);
    }

    [Fact]
    public void ComponentsOnARigPlayStatesAndHearSteps()
    {
        states.ReadClip("empty01")!.Events = [new("step", 0.2f), new("contact", 0.3f)];
        figure.AddComponent<AnimatorEventsReciever>().Step += () => heard.Add("step");
        figure.AddComponent<AnimatorStepEventReciever>().Step += () => heard.Add("step receiver");
        figure.AddComponent<RuntimeAnimatorTrigger>().states = [new() { name = "State01", setOnce = true }];
        // The arm at 3 shows that the trigger's State01 plays the hit clip. The step reaches both
        // receivers once, and the contact, which none of them takes, must cause no error.
        Assert.Equal(3, ShownAfter(2));
        Assert.Equal(["step", "step receiver"], heard);
        Assert.Empty(GameRun.Errors());
    }

    private static AnimationClip Clip(string name, int number) =>
        new(name, 1, loops: name is "idle" or "run", 0, new ClipTrack("arm", NodePose.Rest with { Offset = new Vector3(number, 0, 0) }));

    /// <summary>
    /// A clip's number is its place in the list, counted from 1, so the order of names decides what
    /// the tests expect.
    /// </summary>
    private static AnimatorController Bundle(params string[] names) => new(names.Select((name, i) => Clip(name, i + 1)));

    /// <summary>
    /// States point to clips by index, so both lists must keep the bundle's order. Each clip gets
    /// one event at 0.4, named after it.
    /// </summary>
    private static AnimatorData Describe(AnimatorController bundle) => new()
    {
        layers = [new() { states = [.. bundle.Clips.Select((clip, i) => new AnimatorStateData { name = clip.Name, clip = i })] }],
        clips = [.. bundle.Clips.Select(clip => new AnimatorClipDataEntry { name = clip.Name, duration = 1, events = [new() { name = "contact " + clip.Name, moment = 0.4f }] })],
    };

    private void Append(AnimatorController bundle, AnimatorLayerHolderType type = AnimatorLayerHolderType.Default)
    {
        // The holder needs its clips and their description before it joins the controller; both
        // steps are asserted, so a refused bundle fails here and not in a later check.
        var clips = new AnimatorLayerHolder(type) { file = new FileHolder(new LoadFileArgs(bundle.Clips[0].Name, FileType.UncompressedBundle)) };
        Assert.True(clips.SetData(bundle, Describe(bundle).ToJson()));
        Assert.True(states.AppendHolder(clips, allowOverrideRun: true));
    }

    private float ShownAfter(float seconds)
    {
        run.StepSeconds(seconds);
        return Shown;
    }
}
