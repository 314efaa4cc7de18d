using System.Numerics;
using System.Runtime.InteropServices;

namespace Quarn.Engine;

/// <summary>Where device events enter: the window writes here, and so do tests. Positions are pixels from the lower left corner.</summary>
public sealed class InputQueue
{
    /// <summary>A double click within one frame is taken in four: the second press waits for two of them, or for three if the button was still held.</summary>
    private const int MostFramesWaiting = 3;

    private readonly List<InputEvent> events = [];

    internal InputQueue() { }

    internal ReadOnlySpan<InputEvent> Waiting => CollectionsMarshal.AsSpan(events);

    public void Key(KeyCode key, bool down) => Key(key, down, key);

    /// <param name="button">0 left, 1 right, 2 middle.</param>
    public void Button(int button, bool down)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(button);
        ArgumentOutOfRangeException.ThrowIfGreaterThanOrEqual(button, Input.ButtonCount);
        events.Add(new(InputEventKind.Button, button, down));
    }

    public void Pointer(Vector2 position) => events.Add(new(InputEventKind.Pointer, Value: position));

    /// <param name="notches">Positive away from the player.</param>
    public void Wheel(float notches) => events.Add(new(InputEventKind.Wheel, Value: new(0, notches)));

    public void Touch(int fingerId, TouchPhase phase, Vector2 position) =>
        events.Add(new(InputEventKind.Touch, fingerId, Value: position, Phase: phase));

    /// <param name="value">As the device reports it, -1 to 1.</param>
    public void Stick(Vector2 value) => events.Add(new(InputEventKind.Stick, Value: value));

    public void Text(string typed) => events.Add(new(InputEventKind.Text, Text: typed));

    public void Focus(bool focused) => events.Add(new(InputEventKind.Focus, On: focused));

    public void Minimise(bool minimised) => events.Add(new(InputEventKind.Minimise, On: minimised));

    public void Resize(int width, int height)
    {
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(width);
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(height);
        events.Add(new(InputEventKind.Resize, Value: new(width, height)));
    }

    /// <param name="place">The key at the same physical position on a US keyboard. Movement keys go by it, whatever is printed on them.</param>
    internal void Key(KeyCode key, bool down, KeyCode place)
    {
        if (key is > KeyCode.None && (int)key < Input.KeyCount)
            events.Add(new(InputEventKind.Key, (int)key, down, Place: place));
    }

    /// <summary>Queues the mouse button that the system emulates from the first finger, for code that does not handle touches.</summary>
    internal void ButtonForFinger(bool down) => events.Add(new(InputEventKind.Button, On: down, IsFinger: true));

    internal void RemoveFirst(int count) => events.RemoveRange(0, count);

    /// <summary>
    /// True for a press that is over and has waited for longer than a double click. Somebody has pressed again and again while nothing moved: all that
    /// would go on long after, and press what has come up meanwhile.
    /// </summary>
    internal bool IsTooLate(int index)
    {
        InputEvent press = events[index];
        if (!press.IsPress || Time.FrameCount - press.Frame <= MostFramesWaiting)
            return false;
        for (int i = index + 1; i < events.Count; i++)
        {
            if (events[i].Kind == press.Kind && events[i].Code == press.Code && events[i].Phase != TouchPhase.Moved)
                return true;
        }
        return false;
    }
}
