namespace Quarn.Engine;

/// <summary>A component that receives the clip events of the animator on its object.</summary>
public interface IClipEventReceiver
{
    /// <returns>False when it does not know this event.</returns>
    bool Receive(string name);
}
