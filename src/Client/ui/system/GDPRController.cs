namespace UIModule;

[Placeholder("consent")]
public sealed class GDPRController : ContextInstance
{
    public bool Accepted => true;

    /// <summary>Called when the player accepts.</summary>
    public void SetAcceptCallback(Action callback)
    {
    }
}
