using System.Numerics;
using System.Runtime.InteropServices;

namespace Quarn.Engine;

/// <summary>
/// Plans a way over the navigation mesh and tells the velocity along it. Agents pass through each other.
/// Without <see cref="UpdatePosition"/> somebody else moves the node, and the agent follows it.
/// </summary>
public sealed class NavMeshAgent : Component
{
    /// <summary>A node that is farther from the mesh is not on it.</summary>
    private const float PlacingDistance = 1;

    /// <summary>A goal that has moved less needs no search, as long as it can be seen from the corner before it.</summary>
    private const float SlidingDistance = 0.5f;

    /// <summary>A share of the speed.</summary>
    private const float LeastProgress = 0.4f;

    private const float Reached = 0.001f;

    /// <summary>Empty without a path; else the agent's own place comes first.</summary>
    private readonly List<Vector3> corners = [];
    private NavGrid? grid;
    private Vector3 position;
    private Vector3 nodePosition;
    private Vector3 placeAtLastStep;
    private Vector3 destination;
    private bool isOnMesh;

    [field: Stored] public float Speed { get; set; } = 3.5f;

    /// <summary>Degrees in a second.</summary>
    [field: Stored] public float AngularSpeed { get; set; } = 120;

    [field: Stored] public float Acceleration { get; set; } = 8;

    /// <summary>For those who ask. Ways keep the margin that the mesh was baked with.</summary>
    [field: Stored] public float Radius { get; set; } = 0.5f;

    [field: Stored] public float Height { get; set; } = 2;

    [field: Stored] public float StoppingDistance { get; set; }

    [field: Stored] public bool AutoBraking { get; set; } = true;

    [field: Stored] public bool UpdatePosition { get; set; } = true;

    [field: Stored] public bool UpdateRotation { get; set; } = true;

    public bool IsOnNavMesh => Follow();

    /// <summary>Also after the arrival, until <see cref="ResetPath"/>.</summary>
    public bool HasPath => Follow() && corners.Count > 0;

    /// <summary>It waits for its search, and walks its old path meanwhile.</summary>
    public bool PathPending { get; private set; }

    /// <summary>Along all corners; 0 without a path, and for a rest too short to be walked.</summary>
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

    /// <summary>Where the agent is, then what lies ahead. Valid until the agent is used again.</summary>
    public ReadOnlySpan<Vector3> Corners => Follow() ? CollectionsMarshal.AsSpan(corners) : [];

    private bool HasArrived => RemainingDistance <= MathF.Max(StoppingDistance, 0);

    /// <summary>Meant to be called in each frame. A target that cannot be reached stands for the nearest point that can.</summary>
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

    /// <summary>Takes agent and node to the nearest point of the mesh, without a path. False where there is no mesh.</summary>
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
        finder.Find(grid!, NavFrame.Flat(position), Goal(), corners);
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

    /// <summary>Takes notice of what has happened to node and mesh, and answers whether the agent is on it.</summary>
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

    /// <summary>A figure that turns softly never meets a corner exactly: it has passed it once it sees the next one.</summary>
    private void DropPassedCorners()
    {
        while (corners.Count > 2 && (Vector3.Distance(position, corners[1]) <= Reached || IsClear(position, corners[2])))
            corners.RemoveAt(1);
    }

    /// <summary>A figure that only grazes a wall slides past it. A search would give it a corner at its side, and it would jerk there and back.</summary>
    private bool IsHeldUp(float seconds) =>
        Vector3.Distance(placeAtLastStep, corners[1]) - Vector3.Distance(position, corners[1]) < Speed * seconds * LeastProgress;

    /// <summary>Who has been led off the line could walk against a wall for ever.</summary>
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

    /// <summary>Answers the point that lies this far along the path. Corners before it drop out.</summary>
    private Vector3 Walk(float distance)
    {
        var place = position;
        while (Vector3.Distance(place, corners[1]) is var leg && leg <= distance)
        {
            (place, distance) = (corners[1], distance - leg);
            if (corners.Count == 2)
                return place;
            corners.RemoveAt(1);
        }

        return place + Vector3.Normalize(corners[1] - place) * distance;
    }
}
