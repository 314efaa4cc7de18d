using System.Numerics;
using QuarnBuildingModule;
using QuarnGameBase;

/// <summary>Fires the shots of buildings and of enemies, as copies of the level's templates.</summary>
public sealed class ProjectileModule : SharedObjectWithDisposeFlagCheck
{
    private TemplateHolder? templateHolder_;

    /// <summary>Makes sure that a missing template is reported once, and not for each shot.</summary>
    private bool hasReportedMissingTemplate_;

    public void SpawnTurelProjectile(Vector3 position, EnemyMobModel target, int damage, float speed) =>
        Spawn(FindTemplates()?.TurelProjectile, position)?.Initialize(target.Hierarchy.HitPoint, speed, () =>
        {
            if (!target.IsAlive)
                return;
            target.SetDamage(damage);
            BattleEffects.PlayShotHit(context, target);
        });

    public void SpawnEnemyProjectile(Vector3 position, IEnemyTarget enemyTarget, int damage, float projectileSpeed) =>
        Spawn(FindTemplates()?.EnemyProjectile, position)?.Initialize(enemyTarget.GetHitPoint(position), projectileSpeed, () =>
        {
            if (!enemyTarget.IsAlive)
                return;
            enemyTarget.SetDamage(damage);
            BattleEffects.PlayBlow(context, enemyTarget, position);
        });

    /// <summary>Returns the level's templates. They are destroyed with the level, so they are looked up again in the next one.</summary>
    private TemplateHolder? FindTemplates() => templateHolder_ = templateHolder_.OrNone() ?? Scenes.FindFirst<TemplateHolder>();

    private Projectile? Spawn(Projectile? template, Vector3 position)
    {
        if (template.Exists())
            return EngineObject.Instantiate(template, position, Quaternion.Identity);
        if (!hasReportedMissingTemplate_)
            Exc.Report(ExcMap.CONTENT_MISSING_DATA, "Level has no template for a shot", this, Scenes.Active.Name);
        hasReportedMissingTemplate_ = true;
        return null;
    }
}
