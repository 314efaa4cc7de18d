namespace Quarn.Engine;

/// <summary>Work of the engine that ends on the main thread.</summary>
public class EngineOperation
{
    internal EngineOperation() { }

    public bool IsDone => throw new NotImplementedException();

    public float Progress => throw new NotImplementedException();

    public string? Error => throw new NotImplementedException();

    /// <summary>A handler that is added after the end runs at once.</summary>
    public event Action<EngineOperation>? Completed;
}

public sealed class SceneOperation : EngineOperation
{
    internal SceneOperation() { }

    /// <summary>While false, the scene is read but not woken, and progress rests at 0.9.</summary>
    public bool AllowActivation { get; set; } = true;
}
