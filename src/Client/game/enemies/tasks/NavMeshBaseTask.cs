using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using AnimationsModule;
using ObjectsInteractionsModule;
using QuarnGameBase;

/// <summary>A task that walks a mob over the navigation mesh. The mob stops when the task ends.</summary>
public abstract class NavMeshBaseTask : TreeTask
{
    /// <summary>A marker in a list of way points: the mob teleports to the point after this marker.</summary>
    public static readonly Vector3 Teleport = new(float.PositiveInfinity);

    /// <summary>A way point nearer than this counts as reached.</summary>
    private const float ReachedDistance = 0.2f;

    /// <summary>The largest distance from which a way point is snapped onto the navigation mesh.</summary>
    private const float SnapDistance = 1;

    /// <summary>The object whose agent moves. Defaults to the tree's own object.</summary>
    [Stored] public SharedSceneObject targetSceneObject = null!;

    protected NavMeshAgent? navMeshAgent;
    protected TreeStatus status_;

    private AnimatorModel? animatorModel_;
    private bool hasWarned_;

    private SceneObject Walker => targetSceneObject.Value.OrNone() ?? SceneObject;

    public static bool IsOnTheMove(NavMeshAgent? agent) => BaseInteractorModel.OnTheMove(agent);

    public static bool IsTeleport(Vector3 point) => point.X == Teleport.X;

    protected override void OnEnd() => StopAgent();

    protected override void OnReset() => ResetAgent();

    /// <summary>Finds the agent, puts it back onto the mesh, and starts the walking animation.</summary>
    protected void InitAgent()
    {
        navMeshAgent = Walker.GetComponent<NavMeshAgent>();
        animatorModel_ = SceneObject.GetComponent<MobHierarchy>()?.view.View?.AnimatorModel;
        if (!navMeshAgent.Exists())
        {
            // Once, since a repeater starts the task again in each tick.
            if (!hasWarned_)
                EngineConsole.Warn("NavMeshAgent is null");
            hasWarned_ = true;
            return;
        }

        navMeshAgent.Warp(navMeshAgent.Transform.Position);
        navMeshAgent.Enabled = true;
        animatorModel_?.WalkSpeed = navMeshAgent.Speed;
    }

    protected bool OnTheMove() => IsOnTheMove(navMeshAgent);

    protected void SetDestination(Vector3 point) => navMeshAgent.OrNone()?.SetDestination(point);

    protected void StopAgent()
    {
        animatorModel_?.WalkSpeed = 0;
        navMeshAgent.OrNone()?.ResetPath();
    }

    protected void ResetAgent()
    {
        targetSceneObject = new SharedSceneObject();
        StopAgent();
    }

    /// <summary>Returns whether the mob still has to walk to this point. If not, sets the status: Failure without a list, otherwise Success.</summary>
    protected bool CanGo([NotNullWhen(true)] Vector3[]? points, int index)
    {
        if (points is not null && index < points.Length && Vector3.Distance(points[index], Walker.Transform.Position) >= ReachedDistance)
            return true;
        status_ = points is null ? TreeStatus.Failure : TreeStatus.Success;
        return false;
    }

    /// <summary>Starts walking to the point. At a teleport marker it advances to the next point and jumps there, if the list has one.</summary>
    protected void GoOrTeleport(Vector3[] way, ref int progress)
    {
        var point = way[progress];
        if (!IsTeleport(point))
        {
            SetDestination(NavMesh.Sample(point, SnapDistance, NavMesh.AllAreas, out var onMesh) ? onMesh : point);
            return;
        }

        while (progress < way.Length && IsTeleport(way[progress]))
            progress++;
        if (progress < way.Length)
            navMeshAgent.OrNone()?.Warp(way[progress]);
    }
}
