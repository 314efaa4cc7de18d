/*
 * Plays small made-up clips on a three-node figure and reads the pose back from one coordinate.
 * Most tests call Advance, which moves the animator alone by a given time; those about triggers,
 * root motion, culling and events step the whole host, because these depend on the frame. The
 * clips' places, lengths and root speeds are chosen so that each mix of them gives a number that
 * can be worked out by hand. The controller is wrapped in an override controller, so a test can
 * exchange a clip while it is playing.
 */
using System.Numerics;

namespace Quarn.Engine.Tests.Animation;

/// <summary>The clips move the node "arm" to the right, so its X tells what is shown.</summary>
public sealed class AnimatorTests : IDisposable
{
    /// <summary>
    /// The host has to run before any object is made, and initializers run in the order written.
    /// </summary>
    private readonly HeadlessHost host = TestHost.Start();
    private readonly SceneObject figure = new("Figure");
    private readonly OverrideController controller;
    private readonly Animator animator;
    /// <summary>
    /// Not readonly, because one test destroys the node and puts another in its place.
    /// </summary>
    private Transform arm;

    public AnimatorTests()
    {
        arm = new SceneObject("arm", new SceneObject("body", figure.Transform).Transform).Transform;
        // "ramp" tells the time by its place, 10 per second, and stops at its end. "run" and
        // "walk" hold still but have a root speed, which also makes them loop.
        AnimationClip[] clips = [Clip("zero", 2, 0, 0), Clip("ten", 1, 10, 10), Clip("ramp", 1, 0, 10), Clip("run", 2, 4, 4, rootSpeed: 3), Clip("walk", 1, 1, 1, rootSpeed: 1)];
        // The numbers after the state names index the clips, so the blend goes from "zero" through
        // "walk" to "run". "zero" comes first and is the state the animator starts in. The
        // transition's 0.5 is in seconds, unlike the share that CrossFade takes.
        ControllerState[] states =
        [
            .. clips.Select((clip, i) => new ControllerState(clip.Name, i)),
            new("blend", "Speed", new BlendPoint(0, 0), new BlendPoint(4, 0.5f, Optional: true), new BlendPoint(3, 1)),
        ];
        controller = new OverrideController(new AnimatorController(clips, new ControllerLayer(states) { Transitions = [new("jump", "ten", 0.5f)] }));
        animator = figure.AddComponent<Animator>(added => added.Controller = controller);
    }

    /// <summary>
    /// Rounding hides float noise, so the tests can compare exactly.
    /// </summary>
    private float Shown => MathF.Round(arm.LocalPosition.X, 3);

    public void Dispose() => host.Dispose();

    // "name" plays, "name/share" fades, a number lets so many seconds pass. The state that is left first lasts 2 seconds.
    [Theory]
    [InlineData("ten/0.5 0.25", 2.5f)]
    [InlineData("ten/0.5 1", 10)]
    [InlineData("ten/2 1", 2.5f)]
    [InlineData("ten/0.5 0.5 zero/1 0", 5)]
    [InlineData("ten/0.5 0.5 zero/1 0.5", 2.5f)]
    [InlineData("ramp 0.5 ramp/0.4 0.2", 4.5f)]
    [InlineData("ramp 0.3 nothing/0.1 nothing 0.2", 5)]
    [InlineData("ramp 7", 10)]
    [InlineData("ten/0.5 0.5 ramp 0", 0)]
    public void FadesBeginWithWhatIsShownAndLastAShareOfTheStateThatIsLeft(string steps, float shown)
    {
        // In "ramp 0.5 ramp/0.4 0.2" the old ramp stands at 5 and runs on to 7 during the fade,
        // while the new one reaches 2. Halfway through the 0.4 seconds the mix is 4.5. An unknown
        // state name changes nothing.
        foreach (string[] step in steps.Split(' ').Select(step => step.Split('/')))
        {
            if (char.IsDigit(step[0][0]))
                animator.Advance(Number(step[0]));
            else if (step.Length == 2)
                animator.CrossFade(step[0], Number(step[1]));
            else
                animator.Play(step[0]);
        }

        // For "ten/0.5 0.25" the fade lasts 0.5 of 2 seconds, so a quarter of it has passed and
        // 2.5 is shown. A fade begun during another starts at the 5 shown by then, and Play ends a
        // fade at once.
        Assert.Equal(shown, Shown);
    }

    [Theory]
    [InlineData(0.25f, false, 0.5f, 0.5f)]
    [InlineData(0.75f, false, 2.5f, 2)]
    [InlineData(7, false, 4, 3)]
    [InlineData(0.5f, true, 2, 1.5f)]
    public void AParameterBlendsPoseAndRootSpeed(float value, bool walksAsItRuns, float shown, float distance)
    {
        // Walk and run now share a clip, and the optional point drops out. At 0.5 the blend is
        // then half "zero" and half "run", 2 and 1.5, where the kept point would give 4 and 3. A
        // value of 7 is held at the last point.
        if (walksAsItRuns)
            controller["walk"] = controller["run"];
        animator.ApplyRootMotion = true;
        animator.SetFloat("Speed", value);
        animator.Play("blend");
        animator.Advance(1);
        // At 0.75 walk and run count half each: the place is (1 + 4) / 2 and the distance after
        // one second (1 + 3) / 2.
        Assert.Equal((shown, distance), (Shown, figure.Transform.Position.Z));
    }

