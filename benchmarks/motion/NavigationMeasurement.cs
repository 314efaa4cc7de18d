/*
 * Times the baking of a navigation mesh, then two loads on it that share 50 agents: ways across
 * the whole level, and walking towards targets that change. The last baked mesh stays on the
 * surface, and the agents are added only after that. The second load takes over the agents where
 * the first one left them.
 */
using System.Numerics;

namespace Quarn.Benchmarks.Motion;

/// <summary>50 agents on a level of 46 × 54 units, with a base, a ring of buildings and two walls in the middle.</summary>
internal static class NavigationMeasurement
{
    private const int Frames = 2000;

    public static int Run(string[] arguments)
    {
        using var host = new HeadlessHost(new HostOptions { GameAssemblies = [] });
        NavCircle[] built =
        [
            new(default, 1.5f),
            .. Enumerable.Range(0, 6).Select(i => new NavCircle(NavFrame.Flat(OnRing(i * MathF.Tau / 6, 6)), 1.1f)),
            .. Enumerable.Range(0, 10).Select(i => new NavCircle(new Vector2((i % 5 - 2) * 2.25f, i < 5 ? 11 : -11), 1)),
        ];
        var surface = new SceneObject("Level").AddComponent<NavMeshSurface>();
        Timings.Measure("baking", 50, () => surface.Data = NavMeshData.Bake(PlateMesh.Box(46, 54), built, 0.4f));

        var agents = Enumerable.Range(0, 50).Select(_ => new SceneObject("Agent").AddComponent<NavMeshAgent>(agent => agent.Speed = 2)).ToArray();
        Timings.Measure("frames in which agents wait for ways across the level", Frames, () =>
        {
            // A new round starts only when no agent waits. Each agent then goes from angle i, in
            // radians, to the opposite point of the ring.
            if (!Array.Exists(agents, static agent => agent.PathPending))
            {
                for (int i = 0; i < agents.Length; i++)
                {
                    agents[i].Warp(OnRing(i, 21));
                    agents[i].SetDestination(OnRing(i, -21));
                }
            }

            host.Step();
        });

        Timings.Measure("50 walking agents with sliding targets", Frames, () =>
        {
            for (int i = 0; i < agents.Length; i++)
            {
                var place = agents[i].Transform.Position;
                // Inside 2.3 an agent goes back to the outer ring, before it gets to the target
                // circle of 2.09. This also keeps a zero vector out of Normalize.
                if (place.Length() < 2.3f)
                    agents[i].Warp(OnRing(i, 21));
                else
                    agents[i].SetDestination(Vector3.Normalize(place) * 2.09f);
            }

            host.Step();
        });
        return 0;
    }

    private static Vector3 OnRing(float angle, float radius) => new Vector3(MathF.Sin(angle), 0, MathF.Cos(angle)) * radius;
}
