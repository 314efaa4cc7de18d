using System.Numerics;

namespace ObrelEngine.Infrastructure;

/// <summary>The arguments of pointer and key events. Each event fills only the fields that concern it.</summary>
public sealed class InputEventArgs : EventArgs
{
    /// <summary>The digit of a number key.</summary>
    public int? alpha;

    /// <summary>The raycast hit of a click on a scene object.</summary>
    public RayHit? hit;
    public Vector2 holdStartPosition;
    public KeyCode keyCode;
    public Vector2 pointerPosition;
    public float scrollDelta;

    /// <summary>A "handled" flag that handlers can set for each other.</summary>
    public bool used;
    public InputInstance? touch;
}
