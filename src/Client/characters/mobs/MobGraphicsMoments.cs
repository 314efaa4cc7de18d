namespace MobGraphics;

/// <summary>The names of moments in a mob's life that its graphics refer to.</summary>
public static class MobGraphicsMoments
{
    public const string Spawn = "spawn";
    public const string Decomposition = "decomposition";
}
