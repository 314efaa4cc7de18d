namespace ObrelEngine.Infrastructure;

/// <summary>What is known of the scene that was loaded last.</summary>
public sealed class SceneModel : ContextInstance
{
    /// <summary>Characters can find their way.</summary>
    public bool navMeshAvailable;
}
