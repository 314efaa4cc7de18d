using System.Numerics;

namespace Quarn.Engine;

/// <summary>Ray casts and overlap queries on the world as it is now. They find triggers, but no inactive objects, and fill the caller's lists.</summary>
public static class Physics
{
    private static PhysicsWorld? world;

    internal static PhysicsWorld World => world ??= new PhysicsWorld();

    /// <summary>Finds the nearest hit. A collider that contains the ray's origin is not hit.</summary>
    public static bool Raycast(Ray ray, float maxDistance, out RayHit hit, int layerMask = -1) =>
        World.Queries.Raycast(ray, maxDistance, out hit, layerMask);

    /// <summary>Clears the list and gives each collider once, the nearest first. What contains the ray's origin is not hit.</summary>
    public static int RaycastAll(Ray ray, float maxDistance, List<RayHit> hits, int layerMask = -1) =>
        World.Queries.RaycastAll(ray, maxDistance, hits, layerMask);

    /// <summary>
    /// Fills the buffer with the overlapping colliders in the order of their creation, and returns their number; what does not fit is left out.
    /// </summary>
    public static int OverlapSphere(Vector3 center, float radius, Collider[] buffer, int layerMask = -1) =>
        World.Queries.OverlapSphere(center, radius, buffer, layerMask);

    internal static void Step() => world?.Step();

    internal static void RunTriggers() => world?.Triggers.Run();

    /// <summary>Disposes the simulation, which holds unmanaged memory.</summary>
    [ResetsStatics]
    private static void ResetStatics()
    {
        world?.Dispose();
        world = null;
    }
}
