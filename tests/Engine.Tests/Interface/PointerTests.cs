/*
 * Checks which control hears of a press, drag, release or click, and what happens when controls,
 * focus or the window change in between. Each Listener writes what it hears into one list shared
 * by the whole test, so the order between controls can be checked too. A test queues input on the
 * host, steps frames to have it handled, and compares what Taken returns. Places given to the host
 * are pixels, while elements are laid out in canvas units, here one and a half to the pixel.
 */
using System.Numerics;

namespace Quarn.Engine.Tests.Interface;

public class PointerTests : CanvasFixture
{
    private readonly List<string> events = [];
    private readonly Listener button;

    public PointerTests() => button = Listening("Button", new Rect(300, 300, 300, 150));

    [Fact]
    public void AClickIsPressedAndReleasedOnTheSameControl()
    {
        Listening("Other", new Rect(300, 600, 300, 150));

        Host.Click("Canvas/Button");
        Assert.Equal(["Button pressed 0", "Button released 0", "Button clicked 0"], Taken());

        // The 200 pixels lead from Button, which covers the heights 200 to 300, to Other at 400 to
        // 500. Other hears nothing, because the press stays with the control it began on, and a
        // release elsewhere gives no click.
        Host.Drag("Button", new Vector2(0, 200));
        Assert.Equal(["Button pressed 0", "Button dragged", "Button dragged", "Button exited", "Button dragged", "Button dragged", "Button dragged", "Button released 0"], Taken());
    }

    [Theory]
    [InlineData("blocker above", "")]
    [InlineData("blocker that lets through", "Button clicked 0")]
    [InlineData("label above", "Button clicked 0")]
    [InlineData("clipped", "")]
    [InlineData("turned away", "")]
    [InlineData("not interactable", "")]
    [InlineData("group not interactable", "")]
    [InlineData("right button", "")]
    public void WhatIsClickedDependsOnWhatLiesAroundIt(string situation, string expected)
    {
        // Counted from the button's middle at 300 pixels, this is 210: just inside its span of 200
        // to 400, but outside once the button is clipped or turned.
        Vector2 place = Clicks.Reachable("Button") + new Vector2(-90, 0);
        Listener behind = Listening("Behind", new Rect(300, 300, 300, 150));
        // The first sibling lies beneath the others, so Behind would be clicked only if the
        // pointer got past Button.
        behind.Transform.SiblingIndex = 0;
        var node = (RectTransform)button.Transform;
        switch (situation)
        {
            case "blocker above":
                Blocker("Blocker", Root, new Rect(0, 0, 1080, 1920));
                break;
            case "blocker that lets through":
                Blocker("Blocker", Root, new Rect(0, 0, 1080, 1920)).SceneObject.AddComponent<CanvasGroup>().BlocksPointer = false;
                break;
            case "label above":
                Element("Label", Root, new Rect(0, 0, 1080, 1920)).SceneObject.AddComponent<Label>().Text = "Over everything";
                break;
            case "clipped":
                // The window begins at 360 units, which is 240 pixels, so the point at 210 lies
                // outside the clip area although the button itself keeps its place.
                RectTransform window = Element("Window", Root, new Rect(360, 0, 500, 500));
                window.SceneObject.AddComponent<ClipArea>();
                node.SetParent(window, keepWorld: true);
                // Without this, Behind would take the click at the uncovered point and the result
                // would not be empty.
                behind.SceneObject.SetActive(false);
                break;
            case "turned away":
                node.Pivot = new(0.5f);
                // Moving the pivot to the middle would shift the button by half its size, so 150
                // and 75 are added back. Turned by 90 degrees it spans only 250 to 350 pixels
                // sideways, and the point at 210 misses it.
                node.AnchoredPosition += new Vector2(150, 75);
                node.LocalEulerAngles = new(0, 0, 90);
                behind.SceneObject.SetActive(false);
                break;
            // Behind stays active in this case and the next, so an empty result also shows that a
            // control that can't be used still keeps the pointer from what lies beneath it.
            case "not interactable":
                button.Interactable = false;
                break;
            case "group not interactable":
                Root.SceneObject.AddComponent<CanvasGroup>().Interactable = false;
                break;
        }

        int pressed = situation == "right button" ? 1 : 0;
        Host.Input.Pointer(place);
        Host.Input.Button(pressed, true);
        Host.Input.Button(pressed, false);
        Host.Step(3);

        // The search takes a click on any listener, so an empty expectation means that Behind was
        // not clicked either.
        Assert.Equal(expected, Taken().FirstOrDefault(line => line.Contains("clicked"), ""));
    }

    [Fact]
    public void TheFailedClickNamesWhatLiesOverTheElement()
    {
        Blocker("Window", Root, new Rect(0, 0, 1080, 1920));

        string message = Assert.Throws<InvalidOperationException>(() => Host.Click("Button")).Message;
        Assert.Contains("Canvas/Window", message);
    }

