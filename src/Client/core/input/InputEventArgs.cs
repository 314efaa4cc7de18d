using System.Numerics;

namespace ObrelEngine.Infrastructure;

/// <summary>What the events of pointers and keys carry. Each event fills its own part.</summary>
public sealed class InputEventArgs : EventArgs
{
    /// <summary>The number on the key.</summary>
    public int? alpha;

    /// <summary>What stands in the scene under a click.</summary>
    public RayHit? hit;
    public Vector2 holdStartPosition;
    public KeyCode keyCode;
    public Vector2 pointerPosition;
    public float scrollDelta;

    /// <summary>For handlers among themselves.</summary>
    public bool used;
    public InputInstance? touch;
}
