using System.Numerics;

/// <summary>The rows of "effects" that the game itself plays.</summary>
internal static class GameEffects
{
    public const int SizeUp = 1;
    public const int Swallowed = 2;
    public const int Built = 3;

    /// <summary>Nothing for an effect that the content lacks.</summary>
    /// <param name="source">What makes the sound.</param>
    public static void Play(Context context, int effectId, Vector3 position, float scale = 1, object? source = null)
    {
        if (context.GetSharedObject<FXManager>().TryGetFX(effectId, out var effect))
            effect.PlayParticle(position, scale: new Vector3(scale), sourceObject: source);
    }
}
