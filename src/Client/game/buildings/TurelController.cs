using System.Numerics;
using ObrelEngine.Infrastructure;
using QuarnGameBase;

namespace QuarnBuildingModule;

/// <summary>A building that turns its head to an enemy, and fires once the head points at it.</summary>
public sealed class TurelController : AttackBuildingController
{
    /// <summary>The fraction of the remaining turn that the head makes in a sixtieth of a second.</summary>
    private const float headRotrtationSpeed_ = 0.1f;

    /// <summary>The largest aiming error, in degrees, at which the turret fires.</summary>
    private const float finalLookAtTargetAngle_ = 3;

    private const float LeastDistance = 1e-5f;
    private const float Recoil = 0.09f;

    private readonly ProjectileModule projectileModule_;

    public TurelController(Context context, BuildingComponent hierarchy) : base(context, hierarchy)
    {
        projectileModule_ = context.GetSharedObject<ProjectileModule>();
        Subscribe(context.events.Subscribe<EngineUpdateEvent>(UpdateHead));
    }

    protected override bool CheckAttackReadyConditions()
    {
        if (Head.OrNone() is not { } head)
            return true;
        var direction = DirectionToTarget(head);
        return direction == Vector3.Zero || Vector3.Dot(head.Forward, direction) > MathF.Cos(float.DegreesToRadians(finalLookAtTargetAngle_));
    }

    protected override void Attack()
    {
        if (QuarnDeveloperSettings.turelsNotAttack || GradeEntry is not { } grade)
            return;
        projectileModule_.SpawnTurelProjectile(Component.ProjectileSpawnPoint.Position, target_!, grade.Damage, grade.ProjectileSpeed);
        Component.SceneObject.GetComponent<PlatePile>()?.Jolt(target_!.Transform!.Position, Recoil);
    }

    private void UpdateHead()
    {
        if (GamePause.IsTimeStopped || !IsAlive || Head.OrNone() is not { } head)
            return;
        var desired = HasValidTarget ? DirectionToTarget(head) : Vector3.UnitZ;
        var share = 1 - MathF.Pow(1 - headRotrtationSpeed_, EngineEventInfo.deltaTime * 60);
        head.Forward = Vector3.Lerp(head.Forward, desired, share);
    }

    /// <summary>Returns the unit vector to the target, or zero for a target at the head's position.</summary>
    private Vector3 DirectionToTarget(Transform head)
    {
        var way = target_!.Transform!.Position - head.Position;
        return way.Length() > LeastDistance ? Vector3.Normalize(way) : Vector3.Zero;
    }
}
