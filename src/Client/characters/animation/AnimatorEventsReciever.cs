using ObrelEngine;

namespace AnimationsModule;

/// <summary>Accepts every animation event that the characters' clips have, and forwards two: the step and the power-up start.</summary>
public sealed class AnimatorEventsReciever : Component, IClipEventReceiver
{
    public event Action? Step;

    public event Action? PowerUpStarted;

    public bool Receive(string name)
    {
        switch (name)
        {
            case AnimatorStepEventReciever.EventName:
                Step.SafeInvoke();
                return true;
            case "PowerUpStart":
                PowerUpStarted?.Invoke();
                return true;
            default:
                return name is "TestEvent" or "NewEvent" or "contact" or "contact_left" or "contact_right" or "start" or "missile" or "physics" or "rest";
        }
    }
}
