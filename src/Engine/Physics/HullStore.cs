using System.Numerics;
using System.Runtime.CompilerServices;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Quarn.Engine;

/// <summary>A cache of the convex hulls of meshes, each made once for all colliders that have the mesh.</summary>
internal sealed class HullStore
{
    /// <summary>With more points, a shape made of samples is faster and hardly different.</summary>
    private const int MostPoints = 300;

    private readonly ConditionalWeakTable<EngineObject, Hull> hulls = [];

    public RigidBodyShape Of(ConvexCollider collider)
    {
        var mesh = collider.Mesh;
        EngineObject key = mesh ?? (EngineObject)collider;
        int version = mesh?.Version ?? 0;
        if (hulls.TryGetValue(key, out var known) && known.Version == version)
            return known.Shape;
        if (mesh == null || IsFlat(mesh.Points))
            EngineConsole.Error($"{collider.Description}: {mesh?.Description ?? "no mesh"} is flat or empty and has no hull. The box around it takes its place.");
        var made = new Hull(version, mesh == null || IsFlat(mesh.Points) ? MakeBox(mesh?.Bounds ?? default) : Make(mesh));
        hulls.AddOrUpdate(key, made);
        return made.Shape;
    }

    private static PointCloudShape Make(Mesh mesh)
    {
        var points = new JVector[mesh.Points.Length];
        for (int i = 0; i < points.Length; i++)
            points[i] = mesh.Points[i].ToJitter();
        return points.Length <= MostPoints ? new PointCloudShape(points) : new PointCloudShape(ShapeHelper.SampleHull(points));
    }

    private static PointCloudShape MakeBox(Bounds bounds)
    {
        var half = new Vector3(PhysicsMath.Extent(bounds.Size.X), PhysicsMath.Extent(bounds.Size.Y), PhysicsMath.Extent(bounds.Size.Z)) / 2;
        var corners = new JVector[8];
        for (int i = 0; i < corners.Length; i++)
            corners[i] = (bounds.Center + half * new Vector3((i & 1) * 2 - 1, (i & 2) - 1, (i & 4) / 2 - 1)).ToJitter();
        return new PointCloudShape(corners);
    }

    /// <summary>Whether all points lie in one plane, whichever way that leans.</summary>
    private static bool IsFlat(ReadOnlySpan<Vector3> points)
    {
        if (points.Length < 4)
            return true;
        Vector3 first = points[0], along = default, normal = default;
        foreach (var point in points)
            along = Longer(along, point - first);
        foreach (var point in points)
            normal = Longer(normal, Vector3.Cross(along, point - first));
        float depth = 0;
        foreach (var point in points)
            depth = MathF.Max(depth, MathF.Abs(Vector3.Dot(normal, point - first)));

        // The normal's own length is in it twice: as a direction it would have length 1.
        return depth <= 1e-4f * along.Length() * normal.Length();
    }

    private static Vector3 Longer(Vector3 a, Vector3 b) => b.LengthSquared() > a.LengthSquared() ? b : a;

    private sealed record Hull(int Version, RigidBodyShape Shape);
}
