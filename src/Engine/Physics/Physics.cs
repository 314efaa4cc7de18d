using System.Numerics;

namespace Quarn.Engine;

/// <summary>Questions to the world as it is now. Triggers count, inactive objects don't; lists are filled, not made.</summary>
[Placeholder("physics")]
public static class Physics
{
    public static bool Raycast(Ray ray, float maxDistance, out RayHit hit, int layerMask = -1)
    {
        hit = default;
        return false;
    }

    public static int RaycastAll(Ray ray, float maxDistance, List<RayHit> hits, int layerMask = -1)
    {
        hits.Clear();
        return 0;
    }

    public static int OverlapSphere(Vector3 center, float radius, Collider[] buffer, int layerMask = -1) => 0;
}
