/*
 * Splits a mob's movement between its agent, which plans path and speed, and its animator, which
 * makes the steps. Update hands the agent's speed to the animation, OnRootMotion fits the animated
 * step to the mesh and writes it to both node and agent, and LateUpdate turns the mob to the next
 * corner. While the mob is culled, the animator is off and the agent moves and turns it. Without
 * an enabled agent these callbacks do nothing.
 */
using System.Numerics;
using AnimationsModule;

namespace MobGraphics;

/// <summary>Walks a mob along its agent's path, by the root motion of its animation, and keeps it on the navigation mesh.</summary>
public sealed class RootMotionNavMeshComponent : Component
{
    internal const float SmoothSeconds = 0.1f;

    private const float MeshSearchDistance = 1;
    private const float ScreenMargin = 100;
    private const float FarthestDepth = 10000;

    /// <summary>Turns on {localCulling} for all mobs.</summary>
    public static bool autoCulling;

    public AnimatorModel? animatorModel;

    /// <summary>When the mob is outside the view of {cullingAnchor}, disables the animator and lets the agent move the mob.</summary>
    public bool localCulling;
    public Camera? cullingAnchor;

    private NavMeshAgent? agent_;
    private Animator? animator_;
    private float applyVelocity_;
    /// <summary>
    /// Squared length of the last step, kept by OnRootMotion for the distance check in LateUpdate.
    /// </summary>
    private float stepSquared_;
    private bool culled_;
    private bool agentTurnedBeforeCulling_;

    protected override void Awake()
    {
        agent_ = SceneObject.GetComponent<NavMeshAgent>();
        animator_ = SceneObject.GetComponent<Animator>();
        animator_.OrNone()?.ApplyRootMotion = true;
        // The agent must not move the node itself, or it would compete with OnRootMotion.
        agent_.OrNone()?.UpdatePosition = false;
    }

    protected override void Update()
    {
        if (GetEnabledAgent() is not { } agent || animatorModel is null)
            return;
        if (localCulling && cullingAnchor.Exists())
            SetCulled(!IsNearScreen(cullingAnchor.WorldToScreen(Transform.Position)), agent, animatorModel);
        if (agent.HasPath)
        {
            animatorModel.WalkSpeed = agent.Velocity.Length();
            return;
        }

        agent.Velocity = Vector3.Zero;
        // Without a path, a mob with a stopping distance eases to a halt over several frames;
        // others stop at once.
        if (animatorModel.WalkSpeed > 0)
            animatorModel.WalkSpeed = agent.StoppingDistance > 0 ? SlowDown(animatorModel.WalkSpeed) : 0;
    }

    protected override void OnRootMotion()
    {
        if (GetEnabledAgent() is not { } agent || !TryGetDestination(agent, out var destination) || !TryFindOnMesh(agent, animator_!.RootPosition, out var next))
            return;
        var position = Transform.Position;
        var distanceSquared = Vector3.DistanceSquared(position, destination);
        stepSquared_ = Vector3.DistanceSquared(position, next);
        // True when the corner is a few steps away. At 0.02 s a frame the factor is 25, so a step
        // of 0.1 passes within 0.5 units, which is five steps.
        if (distanceSquared < stepSquared_ / Time.DeltaTime * 0.5f)
        {
            var leftSquared = Vector3.DistanceSquared(next, destination);
            // The step would end farther from the corner than it began, so the mob halts on the
            // corner. With the corner 0.04 ahead, a step of 0.1 leaves 0.06.
            if (leftSquared > distanceSquared)
            {
                agent.Velocity = Vector3.Zero;
                next = destination;
            }
            else if (leftSquared > 0 && Vector3.Dot(destination - position, next - position) < distanceSquared)
            {
                TurnTowards(destination, 1);
            }
        }

        // The height comes from the agent, the rest from the step. Both get the same position, so
        // they can't drift apart.
        agent.NextPosition = Transform.Position = next with { Y = agent.NextPosition.Y };
    }

    protected override void LateUpdate()
    {
        if (GetEnabledAgent() is not { UpdateRotation: false } agent || !TryGetDestination(agent, out var destination))
            return;

        // The last step may have ended just beyond the corner, and the mob would look back at it.
        if (Vector3.DistanceSquared(Transform.Position, destination) > stepSquared_)
            TurnTowards(destination, Time.DeltaTime * agent.AngularSpeed);
    }

    /// <summary>Gets the next corner of the path.</summary>
    private static bool TryGetDestination(NavMeshAgent agent, out Vector3 destination)
    {
        var corners = agent.HasPath ? agent.Corners : [];
        destination = corners.Length >= 2 ? corners[1] : default;
        return corners.Length >= 2;
    }

    /// <summary>
    /// Tries the mesh within 1 unit of the point, then the edge nearest the agent, then the edge
    /// nearest the point. If all fail, the step is dropped.
    /// </summary>
    private static bool TryFindOnMesh(NavMeshAgent agent, Vector3 point, out Vector3 nearest) =>
        NavMesh.Sample(point, MeshSearchDistance, NavMesh.AllAreas, out nearest)
        || agent.ClosestEdge(out nearest)
        || NavMesh.ClosestEdge(point, NavMesh.AllAreas, out nearest);

    private static bool IsNearScreen(Vector3 point)
    {
        var margin = new Vector3(ScreenMargin);
        return Bounds.FromCorners(-margin, new Vector3(Screen.Width, Screen.Height, FarthestDepth) + margin).Contains(point);
    }

    [ResetsStatics]
    private static void ResetStatics() => autoCulling = false;

    private NavMeshAgent? GetEnabledAgent() => agent_.Exists() && agent_.Enabled ? agent_ : null;

    private float SlowDown(float speed) => Smoothing.Damp(speed, 0, ref applyVelocity_, SmoothSeconds, float.PositiveInfinity, Time.DeltaTime);

    /// <param name="share">The fraction of the remaining angle; more than 1 counts as 1.</param>
    private void TurnTowards(Vector3 destination, float share)
    {
        var way = (destination - Transform.Position) with { Y = 0 };
        // The negated test also rejects NaN, and a way this short has no usable direction.
        if (!(share > 0) || way.LengthSquared() < 1e-10f)
            return;
        // Yaw 0 faces +Z; a way of (1, 0, 0) gives 90 degrees.
        var facing = Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.Atan2(way.X, way.Z));
        Transform.Rotation = Quaternion.Slerp(Transform.Rotation, facing, MathF.Min(share, 1));
    }

    private void SetCulled(bool culled, NavMeshAgent agent, AnimatorModel model)
    {
        // A repeated call must stop here, or it would save the rotation setting that culling
        // itself has forced to true.
        if (culled == culled_)
            return;
        culled_ = culled;
        animator_.OrNone()?.Enabled = !culled;
        agent.UpdatePosition = culled;
        if (culled)
            agentTurnedBeforeCulling_ = agent.UpdateRotation;
        else
            model.walkTransitionDuration = 0;
        agent.UpdateRotation = culled || agentTurnedBeforeCulling_;
        model.dirty = true;
    }
}