    [Fact]
    public void HoldersHearOfEachButtonAlsoWhenTheyAreNotUsableAndOfTheirEnd()
    {
        // Being not interactable prevents clicks only; presses and releases are still passed on,
        // for the right button as well.
        button.Interactable = false;
        Vector2 place = Clicks.Reachable("Button");
        Host.Input.Pointer(place);
        Host.Input.Button(1, true);
        Host.Step();
        Assert.Equal(["Button pressed 1"], Taken());

        // Disabling a held control releases it within the call, with no frame between. The hold is
        // over by then, so the later button up must not give a second release.
        button.Enabled = false;
        Assert.Equal(["Button released 1"], Taken());

        button.Enabled = true;
        Host.Input.Button(1, false);
        Host.Step();
        Assert.Empty(Taken());
    }

    [Fact]
    public void AHandlerMayDestroyItsControlOrThrowAndOtherPointersGoOn()
    {
        Listener other = Listening("Other", new Rect(300, 600, 300, 150));
        Vector2 first = Clicks.Reachable("Button");
        Vector2 second = Clicks.Reachable("Other");
        // The handler runs while the release of finger 4 is being handled and leaves its own
        // control destroyed. The fault must be reported once and must not keep finger 9 from its
        // click in the same frame.
        button.Clicked += () =>
        {
            EngineObject.DestroyNow(button.SceneObject);
            throw new InvalidOperationException("a fault of the game");
        };
        var reports = new List<string>();
        EngineConsole.Received += (text, _, _) => reports.Add(text);

        Host.Input.Touch(4, TouchPhase.Began, first);
        Host.Input.Touch(9, TouchPhase.Began, second);
        Host.Step();
        Host.Input.Touch(4, TouchPhase.Ended, first);
        Host.Input.Touch(9, TouchPhase.Ended, second);
        Host.Step();

        Assert.Contains("Other clicked 0", Taken());
        Assert.Contains("a fault of the game", Assert.Single(reports));
        Assert.True(other.Exists());
        // One more frame shows that nothing still refers to the destroyed control.
        Host.Step();
    }

    /// <param name="events">What the system tells. A dot lets a frame pass.</param>
    [Theory]
    [InlineData("blur .")]
    [InlineData("blur focus .")]
    [InlineData("blur minimise . restore focus .")]
    [InlineData("minimise blur . lift . restore focus .")]
    [InlineData("minimise . lift . blur . focus restore .")]
    [InlineData("minimise . lift restore .")]
    public void WhatIsHeldWhileTheFocusOrTheWindowGoesIsLetGoWithoutAClick(string events)
    {
        Listening("Other", new Rect(300, 600, 300, 150));
        (Vector2 mouse, Vector2 finger) = (Clicks.Reachable("Button"), Clicks.Reachable("Other"));
        Host.Input.Pointer(mouse);
        Press(true);
        Host.Step();
        // Each case is a small script: words reach the host in order, and words without a dot
        // between them fall into the same frame.
        foreach (string step in events.Split(' '))
        {
            switch (step)
            {
                case ".": Host.Step(); break;
                case "lift": Press(false); break;
                case "blur" or "focus": Host.Input.Focus(step == "focus"); break;
                // Only minimise and restore get here, so restore is passed on as false.
                default: Host.Input.Minimise(step == "minimise"); break;
            }
        }

        Host.Step();
        // Exits are left out of the comparison, but clicks are not, so a click on losing focus
        // would fail here. Each control must be released exactly once, whether or not a lift
        // follows.
        Assert.Equal(["Button pressed 0", "Other pressed 0", "Button released 0", "Other released 0"], Taken().Where(line => !line.Contains("exited")));

        // In some cases the buttons were never lifted. A new press must count all the same and
        // give one click each, which shows that no old hold is left behind.
        Press(true);
        Host.Step();
        Press(false);
        Host.Step();
        Assert.Equal(["Button clicked 0", "Other clicked 0"], Taken().Where(line => line.Contains("clicked")));

        void Press(bool down)
        {
            Host.Input.Button(0, down);
            Host.Input.Touch(1, down ? TouchPhase.Began : TouchPhase.Ended, finger);
        }
    }

    private Listener Listening(string name, Rect place)
    {
        Listener listener = Element(name, Root, place).SceneObject.AddComponent<Listener>();
        // The list is handed over only after the component is added; anything heard before that
        // would go to the listener's own list.
        listener.Events = events;
        return listener;
    }

    private string[] Taken()
    {
        // Copying before clearing lets every check see only what came since the last one.
        string[] taken = [.. events];
        events.Clear();
        return taken;
    }

    private sealed class Listener : Button
    {
        public List<string> Events { get; set; } = [];

        protected override void OnPressed(PointerEvent e) => Events.Add($"{Name} pressed {e.Button}");

        protected override void OnReleased(PointerEvent e) => Events.Add($"{Name} released {e.Button}");

        protected override void OnExited(PointerEvent e) => Events.Add($"{Name} exited");

        protected override void OnDragged(PointerEvent e) => Events.Add($"{Name} dragged");

        protected override void OnClicked(PointerEvent e)
        {
            // The entry is written before the base call, so a handler that throws or destroys the
            // control can't lose it.
            Events.Add($"{Name} clicked {e.Button}");
            base.OnClicked(e);
        }
    }
}
