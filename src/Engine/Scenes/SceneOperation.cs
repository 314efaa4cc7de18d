namespace Quarn.Engine;

/// <summary>The asynchronous loading of a scene.</summary>
public sealed class SceneOperation : EngineOperation
{
    internal SceneOperation() { }

    /// <summary>While false, the scene is read but not woken, and progress rests at 0.9.</summary>
    public bool AllowActivation { get; set; } = true;

    internal bool IsCancelled { get; private set; }

    /// <summary>Gives up the scene; one that is just waking is unloaded as soon as it is awake. The operation then never completes.</summary>
    public void Cancel() => IsCancelled = true;
}
