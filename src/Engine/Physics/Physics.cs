using System.Numerics;

namespace Quarn.Engine;

/// <summary>Questions to the world as it is now. Triggers count, inactive objects don't; lists are filled, not made.</summary>
public static class Physics
{
    private static PhysicsWorld? world;

    internal static PhysicsWorld World => world ??= new PhysicsWorld();

    /// <summary>Answers the nearest hit. What contains the ray's origin is not hit.</summary>
    public static bool Raycast(Ray ray, float maxDistance, out RayHit hit, int layerMask = -1) =>
        World.Queries.Raycast(ray, maxDistance, out hit, layerMask);

    /// <summary>Clears the list and gives each collider once, the nearest first. What contains the ray's origin is not hit.</summary>
    public static int RaycastAll(Ray ray, float maxDistance, List<RayHit> hits, int layerMask = -1) =>
        World.Queries.RaycastAll(ray, maxDistance, hits, layerMask);

    /// <summary>Fills the buffer with colliders in the order of their creation and answers their number; what does not fit is left out.</summary>
    public static int OverlapSphere(Vector3 center, float radius, Collider[] buffer, int layerMask = -1) =>
        World.Queries.OverlapSphere(center, radius, buffer, layerMask);

    internal static void Step() => world?.Step();

    internal static void RunTriggers() => world?.Triggers.Run();

    /// <summary>The simulation holds memory that no collector frees.</summary>
    [ResetsStatics]
    private static void ResetStatics()
    {
        world?.Dispose();
        world = null;
    }
}
