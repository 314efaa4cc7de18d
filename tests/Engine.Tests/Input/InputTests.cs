/*
 * Checks how raw input events, queued through host.Input, are spread over frames and seen through
 * the static Input, Time and Screen classes. Each test queues events, calls host.Step to pass them
 * on, and then reads the result. When a second change of the same button, key or finger arrives
 * within one frame, it waits for a later one, so that short presses stay visible. xUnit makes a
 * new instance for each test, so each gets its own host.
 */
using System.Numerics;

namespace Quarn.Engine.Tests;

public sealed class InputTests : IDisposable
{
    private readonly HeadlessHost host = TestHost.Start();

    public void Dispose() => host.Dispose();

    [Fact]
    public void AClickWithinOneFrameIsHeldForOneFrameWhereItWasMade()
    {
        // Frame 1 shows the press and frame 2 the release, both at (10, 20). The later move may
        // not overtake the release, so it waits for frame 3, where the axis reads 90 - 10 = 80.
        host.Input.Pointer(new Vector2(10, 20));
        host.Input.Button(0, true);
        host.Input.Button(0, false);
        host.Input.Pointer(new Vector2(90, 80));

        host.Step();
        Assert.Equal((true, new Vector2(10, 20)), (Input.ButtonHeld(0), Input.PointerPosition));
        host.Step();
        Assert.Equal((false, new Vector2(10, 20)), (Input.ButtonHeld(0), Input.PointerPosition));
        host.Step();
        Assert.Equal((new Vector2(90, 80), 80f), (Input.PointerPosition, Input.Axis("Mouse X")));
        host.Step();
        Assert.Equal(0, Input.Axis("Mouse X"));
    }

    [Fact]
    public void ADoubleClickWithinOneFrameTakesFourFrames()
    {
        // Down, up, down, up: each event reverses the one before and needs a frame of its own, so
        // the fifth step finds nothing left.
        for (int i = 0; i < 4; i++)
            host.Input.Button(1, down: i % 2 == 0);
        var held = new List<bool>();
        for (int i = 0; i < 5; i++)
        {
            host.Step();
            held.Add(Input.ButtonHeld(1));
        }
        Assert.Equal([true, false, true, false, false], held);
    }

    [Fact]
    public void OfManyPressesWithinOneFrameTwoAreLeftAndWhatIsHeldIsHeld()
    {
        Change(place: 0, down: true);
        host.Step();
        Change(place: 0, down: false);
        for (int place = 1; place <= 20; place++)
        {
            Change(place, down: true);
            Change(place, down: false);
        }
        host.Input.Key(KeyCode.W, true);
        host.Input.Touch(1, TouchPhase.Began, Vector2.Zero);
        host.Input.Touch(1, TouchPhase.Moved, Vector2.One);

        var seen = new List<(bool, bool, int, float)>();
        // The state is read before each step, so the first entry is the press at place 0. Only a
        // flip of Return is noted, which skips frames that look alike. Of the twenty queued
        // presses, those at places 1 and 2 come through.
        for (int i = 0; i < 10; i++)
        {
            var now = (Input.KeyHeld(KeyCode.Return), Input.ButtonHeld(0), Input.Touches.Length, Input.PointerPosition.X);
            if (seen.Count == 0 || seen[^1].Item1 != now.Item1)
                seen.Add(now);
            host.Step();
        }

        Assert.Equal([(true, true, 1, 0), (false, false, 1, 0), (true, true, 1, 1), (false, false, 1, 1), (true, true, 1, 2), (false, false, 1, 2)], seen);
        // W and finger 1 were queued behind the dropped presses and must survive, since nothing
        // released them.
        Assert.True(Input.KeyHeld(KeyCode.W));
        Assert.Equal(1, Assert.Single(Input.Touches.ToArray()).FingerId);

        void Change(float place, bool down)
        {
            // The pointer moves first, so that the button goes down at the new place.
            host.Input.Pointer(new Vector2(place, 0));
            host.Input.Key(KeyCode.Return, down);
            host.Input.Button(0, down);
            host.Input.Touch(0, down ? TouchPhase.Began : TouchPhase.Ended, new Vector2(place, 0));
        }
    }

    [Fact]
    public void AChordWithinOneFrameIsHeldTogetherAndRepeatsAreDropped()
    {
        host.Input.Key(KeyCode.LeftControl, true);
        host.Input.Key(KeyCode.S, true);
        host.Input.Key(KeyCode.S, true);
        host.Step();
        Assert.True(Input.KeyHeld(KeyCode.LeftControl) && Input.KeyWentDown(KeyCode.S));

        // S is already down, so this is dropped and the release still falls into the coming frame.
        host.Input.Key(KeyCode.S, true);
        host.Input.Key(KeyCode.S, false);
        host.Step();
        Assert.True(Input.KeyWentUp(KeyCode.S) && !Input.KeyWentDown(KeyCode.LeftControl));
        host.Step();
        Assert.False(Input.KeyWentUp(KeyCode.S));
    }

