namespace Quarn.Engine;

/// <summary>A component that hears the events of the clips which the animator on its object plays.</summary>
public interface IClipEventReceiver
{
    /// <returns>False when it does not know this event.</returns>
    bool Receive(string name);
}
