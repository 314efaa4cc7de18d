using ObrelEngine;

namespace AnimationsModule;

/// <summary>Turns the clips' "step" events into a footstep event.</summary>
public sealed class AnimatorStepEventReciever : Component, IClipEventReceiver
{
    public const string EventName = "step";

    public event Action? Step;

    public bool Receive(string name)
    {
        if (name != EventName)
            return false;
        Step.SafeInvoke();
        return true;
    }
}