    [Fact]
    public void AStateGoesOnAtTheSameShareWithAnotherClipAndWithOtherNodes()
    {
        animator.Play("ramp");
        animator.Advance(0.5f);
        // The state stands at half, and one second of the new four-second clip adds a quarter, so
        // 75 of 100 is shown.
        controller["ramp"] = Clip("slow", 4, 0, 100);
        animator.Advance(1);
        Assert.Equal(75, Shown);

        // The node that stays must not take its moved place for its place at rest.
        animator.Rebind();
        animator.Advance(0);
        Assert.Equal(75, Shown);

        EngineObject.Destroy(arm.SceneObject);
        arm = new SceneObject("arm", figure.Transform).Transform;
        // Set before Rebind, which takes this as the place at rest; clip offsets are added to it.
        arm.LocalPosition = Vector3.UnitX;
        animator.Rebind();
        // Null brings back the clip of the wrapped controller. The share is still 0.75, so 7.5 is
        // added to the resting 1.
        controller["ramp"] = null;
        animator.Advance(0);
        Assert.Equal(8.5f, Shown);
    }

    [Fact]
    public void AHigherLayerReplacesOnlyWhatItsClipsMove()
    {
        var both = new AnimationClip("both", 1, false, 0, Track("arm", 10), Track("body", 2));
        animator.Controller = new AnimatorController([both, Clip("wave", 1, 20, 20)], new ControllerLayer(new ControllerState("both", 0)), new ControllerLayer(new ControllerState("wave", 1)));
        animator.SetLayerWeight(1, 0.25f);
        animator.Advance(0);
        // The arm goes a quarter of the way from 10 to 20. The upper clip has no track for the
        // body, which keeps the lower layer's 2.
        Assert.Equal((12.5f, 2f), (Shown, arm.Parent!.LocalPosition.X));
    }

    [Fact]
    public void ATriggerLeadsToItsStateOnceAndAnUnusedOneEndsWithTheFrame()
    {
        animator.SetTrigger("jump");
        animator.SetTrigger("unused");
        host.Step(seconds: 0.1f);
        // The transition takes 0.5 seconds, so after 0.1 a fifth of the way to 10 is done. Both
        // triggers are gone after one frame, whether used or not.
        Assert.Equal((2f, false, false), (Shown, animator.GetTrigger("jump"), animator.GetTrigger("unused")));
        host.Step(4, seconds: 0.1f);
        Assert.Equal(10, Shown);
    }

    [Fact]
    public void RootMotionGoesToTheComponentThatWantsItButNeverWhileTimeStands()
    {
        (figure.Transform.EulerAngles, figure.Transform.LocalScale) = (new Vector3(0, 90, 0), new Vector3(2));
        (animator.ApplyRootMotion, animator.Speed) = (true, 0.5f);
        animator.Play("run");
        var listener = figure.AddComponent<Listener>();
        host.Step(seconds: 0.1f);
        Time.Scale = 0;
        host.Step(5);
        // The distance is 3 * 0.5 * 0.1 = 0.15, doubled by the scale, and the turn of 90 degrees
        // points it along X. Single also shows that the five frames with time standing still sent
        // nothing.
        Assert.Equal(0.3f, Assert.Single(listener.Roots).X, 4);
        // The listener takes over the motion and only records it, so the animator itself must not
        // move the figure.
        Assert.Equal(Vector3.Zero, figure.Transform.Position);
    }

    [Theory]
    [InlineData(AnimatorCulling.Always, -10, true, true)]
    [InlineData(AnimatorCulling.Pose, -10, false, true)]
    [InlineData(AnimatorCulling.Everything, -10, false, false)]
    [InlineData(AnimatorCulling.Everything, 100, true, true)]
    [InlineData(AnimatorCulling.Everything, null, true, true)]
    public void WhatNoCameraSeesIsLeftOutAsFarAsAskedFor(AnimatorCulling culling, int? aheadOfCamera, bool isPosed, bool hasMoved)
    {
        // The renderer gives the camera something to see; visibility is judged by it.
        arm.SceneObject.AddComponent<MeshRenderer>();
        // A distance of -10 puts the camera past the figure and looking away from it. With no
        // camera at all, nothing is left out.
        if (aheadOfCamera is { } distance)
            new SceneObject("Camera").AddComponent<Camera>().Transform.Position = new Vector3(0, 0, -distance);
        (animator.ApplyRootMotion, animator.Culling) = (true, culling);
        animator.Play("run");
        host.Step();
        Assert.Equal((isPosed, hasMoved), (Shown != 0, figure.Transform.Position.Z != 0));
    }

