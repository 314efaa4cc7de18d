/*
 * Puts a mob's rig on the navigation mesh when InitNavmesh is called; it takes none of the mob's
 * assets. InitNavmesh needs a scene with a mesh and a rig that has an instance, and otherwise does
 * nothing. It adds the agent, sets it up from the shared model's row, and then adds the walker
 * that moves the mob by that agent.
 */
using System.Numerics;
using MobsContent;
using ObrelEngine.Infrastructure;

namespace MobGraphics;

/// <summary>Gives the rig a navigation agent that finds its paths, and the component that walks them.</summary>
public sealed class NavmeshMobViewComponent() : MobViewComponent(100)
{
    private const float GroundSearchDistance = 10;

    // The animation decides how fast a mob gets going.
    private const float Acceleration = 800;

    public NavMeshAgent? NavMeshAgent { get; private set; }

    public override bool Combine(MobAsset asset) => false;

    /// <summary>
    /// The agent sat on an instance that is gone by now, so InitNavmesh has to run again after a
    /// reload.
    /// </summary>
    public override void OnReload() => NavMeshAgent = null;

    public void InitNavmesh()
    {
        if (!context_.GetSharedObject<SceneModel>().navMeshAvailable || master_.Instance.OrNone() is not { } instance)
            return;
        var agent = NavMeshAgent = instance.AddMissingComponent<NavMeshAgent>();
        if (model_.navMeshAgentEntry is { } row)
            Configure(agent, row);
        // Moves the rig to mesh found within 10 units; if there is none, it stays where it is.
        if (!agent.IsOnNavMesh && TryFindGround(instance.Transform.Position, out var ground))
            instance.Transform.Position = ground;

        // Must follow the agent, because the walker looks for it only once, in Awake.
        var walker = instance.AddMissingComponent<RootMotionNavMeshComponent>();
        walker.animatorModel = master_.AnimatorModel;
        if (!ZeltroveUtilsDeveloperSettings.localCulling && !RootMotionNavMeshComponent.autoCulling)
        {
            master_.AnimatorModel.AnimatorCullingMode = AnimatorCulling.Pose;
        }
        else if (context_.GetSharedObject<ICameraController>(out var cameras, allowLazy: false))
        {
            walker.localCulling = true;
            walker.cullingAnchor = cameras.Camera;
        }
    }

    internal static bool TryFindGround(Vector3 place, out Vector3 ground) => NavMesh.Sample(place, GroundSearchDistance, NavMesh.AllAreas, out ground);

    private void Configure(NavMeshAgent agent, NavMeshAgentEntry row)
    {
        agent.Acceleration = Acceleration;
        agent.AngularSpeed = row.AngularSpeed;
        agent.Radius = row.Radius;
        agent.Height = row.Height;
        agent.StoppingDistance = row.StoppingDistance;
        agent.AutoBraking = row.AutoBrakingBool;
        agent.UpdateRotation = row.AgentControlsRotationBool;
        // A speed of 0 or less leaves the agent's own speed unchanged.
        if (row.Speed > 0)
            agent.Speed = row.Speed;
        if (agent.StoppingDistance > 0)
            master_.AnimatorModel.smoothSpeed = RootMotionNavMeshComponent.SmoothSeconds;
    }
}
