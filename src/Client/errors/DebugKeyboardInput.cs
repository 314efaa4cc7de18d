/*
 * Watches for a fixed key combination, chosen in the constructor, by comparing it with the held
 * keys on each Update call and raising InputDetected when the combination becomes complete.
 */
using ObrelEngine;

/// <summary>A hidden key combination: keys that must be held at the same time.</summary>
public sealed class DebugKeyboardInput : IDebugInputSource
{
    private readonly KeyCode[] keyCodes_;
    private bool activeState_;

    public DebugKeyboardInput(DebugInputType type)
    {
        keyCodes_ = type switch
        {
            DebugInputType.LogReport => [KeyCode.K, KeyCode.T, KeyCode.P],
            DebugInputType.DebugDialogAction => [KeyCode.J, KeyCode.E, KeyCode.V, KeyCode.H],
            _ => [],
        };
        if (keyCodes_.Length == 0)
            Exc.Report(ExcMap.RUNTIME_WARNING, $"Debug input for {type} not implemented.");
    }

    public event Action? InputDetected;

    public void Update()
    {
        // The earlier state is kept so that a held combination raises the event once, not on each
        // update.
        var wasActive = activeState_;
        // TrueForAll is true for an empty array, so the length check keeps a type without keys
        // from firing.
        activeState_ = keyCodes_.Length > 0 && Array.TrueForAll(keyCodes_, Input.KeyHeld);
        if (activeState_ && !wasActive)
            InputDetected.SafeInvoke();
    }
}
