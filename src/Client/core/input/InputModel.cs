using System.Numerics;

namespace ObrelEngine.Infrastructure;

/// <summary>What the input services share: pointers, modifier keys and the limits of a click.</summary>
public sealed class InputModel : SharedObjectWithDisposeFlagCheck
{
    /// <summary>The middle of the screen.</summary>
    public Vector2 Center;

    /// <summary>The pointer being processed, or the last one that was.</summary>
    public InputInstance? CurrentInstance;

    /// <summary>The touch that steers movement. The input services never set it.</summary>
    public InputInstance? MoveTouch;

    /// <summary>Allows the movement keys, and in the editor letters and numbers.</summary>
    public bool allowHotkeyProcess;
    public bool Alt;
    public bool Shift;
    public bool Space;

    /// <summary>A press that moves this many pixels is not a click.</summary>
    public float clickDistanceTreshold = 25;

    /// <summary>The longest press that counts as a click, in seconds.</summary>
    public float clickDurationTreshold = 0.25f;

    public event Action? MoveTouchUpdated;

    public List<InputInstance> InputInstances { get; } = [];

    public Vector3 Target => new(Center, 0);

    public InputInstance GetInstance(int index) => CurrentInstance = InputInstances[index];

    public InputInstance? GetPressedTouch() => InputInstances.Find(static instance => instance.Pressed);

    public void InvokeMoveTouchUpdated() => MoveTouchUpdated.SafeInvoke();

    protected override void OnDispose()
    {
        foreach (var instance in InputInstances)
            instance.Dispose();
        InputInstances.Clear();
        MoveTouchUpdated = null;
    }
}
