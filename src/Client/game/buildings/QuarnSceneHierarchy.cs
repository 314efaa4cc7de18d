namespace QuarnBuildingModule;

/// <summary>The scene references needed to scatter items over a level.</summary>
public sealed class QuarnSceneHierarchy : Component
{
    [Stored] public MeshRenderer FloorPlane = null!;

    /// <summary>Nothing is spawned where these stand.</summary>
    [Stored] public MeshRenderer[] ExcludedObjects = [];
    [Stored] public Transform[] ResourceSpawnAreaPoints = [];
}
