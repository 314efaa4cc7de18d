using System.Numerics;
using System.Runtime.InteropServices;

namespace Quarn.Engine;

/// <summary>Where device events enter: the window writes here, and so do tests. Positions are pixels from the lower left corner.</summary>
public sealed class InputQueue
{
    private readonly List<InputEvent> events = [];

    internal InputQueue() { }

    internal ReadOnlySpan<InputEvent> Waiting => CollectionsMarshal.AsSpan(events);

    public void Key(KeyCode key, bool down) => Key(key, down, key);

    /// <param name="button">0 left, 1 right, 2 middle.</param>
    public void Button(int button, bool down)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(button);
        ArgumentOutOfRangeException.ThrowIfGreaterThanOrEqual(button, Input.ButtonCount);
        Add(new(InputEventKind.Button, button, down));
    }

    public void Pointer(Vector2 position) => events.Add(new(InputEventKind.Pointer, Value: position));

    /// <param name="notches">Positive away from the player.</param>
    public void Wheel(float notches) => events.Add(new(InputEventKind.Wheel, Value: new(0, notches)));

    public void Touch(int fingerId, TouchPhase phase, Vector2 position) =>
        Add(new(InputEventKind.Touch, fingerId, On: phase == TouchPhase.Began, Value: position, Phase: phase));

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
            Add(new(InputEventKind.Key, (int)key, down, Place: place));
    }

    /// <summary>Queues the mouse button that the system emulates from the first finger, for code that does not handle touches.</summary>
    internal void ButtonForFinger(bool down) => Add(new(InputEventKind.Button, On: down, IsFinger: true));

    internal void RemoveFirst(int count) => events.RemoveRange(0, count);

    private void Add(in InputEvent change)
    {
        if (change.On)
            ForgetOldPress(change);
        events.Add(change);
    }

    /// <summary>
    /// Of the presses of one key, button or finger, lets two wait, enough for a double click, and drops the one before them. Somebody presses again
    /// and again while nothing moves: all that would go on long after, and press what has come up meanwhile.
    /// </summary>
    private void ForgetOldPress(in InputEvent next)
    {
        int first = FindPress(next, 0);
        int second = FindPress(next, first + 1);
        for (int i = second - 1; i >= first; i--)
        {
            if (events[i].IsOfSameSwitch(next))
                events.RemoveAt(i);
        }
    }

    private int FindPress(in InputEvent next, int start)
    {
        for (int i = start; i < events.Count; i++)
        {
            if (events[i].On && events[i].IsOfSameSwitch(next))
                return i;
        }
        return -1;
    }
}
