using System.Numerics;

/// <summary>The rows of "effects" that the game itself plays.</summary>
internal static class GameEffects
{
    public const int SizeUp = 1;
    public const int Swallowed = 2;
    public const int Built = 3;
    public const int EnemyGone = 4;
    public const int EnemyComes = 11;
    public const int EnemyHit = 12;
    public const int Blow = 13;
    public const int BuildingFalls = 14;
    public const int BaseInDanger = 15;
    public const int BaseFalls = 16;
    public const int Victory = 21;

    /// <summary>The height at which crumbs spawn, in radii of the pit. Lower crumbs would stick in the ground.</summary>
    private const float CrumbHeight = 0.15f;

    /// <summary>Plays an effect. Returns null if the content lacks it.</summary>
    /// <param name="source">What makes the sound.</param>
    public static SceneObject? Play(Context context, int effectId, Vector3 position, float scale = 1, object? source = null) =>
        context.GetSharedObject<FXManager>().TryGetFX(effectId, out var effect)
            ? effect.PlayParticle(position, scale: new Vector3(scale), sourceObject: source)
            : null;

    /// <summary>Plays the swallow effect. It has one burst for each currency, by id from 1; only that of the swallowed item is shown.</summary>
    public static void PlaySwallowed(Context context, PlayerQuarn pit, int moneyId)
    {
        var place = pit.Transform.Position with { Y = CrumbHeight * pit.QuarnScale };
        if (Play(context, Swallowed, place, pit.QuarnScale) is not { Transform: var bursts })
            return;
        for (var i = 0; i < bursts.ChildCount; i++)
            bursts.GetChild(i).SceneObject.SetActive(i == Math.Clamp(moneyId - 1, 0, bursts.ChildCount - 1));
    }
}
