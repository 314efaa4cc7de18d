using System.Numerics;

namespace Quarn.Engine;

[Placeholder("navigation")]
public static class NavMesh
{
    public static bool Sample(Vector3 point, float maxDistance, int areaMask, out Vector3 nearest)
    {
        nearest = point;
        return false;
    }
}
