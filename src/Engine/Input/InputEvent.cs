using System.Numerics;

namespace Quarn.Engine;

internal enum InputEventKind { Key, Button, Pointer, Wheel, Touch, Stick, Text, Focus, Minimise, Resize }

/// <summary>One change of a device. Which members count depends on the kind.</summary>
/// <param name="Code">Key, button or finger.</param>
/// <param name="Place">Of a key: the key at the same physical position on a US keyboard.</param>
/// <param name="IsFinger">Of a button: the press is emulated from a touch.</param>
internal readonly record struct InputEvent(
    InputEventKind Kind, int Code = 0, bool On = false, Vector2 Value = default, TouchPhase Phase = default, KeyCode Place = default,
    string? Text = null, bool IsFinger = false)
{
    /// <summary>The number of frames that had begun when it came.</summary>
    public int Frame { get; } = Time.FrameCount;

    public bool IsPress => Kind switch
    {
        InputEventKind.Key or InputEventKind.Button => On,
        InputEventKind.Touch => Phase == TouchPhase.Began,
        _ => false,
    };
}
