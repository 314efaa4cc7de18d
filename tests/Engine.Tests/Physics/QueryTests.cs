/*
 * Checks what rays and overlap queries return: current positions even without simulated time, one
 * hit per collider, a fixed order, layer masks and limits of distance and buffer. Tests place unit
 * boxes, a sphere or a wall along the X or Z axis, so that expected distances can be read from the
 * coordinates. The list and the array are reused between queries within a test, so they also show
 * that old results are replaced.
 */
using System.Numerics;

namespace Quarn.Engine.Tests.Physics;

using Physics = Quarn.Engine.Physics;

public sealed class QueryTests : IDisposable
{
    private readonly HeadlessHost host = TestHost.Start();
    private readonly List<RayHit> hits = [];
    private readonly Collider[] buffer = new Collider[4];

    public void Dispose() => host.Dispose();

    [Fact]
    public void QueriesSeeNodesAsTheyStandNowEvenWhileTimeRests()
    {
        Time.Scale = 0;
        var carrier = new SceneObject("carrier").Transform;
        var target = new SceneObject("target", carrier).AddComponent<SphereCollider>();
        target.IsTrigger = true;
        // Asked before the first step, so a new collider must be found without one, and although
        // it is a trigger.
        Assert.Equal(1, Physics.OverlapSphere(default, 1, buffer));
        host.Step(3);
        // Moves the parent, not the target, and no step follows before the queries.
        carrier.Position = new Vector3(0, 0, 20);

        Assert.Equal(0, Physics.OverlapSphere(default, 1, buffer));
        Assert.Equal(1, Physics.OverlapSphere(new Vector3(0, 0, 21), 0.6f, buffer));
        Assert.Same(target, buffer[0]);
        // The direction is 4 long, yet the distance comes back in world units: 20 less the
        // sphere's radius of 0.5.
        Assert.True(Physics.Raycast(new Ray(default, new Vector3(0, 0, 4)), 100, out var hit));
        Assert.Same(target, hit.Collider);
        Assert.Equal(19.5f, hit.Distance, 0.01f);
        Assert.Equal(-1, hit.Normal.Z, 0.01f);
        Assert.False(Physics.Raycast(new Ray(default, Vector3.UnitZ), 19, out _));
        target.SceneObject.SetActive(false);
        Assert.False(Physics.Raycast(new Ray(default, Vector3.UnitZ), 100, out _));
    }

    [Fact]
    public void ARayGivesEachColliderOnceNearestFirstAndLeavesOutWhatItStartsIn()
    {
        var far = Add(10, 0);
        var around = Add(0, 0);
        var near = Add(4, 3);
        var ground = new SceneObject("wall").AddComponent<MeshCollider>();
        ground.Transform.Position = new Vector3(7, 0, 0);
        ground.Mesh = new Mesh { Name = "wall" };
        // Two triangles that share the edge which the ray meets; they face the origin.
        ground.Mesh.Set([new Vector3(0, -1, -1), new Vector3(0, 1, -1), new Vector3(0, 1, 1), new Vector3(0, -1, 1)], [0, 2, 1, 0, 3, 2]);
        // A leftover entry that RaycastAll has to remove before it adds its own.
        hits.Add(default);

        Assert.Equal(3, Physics.RaycastAll(new Ray(default, Vector3.UnitX), 50, hits));
        Assert.Equal([near, ground, far], hits.Select(hit => hit.Collider));
        // The mask leaves out layer 3, which only near is on.
        Assert.Equal(2, Physics.RaycastAll(new Ray(default, Vector3.UnitX), 50, hits, ~(1 << 3)));
        // The ray now begins outside around and ends at 4.6, past the face of near at 3.5 but
        // short of the wall at 7.
        Assert.Equal(2, Physics.RaycastAll(new Ray(new Vector3(-5, 0, 0), Vector3.UnitX), 9.6f, hits));
        Assert.Same(around, hits[0].Collider);
        // A ray without a direction hits nothing and does not throw.
        Assert.Equal(0, Physics.RaycastAll(new Ray(default, default), 50, hits));
    }

    [Fact]
    public void ASphereGivesCollidersInTheOrderOfTheirCreationAsFarAsTheyFit()
    {
        // Created from x = 5 down to 0, so the order of creation is the reverse of the distance;
        // layers alternate between 0 and 1.
        var all = Enumerable.Range(0, 6).Select(i => Add(5 - i, i % 2)).ToArray();
        // Six boxes are touched but the buffer holds four: the result counts what was written, and
        // the first four created win, not the nearest.
        Assert.Equal(4, Physics.OverlapSphere(default, 10, buffer));
        Assert.Equal(all[..4], buffer);
        Assert.Equal(3, Physics.OverlapSphere(default, 10, buffer, 1 << 1));
        Assert.Equal([all[1], all[3], all[5]], buffer[..3]);

        // The corner of its box is near, the box itself is not.
        Assert.Equal(0, Physics.OverlapSphere(new Vector3(6.4f, 1.4f, 0), 1, buffer));
    }

    private static Collider Add(float x, int layer)
    {
        var node = new SceneObject($"at {x}") { Layer = layer };
        node.Transform.Position = new Vector3(x, 0, 0);
        return node.AddComponent<BoxCollider>();
    }
}
