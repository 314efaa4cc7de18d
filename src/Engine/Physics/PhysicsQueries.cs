/*
 * Answers ray casts and sphere overlaps in two stages: the tree gives candidate shapes by their
 * boxes, then each shape is tested exactly and filtered by layer. Each query first settles the
 * world, so changes made to nodes since the last step count. Results are sorted, so they don't
 * depend on the tree's order. The lists are shared between calls and emptied before returning, so
 * one query must not start inside another.
 */
using System.Numerics;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Quarn.Engine;

/// <summary>Runs ray casts and overlap queries, against the nodes as they stand now.</summary>
internal sealed class PhysicsQueries(PhysicsWorld world, DynamicTree tree)
{
    private readonly List<IDynamicTreeProxy> candidates = [];
    private readonly List<Collider> found = [];
    private readonly List<RayHit> firstHit = [];

    public bool Raycast(Ray ray, float maxDistance, out RayHit hit, int layerMask)
    {
        // The hits come sorted by distance, so the first is the nearest.
        bool hits = RaycastAll(ray, maxDistance, firstHit, layerMask) > 0;
        hit = hits ? firstHit[0] : default;
        firstHit.Clear();
        return hits;
    }

    public int RaycastAll(Ray ray, float maxDistance, List<RayHit> hits, int layerMask)
    {
        hits.Clear();
        float length = ray.Direction.Length();
        // The negated comparison also rejects NaN, which a plain length <= 0 would let through.
        if (!(length > 0) || !float.IsFinite(length) || !ray.Origin.IsFinite())
            return 0;
        world.Settle();
        // With a direction of length 1, the distance that comes back is in world units: (0, 0, 2)
        // becomes (0, 0, 1), and maxDistance means the same for both.
        JVector origin = ray.Origin.ToJitter(), direction = (ray.Direction / length).ToJitter();
        tree.Query(candidates, origin, direction);
        foreach (var candidate in candidates)
        {
            var shape = (RigidBodyShape)candidate;
            var collider = ((IColliderShape)candidate).Collider;
            if (IsIn(layerMask, collider) && shape.RayCast(origin, direction, out var normal, out float distance) && distance <= maxDistance)
                Add(hits, new RayHit(collider, (origin + direction * distance).ToVector(), normal.ToVector(), distance));
        }

        candidates.Clear();

        // The shapes around the origin have answered without a normal.
        hits.RemoveAll(static hit => hit.Normal == default);
        // Equal distances fall back to the instance id, which keeps the order the same from run to
        // run.
        hits.StableSort(static (a, b) => a.Distance != b.Distance ? a.Distance.CompareTo(b.Distance) : a.Collider.InstanceId.CompareTo(b.Collider.InstanceId));
        return hits.Count;
    }

    public int OverlapSphere(Vector3 center, float radius, Collider[] buffer, int layerMask)
    {
        if (!center.IsFinite() || !(radius >= 0) || !float.IsFinite(radius))
            return 0;
        world.Settle();
        // A radius of 0 is allowed and becomes a sphere of 0.001, because the library refuses
        // shapes without size. The box for the tree keeps the radius as given.
        var sphere = SupportPrimitives.CreateSphere(PhysicsMath.Extent(radius));
        var (middle, reach) = (center.ToJitter(), new JVector(radius));
        tree.Query(candidates, new JBoundingBox(middle - reach, middle + reach));
        foreach (var candidate in candidates)
        {
            var shape = (RigidBodyShape)candidate;
            var collider = ((IColliderShape)candidate).Collider;
            var body = shape.RigidBody!;
            // A solid collider has a single shape and can't turn up twice, so only ground pays for
            // the search through the list.
            if (IsIn(layerMask, collider) && NarrowPhase.Overlap(sphere, shape, JQuaternion.Identity, body.Orientation, middle, body.Position)
                && (collider is SolidCollider || !found.Contains(collider)))
                found.Add(collider);
        }

        candidates.Clear();
        found.StableSort(static (a, b) => a.InstanceId.CompareTo(b.InstanceId));
        int count = Math.Min(found.Count, buffer.Length);
        found.CopyTo(0, buffer, 0, count);
        found.Clear();
        return count;
    }

    /// <summary>
    /// The shift binds tighter than the &amp;: layer 3 tests bit 8, and a mask of -1 accepts every
    /// layer.
    /// </summary>
    private static bool IsIn(int layerMask, Collider collider) => (layerMask & 1 << collider.Owner.Layer) != 0;

    /// <summary>Ground is made of many shapes, of which the nearest counts.</summary>
    private static void Add(List<RayHit> hits, RayHit hit)
    {
        if (hit.Collider is MeshCollider)
        {
            for (int i = 0; i < hits.Count; i++)
            {
                if (hits[i].Collider != hit.Collider)
                    continue;
                // If one ground is hit at 5 and then at 3, the entry is replaced by the hit at 3;
                // a later one at 7 is dropped.
                if (hit.Distance < hits[i].Distance)
                    hits[i] = hit;
                return;
            }
        }

        hits.Add(hit);
    }
}
