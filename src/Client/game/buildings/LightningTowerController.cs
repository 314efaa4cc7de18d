/*
 * Builds a chain of enemies that starts at the current target, then fires one projectile at each
 * of them. All shots start at the tower's own spawn point and carry the grade's full damage. The
 * list of targets is scratch state of a single attack: the search predicate reads it while it
 * grows, and it must be empty again at the end.
 */
using QuarnGameBase;

namespace QuarnBuildingModule;

/// <summary>A building that strikes its target and up to two more enemies, each the nearest to the one before.</summary>
public sealed class LightningTowerController : AttackBuildingController
{
    private const int additionalTargetsCount_ = 2;
    private const float findAdditionalTargetsRange_ = 5;

    private readonly ProjectileModule projectileModule_;
    private readonly List<EnemyMobModel> targets_ = [];
    private readonly Predicate<EnemyMobModel> isNewTarget_;

    public LightningTowerController(Context context, BuildingComponent hierarchy) : base(context, hierarchy)
    {
        projectileModule_ = context.GetSharedObject<ProjectileModule>();
        // The predicate reads the list at the time of each call, so one delegate serves all
        // attacks.
        isNewTarget_ = enemy => !targets_.Contains(enemy);
    }

    protected override bool CheckAttackReadyConditions() => true;

    protected override void Attack()
    {
        var grade = GradeEntry!;
        targets_.Add(target_!);
        // The first target counts too: the loop last runs with 2 in the list, which makes at most
        // 3. It ends sooner if no new enemy is within range of the last one.
        while (targets_.Count <= additionalTargetsCount_
            && FindNearestEnemy(targets_[^1].Transform!.Position, findAdditionalTargetsRange_, isNewTarget_) is { } next)
            targets_.Add(next);

        foreach (var target in targets_)
            projectileModule_.SpawnTurelProjectile(Component.ProjectileSpawnPoint.Position, target, grade.Damage, grade.ProjectileSpeed);
        targets_.Clear();
    }
}
