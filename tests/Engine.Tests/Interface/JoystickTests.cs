/*
 * Tests an on-screen joystick that covers the canvas, together with the keys and gamepad that feed
 * the same Value. The constructor runs after the fixture's, so Root exists when the stick, its
 * hidden ring and its knob are built. Tests queue touches in pixels, step the host and read the
 * stick's value and parts.
 */
using System.Numerics;

namespace Quarn.Engine.Tests.Interface;

public class JoystickTests : CanvasFixture
{
    private readonly Joystick stick;

    public JoystickTests()
    {
        RectTransform node = Element("Stick", Root, new Rect(0, 0, 0, 0));
        // Stretches the node over its whole parent, since its size delta is zero.
        node.AnchorMax = Vector2.One;
        stick = node.SceneObject.AddComponent<Joystick>();
        stick.Ring = Element("Ring", node, new Rect(0, 0, 300, 300));
        stick.Knob = Element("Knob", stick.Ring, new Rect(0, 0, 150, 150));
        (stick.Ring.Pivot, stick.Knob.Pivot) = (new(0.5f), new(0.5f));
        stick.Ring.SceneObject.SetActive(false);
    }

    [Fact]
    public void ItStandsWhereItIsPressedAndHidesAfterwards()
    {
        Button("Button", Root, new Rect(0, 0, 150, 150));
        Host.Input.Touch(1, TouchPhase.Began, new Vector2(400, 500));
        Host.Step();
        Near(new Vector2(400, 500), stick.Ring!.Position.AsVector2());
        Assert.True(stick.Ring.SceneObject.ActiveInHierarchy);

        // The knob reaches 75 units, which are 50 pixels.
        Host.Input.Touch(1, TouchPhase.Moved, new Vector2(400, 525));
        Host.Input.Touch(2, TouchPhase.Began, new Vector2(50, 50));
        Host.Step();
        Near(new Vector2(0, 0.5f), stick.Value);
        // 100 pixels to the left is twice the reach, so the value stops at -1 and the knob at 400
        // - 50 = 350. The second finger, on the button, must not disturb this.
        Host.Input.Touch(1, TouchPhase.Moved, new Vector2(300, 500));
        Host.Step();
        Near(new Vector2(-1, 0), stick.Value);
        Near(new Vector2(350, 500), stick.Knob!.Position.AsVector2());

        Host.Input.Touch(1, TouchPhase.Ended, new Vector2(300, 500));
        Host.Step();
        Assert.Equal(Vector2.Zero, stick.Value);
        Assert.False(stick.Ring.SceneObject.ActiveInHierarchy);
    }

    [Fact]
    public void TheStrongestOfPointerKeysAndGamepadCounts()
    {
        Host.Input.Stick(new Vector2(0.5f, 0));
        Host.Step();
        Assert.InRange(stick.Value.X, 0.3f, 0.5f);

        Host.Input.Key(KeyCode.W, true);
        Host.Input.Key(KeyCode.Left, true);
        Host.Step();
        // The two keys make a diagonal of length 1, which beats the gamepad's 0.5.
        Near(Vector2.Normalize(new Vector2(-1, 1)), stick.Value);
    }

    [Fact]
    public void ItRestsWhileAPanelCoversItEntirely()
    {
        Host.Input.Key(KeyCode.D, true);
        Host.Input.Touch(1, TouchPhase.Began, new Vector2(400, 500));
        Host.Step();
        RectTransform panel = Blocker("Panel", Root, new Rect(0, 0, 1080, 1000));
        // The panel covers the finger but not the top of the stick, so D still counts.
        Assert.Equal(Vector2.UnitX, stick.Value);

        (panel.AnchorMax, panel.SizeDelta) = (Vector2.One, Vector2.Zero);
        // Value changes without a step, while the ring is given a frame to hide.
        Assert.Equal(Vector2.Zero, stick.Value);
        Host.Step();
        Assert.False(stick.Ring!.SceneObject.ActiveInHierarchy);

        panel.SceneObject.SetActive(false);
        Assert.Equal(Vector2.UnitX, stick.Value);
    }
}
