using System.Numerics;
using System.Runtime.InteropServices;

namespace Quarn.Engine;

/// <summary>
/// Finds a path over the navigation mesh and gives the velocity along it. Agents pass through each other. Without <see cref="UpdatePosition"/>
/// somebody else moves the node, and the agent follows it.
/// </summary>
public sealed class NavMeshAgent : Component
{
    /// <summary>A node that is farther from the mesh is not on it.</summary>
    private const float PlacingDistance = 1;

    /// <summary>A goal that has moved less needs no search, as long as it can be seen from the corner before it.</summary>
    private const float SlidingDistance = 0.5f;

    /// <summary>An agent that nears its next corner at less than this fraction of its speed counts as held up.</summary>
    private const float LeastProgress = 0.4f;

    private const float Reached = 0.001f;

    /// <summary>The path's corners, starting with the agent's own position. Empty without a path.</summary>
    private readonly List<Vector3> corners = [];
    private NavGrid? grid;
    private Vector3 position;
    private Vector3 nodePosition;
    private Vector3 placeAtLastStep;
    private Vector3 destination;
    private bool isOnMesh;

    [field: Stored] public float Speed { get; set; } = 3.5f;

    /// <summary>The turning speed, in degrees per second.</summary>
    [field: Stored] public float AngularSpeed { get; set; } = 120;

    [field: Stored] public float Acceleration { get; set; } = 8;

    /// <summary>Informational only: paths keep the margin that the mesh was baked with.</summary>
    [field: Stored] public float Radius { get; set; } = 0.5f;

    [field: Stored] public float Height { get; set; } = 2;

    [field: Stored] public float StoppingDistance { get; set; }

    [field: Stored] public bool AutoBraking { get; set; } = true;

    [field: Stored] public bool UpdatePosition { get; set; } = true;

    [field: Stored] public bool UpdateRotation { get; set; } = true;

    public bool IsOnNavMesh => Follow();

    /// <summary>Whether the agent has a path. Stays true after the arrival, until <see cref="ResetPath"/>.</summary>
    public bool HasPath => Follow() && corners.Count > 0;

    /// <summary>True while the agent waits for its path search. It follows its old path meanwhile.</summary>
    public bool PathPending { get; private set; }

    /// <summary>The length of the remaining path; 0 without a path, and when it is too short to be walked.</summary>
    public float RemainingDistance
    {
        get
        {
            Follow();
            float sum = 0;
            for (int i = 1; i < corners.Count; i++)
                sum += Vector3.Distance(corners[i - 1], corners[i]);
            return sum > Reached ? sum : 0;
        }
    }

    /// <summary>Towards the next corner, and exactly zero within the stopping distance of the end.</summary>
    public Vector3 Velocity
    {
        get;
        set => field = value.IsFinite() ? value : throw new ArgumentException($"{Description}: {value} is no motion, all numbers have to be finite.");
    }

    /// <summary>Where the agent is on the mesh.</summary>
    public Vector3 NextPosition
    {
        get => Follow() ? position : Transform.Position;
        set
        {
            if (Follow())
                Place(value);
        }
    }

    /// <summary>The path: the agent's position, then the corners ahead. Valid until the agent is used again.</summary>
    public ReadOnlySpan<Vector3> Corners => Follow() ? CollectionsMarshal.AsSpan(corners) : [];

    private bool HasArrived => RemainingDistance <= MathF.Max(StoppingDistance, 0);

    /// <summary>Sets the target; meant to be called in each frame. An unreachable one is replaced by the nearest reachable point.</summary>
    public void SetDestination(Vector3 target)
    {
        if (!target.IsFinite())
            throw new ArgumentException($"{Description}: {target} is no destination, all numbers have to be finite.", nameof(target));
        if (!Follow())
            return;
        destination = target;
        var goal = Goal();
        if (grid!.IsClear(NavFrame.Flat(position), goal))
        {
            ClearPath();
            corners.Add(position);
            corners.Add(grid.Frame.ToWorld(goal));
        }
        else if (corners.Count > 2 && Vector2.Distance(NavFrame.Flat(corners[^1]), goal) <= SlidingDistance && grid.IsClear(NavFrame.Flat(corners[^2]), goal))
        {
            corners[^1] = grid.Frame.ToWorld(goal);
        }
        else
        {
            AskForSearch();
        }

        if (HasArrived)
            Velocity = default;
    }

    /// <summary>Teleports agent and node to the nearest point of the mesh, and clears the path. False where there is no mesh.</summary>
    public bool Warp(Vector3 target)
    {
        if (!NavMesh.Sample(target, float.PositiveInfinity, NavMesh.AllAreas, out var nearest))
            return false;
        ResetPath();
        Transform.Position = nearest;
        return true;
    }

    public void ResetPath()
    {
        ClearPath();
        Velocity = default;
    }

    public bool ClosestEdge(out Vector3 nearest) => NavMesh.ClosestEdge(NextPosition, NavMesh.AllAreas, out nearest) && isOnMesh;

