namespace QuarnBuildingModule;

/// <summary>What has to be known for scattering things over a level.</summary>
public sealed class QuarnSceneHierarchy : Component
{
    [Stored] public MeshRenderer FloorPlane = null!;

    /// <summary>Nothing is put where these stand.</summary>
    [Stored] public MeshRenderer[] ExcludedObjects = [];
    [Stored] public Transform[] ResourceSpawnAreaPoints = [];
}
