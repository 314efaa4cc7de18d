/*
 * Turns raw button and touch state into hover, press, drag, wheel and release calls by comparing
 * it with what is remembered for each pointer. Run fills Held, and Update then finds what lies
 * under the pointer and calls Drag, SetHovered, Press and Release as needed. A press belongs to
 * its control until a scroll view takes it over in Drag. Forget has to be called when a control
 * goes, as Hovered and Presses still refer to it.
 */
using System.Numerics;

namespace Quarn.Engine;

/// <summary>
/// Hit-tests the mouse and each finger once a frame, and dispatches events to controls and scroll views. A handler may destroy anything, so after
/// each call objects are checked for existence before they are used.
/// </summary>
internal static class PointerEvents
{
    /// <summary>The pointer id of the mouse; fingers have their own ids.</summary>
    public const int Mouse = -1;

    /// <summary>In reference units. A press that moves farther becomes a drag.</summary>
    private const float DragDistance = 12;

    /// <summary>
    /// Lives on between frames, as moves and presses are found by comparison. A finger is removed
    /// when it lifts; the mouse stays.
    /// </summary>
    private static readonly List<TrackedPointer> Pointers = [];

    public static void Run()
    {
        if (Input.HasPointer)
        {
            TrackedPointer mouse = Track(Mouse);
            // While a finger acts as the pointer, the mouse counts as not held, so that one touch
            // does not press twice.
            for (int button = 0; button < Input.ButtonCount; button++)
                mouse.Held[button] = Input.ButtonHeld(button) && !Input.IsPointerAFinger;

            Update(mouse, Input.PointerPosition, isCanceled: Input.IsInterrupted);
            Turn(mouse, Input.RawAxis("Mouse ScrollWheel"));
        }

        foreach (Touch touch in Input.Touches)
        {
            TrackedPointer finger = Track(touch.FingerId);
            bool isDown = touch.Phase is not (TouchPhase.Ended or TouchPhase.Canceled);
            finger.Held[0] = isDown;
            Update(finger, touch.Position, touch.Phase == TouchPhase.Canceled);
            if (isDown)
                continue;
            // A lifted finger hovers nothing. Without this the control would get no Exit, since
            // the pointer is dropped next.
            SetHovered(finger, null);
            Pointers.Remove(finger);
        }

        // Unscaled time keeps views gliding while the game's time stands still.
        foreach (ScrollView view in ComponentList<ScrollView>.Running)
            view.Glide(Time.UnscaledDeltaTime);
    }

    /// <summary>The topmost node that takes the pointer, even where the developer GUI captures it.</summary>
    public static Transform? HitTest(Vector2 pixel)
    {
        List<Canvas> canvases = InterfaceDrawing.Canvases;
        for (int i = canvases.Count - 1; i >= 0; i--)
        {
            if (canvases[i].Contents.HitTest(pixel) is { } hit)
                return hit;
        }

        return null;
    }

    /// <summary>Ends all presses of a control that is disabled or destroyed, without a click.</summary>
    public static void Forget(Control control)
    {
        foreach (TrackedPointer pointer in Pointers)
        {
            if (pointer.Hovered == control)
                pointer.Hovered = null;
            for (int button = 0; button < pointer.Presses.Length; button++)
            {
                if (pointer.Presses[button] is not { } press || press.Target != control)
                    continue;
                // The hold stays, without its target, until the button is up. If it were cleared,
                // Update would see a held button without a press and press whatever lies there
                // now. It is stored before Release, so a nested Forget finds nothing to release
                // again.
                pointer.Presses[button] = press with { Target = null };
                control.Release(new PointerEvent(pointer.Id, button, pointer.Position), isOver: false);
            }
        }
    }

    private static TrackedPointer Track(int id)
    {
        foreach (TrackedPointer known in Pointers)
        {
            if (known.Id == id)
                return known;
        }

        var pointer = new TrackedPointer(id);
        Pointers.Add(pointer);
        return pointer;
    }

    private static void Update(TrackedPointer pointer, Vector2 position, bool isCanceled)
    {
        // For a new pointer this is the whole way from zero, which does no harm: it has no presses
        // yet, so Drag passes nothing on.
        Vector2 moved = position - pointer.Position;
        pointer.Position = position;
        pointer.Hit = Gui.WantsPointer ? null : HitTest(position);
        var over = FindAbove<IPressTarget>(pointer.Hit);
        // Runs before the buttons are compared, so a target gets its last move before its release,
        // and a scroll view can still take the press and prevent a click.
        if (moved != Vector2.Zero)
            Drag(pointer, moved);
        // A press target that is no Control, such as Joystick, is pressed but not hovered.
        SetHovered(pointer, over as Control);
        for (int button = 0; button < pointer.Presses.Length; button++)
        {
            // Equal means no change: held with a press, or up without one.
            if (pointer.Held[button] == (pointer.Presses[button] != null))
                continue;
            if (pointer.Held[button])
                Press(pointer, button, over);
            else
                Release(pointer, button, isCanceled ? null : over);
        }
    }

