using System.Numerics;

namespace Quarn.Engine;

/// <summary>Queries on the navigation mesh of the loaded level. All of it is one area, so every mask with its lowest bit set means all.</summary>
public static class NavMesh
{
    public const int AllAreas = -1;

    /// <summary>The current grid. Null between levels: a scene no longer counts from the moment its unload is requested.</summary>
    internal static NavGrid? Grid
    {
        get
        {
            NavGrid? newest = null;
            foreach (var surface in ComponentList<NavMeshSurface>.Running)
            {
                if (surface.Owner.Scene.IsLoaded)
                    newest = surface.Grid ?? newest;
            }

            return newest;
        }
    }

    /// <summary>Finds the nearest point of the mesh; the height counts towards the distance.</summary>
    public static bool Sample(Vector3 point, float maxDistance, int areaMask, out Vector3 nearest)
    {
        nearest = point;
        return GridFor(areaMask) is { } grid && grid.Sample(point, maxDistance, out nearest);
    }

    /// <summary>Finds the nearest point on the border of the mesh, from inside or outside.</summary>
    public static bool ClosestEdge(Vector3 point, int areaMask, out Vector3 nearest)
    {
        nearest = point;
        return GridFor(areaMask) is { } grid && grid.ClosestEdge(point, out nearest);
    }

    private static NavGrid? GridFor(int areaMask) => (areaMask & 1) != 0 ? Grid : null;
}
