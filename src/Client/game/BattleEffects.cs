using System.Numerics;
using QuarnBuildingModule;
using QuarnGameBase;

/// <summary>The battle's visual and sound effects. None of it changes the game's state.</summary>
internal static class BattleEffects
{
    private const float BlowJolt = 0.2f;
    private const float BlowHeight = 0.9f;
    private const float EnemyPlateSeconds = 0.08f;

    /// <summary>Plays the spawn effect: the enemy's plates appear from the bottom up, inside a ring of chips.</summary>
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

    /// <summary>Plays the hit effect, or the death burst if the shot has killed the enemy. An enemy that is falling into the pit gets neither.</summary>
    public static void PlayShotHit(Context context, EnemyMobModel enemy)
    {
        if (enemy.Hierarchy.HitPoint.OrNone()?.Position is { Y: > 0 } place)
            GameEffects.Play(context, enemy.IsAlive ? GameEffects.EnemyHit : GameEffects.EnemyGone, place);
    }

    /// <summary>Plays only the sound: the enemy is far below the floor by now.</summary>
    public static void PlayEnemySwallowed(Context context) => PlaySound(context, GameEffects.Swallowed);

    /// <summary>
    /// Plays a hit on a base or building: a jolt, and chips on the side facing the attacker. The chips and their sound play only on screen; a
    /// base in danger always sounds its warning.
    /// </summary>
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

    /// <summary>Plays the base's collapse. It is a tween and a sound, because the level's end clears all effects.</summary>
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