    private static void Press(TrackedPointer pointer, int button, IPressTarget? target)
    {
        // Stored before the handler runs, so that Forget finds the press if the handler disables
        // its own control. A press on nothing is stored too, or it would start anew each frame.
        pointer.Presses[button] = new Hold(target, pointer.Hit, pointer.Position, null);
        if (button == 0)
            FindAbove<ScrollView>(pointer.Hit)?.Stop();
        target?.Press(new PointerEvent(pointer.Id, button, pointer.Position));
    }

    private static void Release(TrackedPointer pointer, int button, IPressTarget? over)
    {
        Hold press = pointer.Presses[button]!.Value;
        // Cleared first, so that a handler which ends in Forget cannot release this press a second
        // time.
        pointer.Presses[button] = null;
        press.View.OrNone()?.Release();
        press.Target?.Release(new PointerEvent(pointer.Id, button, pointer.Position), over == press.Target);
    }

    private static void Drag(TrackedPointer pointer, Vector2 moved)
    {
        for (int button = 0; button < pointer.Presses.Length; button++)
        {
            if (pointer.Presses[button] is not { } press)
                continue;
            if (press.View.OrNone() is { } view)
            {
                view.Drag(moved);
                continue;
            }

            var e = new PointerEvent(pointer.Id, button, pointer.Position);
            Vector2 way = pointer.Position - press.Start;
            // Only the first button scrolls. With no target the comparison with true also holds,
            // so a drag that begins on bare content scrolls as well.
            if (button == 0 && press.Target?.KeepsDrag(way) != true && FindView(press.Origin, way) is { } taker)
            {
                pointer.Presses[button] = press with { Target = null, View = taker };
                taker.Take();
                // The view gets only this frame's movement, not the whole way since the press, so
                // its content does not jump by the drag distance.
                taker.Drag(moved);
                press.Target?.Release(e, isOver: false);
                continue;
            }

            press.Target?.Drag(e);
        }
    }

    /// <summary>The nearest scroll view above that moves in this direction, once the way is long enough.</summary>
    private static ScrollView? FindView(Transform? origin, Vector2 way)
    {
        for (ScrollView? view = FindAbove<ScrollView>(origin); view != null; view = FindAbove<ScrollView>(view.Transform.ParentNode))
        {
            // The way counts from the start of the press, so slow drags add up. At 2 pixels per
            // unit it has to exceed 24 pixels.
            if (view.Scrolls(way) && way.Length() > DragDistance * view.PixelsPerUnit)
                return view;
        }

        return null;
    }

    private static void Turn(TrackedPointer mouse, float notches)
    {
        if (notches == 0 || Gui.WantsPointer)
            return;
        for (ScrollView? view = FindAbove<ScrollView>(mouse.Hit); view != null; view = FindAbove<ScrollView>(view.Transform.ParentNode))
        {
            // A view that does not turn leaves the wheel to the next one above it.
            if (!view.Turns)
                continue;
            view.Turn(notches);
            return;
        }
    }

    private static void SetHovered(TrackedPointer pointer, Control? control)
    {
        Control? left = pointer.Hovered;
        if (left == control)
            return;
        // Set before the calls, so that a Forget inside Enter clears the new control and is not
        // overwritten afterwards.
        pointer.Hovered = control;
        control?.Enter();
        left?.Exit(new PointerEvent(pointer.Id, 0, pointer.Position));
    }

    private static T? FindAbove<T>(Transform? node) where T : class
    {
        for (; node.Exists(); node = node.ParentNode)
        {
            foreach (Component component in node.Owner.Components)
            {
                // A component that is not running is passed over, and the search goes on to the
                // parents.
                if (component.IsRunning && component is T found)
                    return found;
            }
        }

        return null;
    }

    [ResetsStatics]
    private static void ResetStatics() => Pointers.Clear();

    /// <param name="Origin">What was pressed, also when no control was.</param>
    /// <param name="View">The scroll view that has taken the press.</param>
    private readonly record struct Hold(IPressTarget? Target, Transform? Origin, Vector2 Start, ScrollView? View);

    private sealed class TrackedPointer(int id)
    {
        public int Id { get; } = id;

        public Vector2 Position { get; set; }

        public Transform? Hit { get; set; }

        public Control? Hovered { get; set; }

        public bool[] Held { get; } = new bool[Input.ButtonCount];

        /// <summary>
        /// Null while the button is up. A hold without target and view still marks the button as
        /// pressed.
        /// </summary>
        public Hold?[] Presses { get; } = new Hold?[Input.ButtonCount];
    }
}
