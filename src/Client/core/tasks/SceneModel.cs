namespace ObrelEngine.Infrastructure;

/// <summary>What is known of the scene that was loaded last.</summary>
public sealed class SceneModel : ContextInstance
{
    /// <summary>True when the scene has a navigation mesh.</summary>
    public bool navMeshAvailable;
}
