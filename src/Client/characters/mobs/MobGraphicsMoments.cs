/*
 * Defines the names of two moments as shared string constants.
 */
namespace MobGraphics;

public static class MobGraphicsMoments
{
    public const string Spawn = "spawn";
    public const string Decomposition = "decomposition";
}
