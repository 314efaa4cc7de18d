/// <summary>Cuts the pits' openings out of the physical floor. Its polygons lie in a plane whose x and y are the world's x and z.</summary>
[Placeholder("scene components")]
public sealed class LocationColliderGenerator : Component
{
    /// <summary>The stamp: its path 0 is the outline of a pit of radius 1.</summary>
    [Stored] internal PolygonCollider2D _quarn2DCollider = null!;

    /// <summary>Path 0 is the floor's outline, the others are openings.</summary>
    [Stored] internal PolygonCollider2D _floor2DCollider = null!;
    [Stored] internal MeshCollider _generatedMeshCollider = null!;
    [Stored] internal float _initialScele = 1;
}