    [Fact]
    public void LosingTheFocusReleasesEverythingAndReachesTheGame()
    {
        var seen = new List<string>();
        new SceneObject("Listener").AddComponent<HostListener>(listener => listener.Seen = seen);
        host.Input.Key(KeyCode.W, true);
        host.Input.Button(0, true);
        host.Input.Touch(0, TouchPhase.Began, new Vector2(5, 5));
        host.Input.Focus(false); // in the same frame: the key must be seen before it goes
        host.Step();
        Assert.Equal((true, 1f), (Input.KeyHeld(KeyCode.W), Input.RawAxis("Vertical")));
        Assert.Empty(seen);

        host.Step();
        Assert.True(Input.KeyWentUp(KeyCode.W) && !Input.ButtonHeld(0));
        Assert.Equal(0, Input.RawAxis("Vertical"));
        // The finger does not simply vanish: it is listed for this frame as cancelled.
        Assert.Equal(TouchPhase.Canceled, Input.Touches[0].Phase);
        Assert.Equal(["focus False"], seen);
    }

    [Fact]
    public void AMinimisedGameRestsAndItsTimeStandsStill()
    {
        var seen = new List<string>();
        new SceneObject("Listener").AddComponent<HostListener>(listener => listener.Seen = seen);
        host.Step();
        host.Input.Minimise(true);
        host.Step();
        // Read after the step that delivers the pause, so whatever that step counts is left out.
        // The fifty steps must add nothing, and the first one after the return exactly one frame.
        var (frames, real) = (Time.FrameCount, Time.RealSinceStart);
        host.Step(50);
        Assert.Equal((frames, real), (Time.FrameCount, Time.RealSinceStart));

        host.Input.Minimise(false);
        host.Input.Resize(300, 200);
        host.Step();
        Assert.Equal((frames + 1, 300, 200), (Time.FrameCount, Screen.Width, Screen.Height));
        Assert.Equal(["pause True", "pause False"], seen);
    }

    [Fact]
    public void ATouchShowsEachOfItsPhases()
    {
        host.Input.Touch(1, TouchPhase.Began, new Vector2(1, 1));
        host.Input.Touch(1, TouchPhase.Moved, new Vector2(2, 2));
        // Both moves merge into the latest, so frame 2 shows (3, 3).
        host.Input.Touch(1, TouchPhase.Moved, new Vector2(3, 3));
        host.Step();
        Assert.Equal(new Touch(1, new Vector2(1, 1), TouchPhase.Began, 0), Input.Touches[0]);
        host.Step();
        Assert.Equal((TouchPhase.Moved, new Vector2(3, 3)), (Input.Touches[0].Phase, Input.Touches[0].Position));

        host.Step(6);
        Assert.Equal(TouchPhase.Stationary, Input.Touches[0].Phase);
        host.Input.Touch(1, TouchPhase.Moved, new Vector2(9, 3));
        host.Step();
        // The last change came in the second frame; six quiet steps and this one make 7 frames of
        // 1/60 second. A frame that brings a change still shows the time since the previous one.
        Assert.Equal(7 / 60f, Input.Touches[0].SecondsSinceChange, 0.001f);

        host.Input.Touch(1, TouchPhase.Ended, new Vector2(9, 3));
        // The finger comes back before its end was shown, so the end takes one frame and the new
        // touch the next.
        host.Input.Touch(1, TouchPhase.Began, new Vector2(4, 4));
        host.Step();
        Assert.Equal(TouchPhase.Ended, Input.Touches[0].Phase);
        host.Step();
        Assert.Equal((1, TouchPhase.Began), (Input.Touches.Length, Input.Touches[0].Phase));
    }

    [Fact]
    public void TheSticksRestIsStillAndItsEdgeIsFull()
    {
        host.Input.Stick(new Vector2(0.1f, -0.1f));
        host.Step();
        Assert.Equal(default, Input.Stick);
        // Full deflection must still reach 1, although small offsets are cut to exactly zero.
        host.Input.Stick(new Vector2(-1, 0));
        host.Step();
        Assert.Equal(new Vector2(-1, 0), Input.Stick);
    }

    private sealed class HostListener : Component
    {
        public List<string> Seen = [];

        protected internal override void OnFocus(bool focused) => Seen.Add($"focus {focused}");

        protected internal override void OnPause(bool paused) => Seen.Add($"pause {paused}");
    }
}
