/*
 * Measures physics steps while the scene grows: resting boxes, then a moving pit that cuts the
 * floor, then 50 walkers as well, and at last a sphere query. Each stage keeps the objects of the
 * one before, so their order decides what a number covers. Move places what is driven by hand and
 * then steps the host, while Returner lifts fallen boxes.
 */
using System.Numerics;
using Quarn.Gallery;

namespace Quarn.Benchmarks.Motion;

/// <summary>Headless frames of one step each, on a floor with 400 items. What falls comes back, so the floor stays full.</summary>
internal static class PhysicsMeasurement
{
    private const int Steps = 3000;
    private const float PitRadius = 1.5f;

    public static int Run(string[] arguments)
    {
        using var host = new HeadlessHost(new HostOptions { GameAssemblies = [] });
        var floor = new HoledFloor(24);
        for (int i = 0; i < 400; i++)
        {
            var item = new SceneObject("Item");
            // A grid of 20 by 20, from -19 to 19 on both axes. Half the box's edge is 0.4, so its
            // underside lies at height 0.
            item.Transform.Position = new Vector3(i % 20 * 2 - 19, 0.4f, i / 20 * 2 - 19);
            item.AddComponent<BoxCollider>().Size = new Vector3(0.8f);
            item.AddComponent<RigidBody>();
        }

        Timings.Measure("400 resting items", Steps, () => host.Step());

        var pit = new SceneObject("Pit").Transform;
        pit.SceneObject.AddComponent<CylinderCollider>(volume => (volume.IsTrigger, volume.Radius, volume.Height) = (true, PitRadius, 2.4f));
        var collector = new SceneObject("Collector", pit);
        // The plate moves with the pit, its parent. It reaches 48 to each side and the pit strays
        // at most 18 along an axis, so 30 units around the centre stay covered.
        collector.AddComponent<BoxCollider>(plate => (plate.IsTrigger, plate.Center, plate.Size) = (true, new Vector3(0, -4, 0), new Vector3(96, 1, 96)));
        collector.AddComponent<Returner>();
        var walkers = new List<Transform>();
        // The list of walkers is still empty here; Move captures the list itself and so finds the
        // walkers added later.
        Timings.Measure("with a moving pit, floor cutting and triggers", Steps, Move);

        for (int i = 0; i < 50; i++)
        {
            var walker = new SceneObject("Enemy");
            walker.AddComponent<CapsuleCollider>(body => (body.IsTrigger, body.Center) = (true, Vector3.UnitY));
            walker.AddComponent<RigidBody>().UseGravity = false;
            walkers.Add(walker.Transform);
        }

        Timings.Measure("with 50 walking enemies more", Steps, Move);
        var found = new Collider[500];
        Timings.Measure("overlap sphere over all of them", Steps, () => Physics.OverlapSphere(default, 40, found));
        return 0;

        void Move()
        {
            float time = (float)Time.Elapsed;
            pit.Position = new Vector3(MathF.Sin(time * 0.17f), 0, MathF.Cos(time * 0.11f)) * 18;
            // The hole must follow the pit before the step, or the boxes would meet the floor of
            // the last frame.
            floor.Open(pit.Position, PitRadius);
            for (int i = 0; i < walkers.Count; i++)
                walkers[i].Position = new Vector3(MathF.Sin(time * 0.1f + i), 0, MathF.Cos(time * 0.1f + i)) * (5 + i * 0.3f);
            host.Step();
        }
    }

    private sealed class Returner : Component
    {
        protected internal override void OnTriggerEnter(Collider other)
        {
            // Only the height changes, and the speed is cleared so that it does not build up from
            // fall to fall. The collider must have a body.
            other.Transform.Position = other.Transform.Position with { Y = 2 };
            other.Body!.Velocity = default;
        }
    }
}
