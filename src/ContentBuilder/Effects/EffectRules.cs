/*
 * Reports the faults of an effect's description one by one and gives the verdict only at the end,
 * so that a designer sees them together and EffectBundles can rely on the values.
 */
using Quarn.ContentBuilder.Checks;
using Quarn.ContentBuilder.Models;

namespace Quarn.ContentBuilder.Effects;

/// <summary>Validates an effect's description before it is built.</summary>
internal static class EffectRules
{
    public static bool CanBeBuilt(EffectSource effect, DescriptionCheck file)
    {
        file.Need(effect.Time > 0, $"time is {effect.Time}, needs seconds above 0. Raise it.", "time");
        file.Need(effect.Bursts.Length > 0, "bursts is empty, so nobody would see the effect. Add one.", "bursts");
        foreach (var (index, burst) in effect.Bursts.Index())
        {
            ModelRules.ColoursAreKnown(burst.Colours, file, "bursts", index, "colours");
            file.Need(burst.Plates > 0, $"plates is {burst.Plates}, needs 1 or more. Raise it.", "bursts", index, "plates");
            // The pattern takes lists of exactly two: [2, 2] and [1, 3] pass, while [3], [3, 1]
            // and [1, 2, 3] are reported.
            file.Need(burst.Speed is [var slow, var fast] && slow <= fast,
                $"speed is [{string.Join(", ", burst.Speed)}], needs two numbers. Write the smaller first.", "bursts", index, "speed");
            // Testing the smaller size against 0 covers the larger one too.
            file.Need(burst.Size is [> 0 and var small, var large] && small <= large,
                $"size is [{string.Join(", ", burst.Size)}], needs two numbers above 0. Write the smaller first.", "bursts", index, "size");
        }

        return file.IsSound;
    }
}
