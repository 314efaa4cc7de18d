/*
 * Drives a headless host with scripted mouse, wheel, touch and focus input and checks which events
 * the InputManager raises, and in what order. Listen fetches the manager from the playground and
 * hooks recorders onto its events, so it has to run before a test touches the input field. The
 * recorders append event names to a shared list, and the assertions compare that list after the
 * host has been stepped. Input set on the host takes effect only through these steps, which is why
 * Press and Click end with one.
 */
using System.Numerics;
using ObrelEngine.Infrastructure;

namespace Quarn.Client.Tests.Core;

public sealed class PointerTests : IDisposable
{
    private static readonly Vector2 Place = new(100, 200);

    private readonly Playground playground = new();
    private readonly List<string> told = [];
    /// <summary>
    /// Null until Listen has run.
    /// </summary>
    private InputManager input = null!;

    private HeadlessHost Host => playground.host;

    /// <summary>
    /// The touch test switches these two static flags to mobile. They outlive the test object, so
    /// they are set back here, or later tests would run with touch input.
    /// </summary>
    public void Dispose()
    {
        (CompileConstants.MOBILE, CompileConstants.STANDALONE) = (false, true);
        playground.Dispose();
    }

    /// <summary>
    /// Both button changes are made before the first step, so a single frame has to yield the press
    /// as well as the release. Button 1 reports its own click event in place of PointerClicked.
    /// </summary>
    [Theory]
    [InlineData(0, "PointerDown PointerClicked PointerUp")]
    [InlineData(1, "PointerDown MouseRightClick PointerUp")]
    public void APressAndReleaseInOneFrameIsAClick(int button, string expected)
    {
        Listen();
        Host.Input.Pointer(Place);
        Host.Input.Button(button, true);
        Host.Input.Button(button, false);
        Host.Step(3);
        Assert.Equal(expected, string.Join(' ', told));
    }

    /// <summary>
    /// The cases mark the borders of a click. After 0.02 seconds, 24 pixels still count as a click
    /// and 25 turn the press into a hold. Without any movement, two frames of 0.3 seconds do the
    /// same.
    /// </summary>
    [Theory]
    [InlineData(24, 0.01f, "PointerDown PointerClicked PointerUp")]
    [InlineData(25, 0.01f, "PointerDown PointerHoldStart PointerHoldEnd PointerUp")]
    [InlineData(0, 0.3f, "PointerDown PointerHoldStart PointerHoldEnd PointerUp")]
    public void AMoveOrALongPressIsNoClick(float pixels, float seconds, string expected)
    {
        Listen();
        Press();
        Host.Input.Pointer(Place + new Vector2(pixels, 0));
        Host.Step(2, seconds);
        Host.Input.Button(0, false);
        Host.Step();
        Assert.Equal(expected, string.Join(' ', told));
    }

    [Fact]
    public void AClickOnTheInterfaceIsToldApart()
    {
        Listen();
        // The mark is set while PointerDown is being told, which is early enough to decide which
        // click event follows.
        input.PointerDown += (_, args) => args.touch!.IsUI = true;
        Click();
        Assert.Equal("PointerDown PointerClickedOnUi PointerUp", string.Join(' ', told));
        // The mark is gone once the press has ended, so the next press with the same instance does
        // not inherit it.
        Assert.False(input.Model.InputInstances[0].IsUI);
    }

    [Fact]
    public void AnExclusiveClickIsKeptBackFromTheOthers()
    {
        Listen();
        var claims = true;
        // The && stops calling TryGetExclusiveClick once claims is false. The first click is
        // therefore claimed and the second is left to everybody.
        input.PointerDown += (_, _) => claims = claims && input.TryGetExclusiveClick();
        Click();
        Assert.Equal(["PointerDown"], told);
        claims = false;
        Click();
        // The list was not cleared, so its first entry stems from the claimed click, whose
        // PointerClicked and PointerUp were kept back. The other three belong to the second click.
        Assert.Equal(["PointerDown", "PointerDown", "PointerClicked", "PointerUp"], told);
    }

    [Fact]
    public void LosingTheFocusEndsThePress()
    {
        Listen();
        InputInstance? clicked = null;
        input.PointerClicked += (_, args) => clicked = args.touch;
        Press();
        // The button is never released here. The loss of focus alone has to bring the click and
        // the PointerUp.
        Host.Input.Focus(false);
        Host.Step(2);
        Assert.Equal(["PointerDown", "PointerClicked", "PointerUp"], told);
        Assert.Same(input.Model.InputInstances[0], clicked);
        // The event handed out the model's own instance and not a copy, so the kept reference
        // shows the state after the press: its phase is back at None.
        Assert.Equal(InputPhase.None, clicked!.Phase);
    }

