using System.Runtime.InteropServices;

namespace Quarn.Engine;

/// <summary>The frame's Agents stage: carves the obstacles, runs the queued path searches, and steers all agents.</summary>
internal static class NavigationStage
{
    /// <summary>The budget of path searches. A count and not a time, so that the game is deterministic.</summary>
    private const int SearchesPerFrame = 4;

    private static readonly List<NavMeshAgent> Waiting = [];
    private static readonly List<NavCircle> Circles = [];
    private static WayFinder? finder;
    private static int searches;

    public static void Run()
    {
        CarveObstacles();
        searches = 0;
        Serve();
        foreach (var agent in ComponentList<NavMeshAgent>.Running)
            agent.Step(Time.DeltaTime);
    }

    /// <summary>Requests a path search. It runs inside the call, or in a later frame if this one's budget is used up.</summary>
    public static void Ask(NavMeshAgent agent)
    {
        Waiting.Add(agent);
        Serve();
    }

    public static void Withdraw(NavMeshAgent agent) => Waiting.Remove(agent);

    private static void Serve()
    {
        for (; searches < SearchesPerFrame && Waiting.Count > 0; searches++)
        {
            var agent = Waiting[0];
            Waiting.RemoveAt(0);
            agent.Search(finder ??= new WayFinder());
        }
    }

    private static void CarveObstacles()
    {
        if (NavMesh.Grid is not { } grid)
            return;
        foreach (var obstacle in ComponentList<NavMeshObstacle>.Running)
        {
            if (obstacle.Step(Time.DeltaTime, grid.Frame.Height) is { } circle)
                Circles.Add(circle);
        }

        foreach (var surface in ComponentList<NavMeshSurface>.Running)
            surface.Carve(CollectionsMarshal.AsSpan(Circles));
        Circles.Clear();
    }

    [ResetsStatics]
    private static void ResetStatics()
    {
        Waiting.Clear();
        (finder, searches) = (null, 0);
    }
}