    [Fact]
    public void EventsComeOnceALapFromTheClipThatCountsMost()
    {
        var listener = figure.AddComponent<Listener>();
        // Event times are seconds within the clip. At 3.9 seconds the two-second lap has passed 0,
        // 1, 2 and 3, hence two full pairs.
        controller["run"]!.Events = [new("left", 0), new("right", 1)];
        controller["ramp"]!.Events = [new("early", 0.1f), new("end", 1)];
        animator.Play("run");
        host.Step(39, seconds: 0.1f);
        Assert.Equal("left right left right", string.Join(' ', listener.Events));

        listener.Events.Clear();
        animator.CrossFade("ramp", 0.4f);
        host.Step(30, seconds: 0.1f);
        // The fade lasts 0.4 of 2 seconds. At 4.0 "run" still counts most, so its "left" comes and
        // the ramp's "early" is dropped. By the time "end" is due the ramp has taken over, and
        // "run" is gone before its next "right".
        Assert.Equal("left end", string.Join(' ', listener.Events));
    }

    [Theory]
    [InlineData(true, 1)]
    [InlineData(false, 0)]
    public void AnEventThatNobodyTakesIsAnErrorUnlessItNeedsNoReceiver(bool needsReceiver, int errors)
    {
        // The event lies at the very start of a clip that does not loop, so it is due once in the
        // three frames.
        controller["zero"]!.Events = [new("lonely", 0, needsReceiver)];
        host.Step(3);
        Assert.Equal(errors, EngineConsole.RecentLines().Count(line => line.Kind == LogKind.Error && line.Text.Contains("lonely")));
    }

    [Fact]
    public void PlayingAndFadingAllocateNothing()
    {
        animator.Culling = AnimatorCulling.Pose;
        // The first run creates whatever is made only once, so the measured run sees just the
        // steady state.
        Fade();
        Assert.Equal(0, Garbage.Of(Fade));

        void Fade()
        {
            for (int frame = 0; frame < 3000; frame++)
            {
                // Each frame starts a new fade long before the last has ended, so the path for
                // interrupted fades is measured too.
                animator.CrossFade(frame % 2 == 0 ? "blend" : "ramp", 0.2f);
                Animator.RunAll();
                animator.Advance(0.02f);
            }
        }
    }

    [Fact]
    public void AControllerPlaysTheSameFromItsFileAndNoCutOfTheFileLoads()
    {
        // Set before writing, since the file must carry the events along with the poses.
        controller["ten"]!.Events = [new("contact", 0.25f, NeedsReceiver: false)];
        byte[] file = ControllerFile.Write(controller);
        animator.Controller = Load(file);
        Assert.Equal(controller["ten"]!.Events, animator.Controller!.Clips.Single(clip => clip.Name == "ten").Events);
        animator.SetFloat("Speed", 0.75f);
        animator.Play("blend");
        animator.SetTrigger("jump");
        animator.Advance(0.25f);
        // The blend gives 2.5 at 0.75, and the half-finished transition to 10 makes it (2.5 + 10)
        // / 2.
        Assert.Equal(6.25f, Shown);

        // Cuts at 0, 7, 14 and so on must give null, not an exception or half a controller. The
        // full length is left out, as it does load.
        for (int length = 0; length < file.Length; length += 7)
            Assert.Null(Load(file[..length]));

        static AnimatorController? Load(byte[] content)
        {
            // The content goes through a real bundle, so the loader is found by the file extension
            // just as for a shipped asset.
            using var writer = new AssetBundleWriter();
            writer.Add("figure" + ControllerFile.Extension, content);
            return AssetBundle.Open(writer.ToBytes())!.Load<AnimatorController>("figure");
        }
    }

    private static float Number(string text) => float.Parse(text, System.Globalization.CultureInfo.InvariantCulture);

    /// <summary>
    /// One place holds the node still and two make it move from the first to the second. Offsets
    /// are relative to the node's place at rest.
    /// </summary>
    private static ClipTrack Track(string node, params float[] places) => new(node, [.. places.Select(x => NodePose.Rest with { Offset = new Vector3(x, 0, 0) })]);

    private static AnimationClip Clip(string name, float length, float from, float to, float rootSpeed = 0) =>
        new(name, length, loops: rootSpeed > 0, rootSpeed, Track("arm", from, to));

    private sealed class Listener : Component, IClipEventReceiver
    {
        public List<Vector3> Roots { get; } = [];

        public List<string> Events { get; } = [];

        public bool Receive(string name)
        {
            Events.Add(name);
            // True marks the event as taken; otherwise one that needs a receiver would be logged
            // as an error.
            return true;
        }

        /// <summary>
        /// Overriding this hook makes the component responsible for the motion. It stores the
        /// position offered and applies nothing.
        /// </summary>
        protected internal override void OnRootMotion() => Roots.Add(SceneObject.GetComponent<Animator>()!.RootPosition);
    }
}
