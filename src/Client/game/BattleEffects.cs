using System.Numerics;
using QuarnBuildingModule;
using QuarnGameBase;

/// <summary>What the player sees and hears of the battle's moments. None of it changes the game's state.</summary>
internal static class BattleEffects
{
    private const float BlowJolt = 0.2f;
    private const float BlowHeight = 0.9f;
    private const float EnemyPlateSeconds = 0.08f;

    /// <summary>The enemy's plates appear from below, inside a ring of chips.</summary>
    public static void PlayArrival(Context context, Transform enemy)
    {
        GameEffects.Play(context, GameEffects.EnemyComes, enemy.Position);

        // They are switched on and not scaled, because the animator owns their transforms.
        var rise = new Sequence(enemy);
        foreach (var plate in PlateRise.FromBelow(enemy.SceneObject))
        {
            plate.Enabled = false;
            rise.AppendCallback(() => plate.OrNone()?.Enabled = true).AppendInterval(EnemyPlateSeconds);
        }
    }

    /// <summary>Chips, or the burst of an enemy that the shot has killed. One that is falling into the pit has neither.</summary>
    public static void PlayShotHit(Context context, EnemyMobModel enemy)
    {
        if (enemy.Hierarchy.HitPoint.OrNone()?.Position is { Y: > 0 } place)
            GameEffects.Play(context, enemy.IsAlive ? GameEffects.EnemyHit : GameEffects.EnemyGone, place);
    }

    /// <summary>Only the sound: the enemy is far below the floor by now.</summary>
    public static void PlayEnemySwallowed(Context context) => PlaySound(context, GameEffects.Swallowed);

    /// <summary>A jolt and chips on the side that faces the attacker. It is heard when it is seen, and on a base in danger always.</summary>
    public static void PlayBlow(Context context, IEnemyTarget target, Vector3 attacker)
    {
        // What has fallen shows its fall instead.
        if (!target.IsAlive || target.GetTransform(attacker).SceneObject.GetComponent<PlatePile>() is not { } pile)
            return;
        pile.Jolt(attacker, BlowJolt);
        var place = pile.SideTowards(attacker) with { Y = BlowHeight };
        if (Camera.Main?.WorldToViewport(place) is { X: >= 0 and <= 1, Y: >= 0 and <= 1, Z: > 0 })
            GameEffects.Play(context, GameEffects.Blow, place);
        if (target is PlayerBase { IsInDanger: true })
            PlaySound(context, GameEffects.BaseInDanger);
    }

    /// <summary>The level's end clears all effects, so this is a tween and a sound.</summary>
    public static void PlayBaseFall(Context context, PlayerBase playerBase)
    {
        playerBase.SceneObject.GetComponent<PlatePile>()?.Sink();
        PlaySound(context, GameEffects.BaseFalls);
    }

    public static void PlayVictory(Context context, PlayerQuarn? pit)
    {
        pit?.ShowVictory();
        PlaySound(context, GameEffects.Victory);
    }

    private static void PlaySound(Context context, int effectId)
    {
        if (context.GetSharedObject<FXManager>().TryGetFX(effectId, out var effect))
            effect.TryPlaySound(null);
    }
}