    internal override void Left()
    {
        ResetPath();
        (grid, isOnMesh) = (null, false);
    }

    internal void Search(WayFinder finder)
    {
        // Following may find the path blocked. While it is still pending, that asks for no second search.
        bool canWalk = Follow();
        PathPending = false;
        if (!canWalk)
            return;
        corners.Clear();
        corners.Add(position);
        finder.Find(grid!, NavFrame.Flat(position), Goal(), slides: !UpdatePosition, corners);
    }

    internal void Step(float seconds)
    {
        if (!HasPath || seconds <= 0)
            return;
        DropPassedCorners();
        if (IsHeldUp(seconds) && IsBlockedAhead())
            AskForSearch();
        placeAtLastStep = position;
        Velocity = HasArrived ? default : Steer(seconds);
        if (Velocity == default)
            return;
        if (UpdateRotation)
            Turn(seconds);
        if (UpdatePosition)
            Transform.Position = Walk(Velocity.Length() * seconds);
    }

    /// <summary>Catches up with changes of node and mesh, and returns whether the agent is on the mesh.</summary>
    private bool Follow()
    {
        if (!IsRunning)
            return false;
        var (current, node) = (NavMesh.Grid, Transform.Position);
        if (current == grid && node == nodePosition)
            return isOnMesh;
        bool isOtherGrid = current != grid;
        (grid, nodePosition) = (current, node);
        Place(node);
        if (isOtherGrid && !IsPathClear())
            AskForSearch();
        return isOnMesh;
    }

    private void Place(Vector3 point)
    {
        isOnMesh = grid != null && grid.Sample(point, PlacingDistance, out position);
        if (!isOnMesh)
            ResetPath();
        else if (corners.Count > 0)
            corners[0] = position;
    }

    private Vector2 Goal() => grid!.NearestIn(grid.RegionAt(NavFrame.Flat(position)), NavFrame.Flat(destination));

    private void AskForSearch()
    {
        if (PathPending)
            return;
        PathPending = true;
        NavigationStage.Ask(this);
    }

    private void ClearPath()
    {
        corners.Clear();
        if (PathPending)
            NavigationStage.Withdraw(this);
        PathPending = false;
    }

    private bool IsClear(Vector3 from, Vector3 to) => grid!.IsClear(NavFrame.Flat(from), NavFrame.Flat(to));

    private bool IsPathClear()
    {
        for (int i = 1; i < corners.Count; i++)
        {
            if (!IsClear(corners[i - 1], corners[i]))
                return false;
        }

        return true;
    }

    /// <summary>Drops a corner once the next one is in line of sight: a figure that turns smoothly never meets a corner exactly.</summary>
    private void DropPassedCorners()
    {
        while (corners.Count > 2 && (Vector3.Distance(position, corners[1]) <= Reached || IsClear(position, corners[2])))
            corners.RemoveAt(1);
    }

    /// <summary>
    /// Whether the last step made too little progress. A figure that only grazes a wall slides past it: a search would give it a corner at its side,
    /// and it would jerk there and back.
    /// </summary>
    private bool IsHeldUp(float seconds) =>
        Vector3.Distance(placeAtLastStep, corners[1]) - Vector3.Distance(position, corners[1]) < Speed * seconds * LeastProgress;

    /// <summary>Whether the next cell towards the corner is blocked. An agent that was led off its path could walk against a wall for ever.</summary>
    private bool IsBlockedAhead()
    {
        var ahead = corners[1] - position;
        float distance = ahead.Length();
        return !IsClear(position, distance > NavMeshData.CellSize ? position + ahead * (NavMeshData.CellSize / distance) : corners[1]);
    }

    private Vector3 Steer(float seconds)
    {
        float speed = MathF.Min(Speed, Velocity.Length() + Acceleration * seconds);
        if (AutoBraking)
            speed = MathF.Min(speed, MathF.Sqrt(2 * Acceleration * RemainingDistance));
        var ahead = corners[1] - position;
        return ahead == default ? Velocity : Vector3.Normalize(ahead) * speed;
    }

    private void Turn(float seconds)
    {
        float now = Transform.EulerAngles.Y;
        float missing = MathF.IEEERemainder(float.RadiansToDegrees(MathF.Atan2(Velocity.X, Velocity.Z)) - now, 360);
        float most = MathF.Abs(AngularSpeed) * seconds;
        Transform.EulerAngles = new Vector3(0, now + Math.Clamp(missing, -most, most), 0);
    }

    /// <summary>Returns the point that lies this far along the path, and drops the corners before it.</summary>
    private Vector3 Walk(float distance)
    {
        var place = position;
        while (Vector3.Distance(place, corners[1]) <= distance)
        {
            distance -= Vector3.Distance(place, corners[1]);
            place = corners[1];
            if (corners.Count == 2)
                return place;
            corners.RemoveAt(1);
        }

        return place + Vector3.Normalize(corners[1] - place) * distance;
    }
}
