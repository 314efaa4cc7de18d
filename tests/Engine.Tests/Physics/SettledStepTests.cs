/*
 * Checks that a running physics world makes no garbage once it has warmed up. The one test fills a
 * scene and lets its local Play advance the time, move a trigger, a volume and perhaps a pit, step
 * the host and run two queries. Play runs unmeasured first and then inside Garbage.Of, once
 * without a pit and once with one.
 */
using System.Numerics;

namespace Quarn.Engine.Tests.Physics;

public sealed class SettledStepTests : IDisposable
{
    private readonly HeadlessHost host = TestHost.Start();
    private readonly List<RayHit> hits = [];
    private readonly Collider[] buffer = new Collider[100];

    public void Dispose() => host.Dispose();

    [Fact]
    public void BodiesTriggersQueriesAndAMovingPitMakeNoGarbage()
    {
        var floor = new PitFloor(20);
        for (int i = 0; i < 100; i++)
            Pieces.AddBox(new Vector3(i % 10 * 3 - 15, 0.4f, i / 10 * 3 - 15), 0.8f);
        var walker = new SceneObject("walker");
        walker.AddComponent<RigidBody>().UseGravity = false;
        walker.AddComponent<CapsuleCollider>().IsTrigger = true;
        var volume = new SceneObject("volume").AddComponent<SphereCollider>();
        (volume.IsTrigger, volume.Radius) = (true, 4);
        float time = 0;
        // Unmeasured, so that whatever grows on first use has grown before the count begins.
        Play(600, 0);

        Assert.Equal(0, Garbage.Of(() => Play(300, 0)));
        // 1200 steps are 20 seconds, a little over three rounds of the circle, so the pit has
        // already been everywhere it goes during the measured 5 seconds.
        Play(1200, 1);
        Assert.Equal(0, Garbage.Of(() => Play(300, 1)));

        void Play(int steps, float pitRadius)
        {
            for (int i = 0; i < steps; i++)
            {
                time += 1 / 60f;
                var place = new Vector3(MathF.Sin(time) * 12, 0, MathF.Cos(time) * 12);
                walker.Transform.Position = place + Vector3.UnitY;
                volume.Transform.Position = -place;
                if (pitRadius > 0)
                    floor.Move((place.X, place.Z, pitRadius));
                host.Step();
                Engine.Physics.OverlapSphere(place, 5, buffer);
                Engine.Physics.RaycastAll(new Ray(place with { Y = 1 }, new Vector3(1, -0.1f, 0)), 30, hits);
            }
        }
    }
}