    [Fact]
    public void TheWheelIsToldWithItsPlace()
    {
        Listen();
        var turned = 0f;
        // A wrong place adds 100 and spoils the sum. Adding up, instead of storing the last value,
        // also exposes a turn that is told twice: it would give -4.
        input.Scroll += (_, args) => turned += args.pointerPosition == Place ? args.scrollDelta : 100;
        Host.Input.Pointer(Place);
        Host.Input.Wheel(-2);
        Host.Step(3);
        Assert.Equal(-2, turned);
    }

    [Fact]
    public void AFailingHandlerBreaksNothing()
    {
        using var reports = new Reports();
        Listen();
        // The recorder from Listen is already subscribed to this event, so the test shows that a
        // throwing neighbour stops neither it nor the later events. The exception ends up as one
        // report.
        input.PointerDown += (_, _) => throw new NotSupportedException();
        Click();
        Assert.Equal("PointerDown PointerClicked PointerUp", string.Join(' ', told));
        Assert.Equal([ExcMap.SAFE_INVOKE_ERROR], reports.Keys);
    }

    [Fact]
    public void AFingerTurnsAndSteersByTheZoneOfItsPress()
    {
        (CompileConstants.MOBILE, CompileConstants.STANDALONE) = (true, false);
        // The zones depend on the screen, so its size is fixed and stepped in before the fingers
        // land. On this width of 1000, x = 900 is for turning and x = 100 for moving, and x = 270
        // still lies in the movement zone.
        Host.Input.Resize(1000, 500);
        Host.Step();
        Listen();
        Host.Step();

        Host.Input.Touch(0, TouchPhase.Began, new Vector2(900, 100));
        Host.Input.Touch(1, TouchPhase.Began, new Vector2(100, 100));
        Host.Step();
        var fingers = input.Model.InputInstances;
        Assert.Equal([MobileInputType.Rotate, MobileInputType.Move], fingers.Select(finger => finger.type));
        Assert.True(input.MobileInput!.IsInJumoZone(new Vector2(270, 100)));

        // GetMove reads the finger held in MoveTouch, which the test assigns by itself here.
        input.Model.MoveTouch = fingers[1];
        Host.Input.Touch(0, TouchPhase.Moved, new Vector2(950, 100));
        Host.Input.Touch(1, TouchPhase.Moved, new Vector2(75, 200));
        Host.Step();
        // Finger 0 went 50 pixels to the right, which gives 0.5.
        Assert.Equal(new Vector2(0.5f, 0), input.GetRotate());
        // Finger 1 went by (-25, 100). The -25 gives -0.5, but the 100 gives only 1, so steering
        // does not grow in proportion over the whole way.
        Assert.Equal(new Vector2(-0.5f, 1), input.GetMove());

        // After a rest, a finger's first small steps count less.
        Host.Step(10);
        // The finger goes from (950, 100) to (960, 103), a step of (10, 3), of which only (2, 1)
        // is counted.
        Host.Input.Touch(0, TouchPhase.Moved, new Vector2(960, 103));
        Host.Step();
        Assert.Equal(new Vector2(2, 1), fingers[0].DeltaPosition);

        told.Clear();
        Host.Input.Touch(0, TouchPhase.Ended, new Vector2(960, 103));
        Host.Step(2);
        Assert.Equal("PointerUp", told[^1]);
        Assert.Equal(MobileInputType.None, fingers[0].type);
    }

    /// <summary>
    /// Call it once per test, before the input field is used. A second call would subscribe the
    /// recorders again and double the names.
    /// </summary>
    private void Listen()
    {
        input = playground.permanent.GetSharedObject<InputManager>();
        // Builds a handler that remembers its event's name and ignores sender and arguments, so
        // one shape serves all the events below.
        EventHandler<InputEventArgs> Tell(string name) => (_, _) => told.Add(name);
        input.PointerDown += Tell("PointerDown");
        input.PointerUp += Tell("PointerUp");
        input.PointerClicked += Tell("PointerClicked");
        input.PointerClickedOnUi += Tell("PointerClickedOnUi");
        input.MouseRightClick += Tell("MouseRightClick");
        input.PointerHoldStart += Tell("PointerHoldStart");
        input.PointerHoldEnd += Tell("PointerHoldEnd");
        input.ObjectClicked += Tell("ObjectClicked");
    }

    /// <summary>
    /// Leaves the button held down. Callers decide how the press ends.
    /// </summary>
    private void Press()
    {
        Host.Input.Pointer(Place);
        Host.Input.Button(0, true);
        Host.Step();
    }

    private void Click()
    {
        Press();
        Host.Input.Button(0, false);
        // Two frames, so that the events following the release are in the list when the caller
        // looks at it.
        Host.Step(2);
    }
}
