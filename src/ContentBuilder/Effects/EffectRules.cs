using Quarn.ContentBuilder.Checks;
using Quarn.ContentBuilder.Shapes;

namespace Quarn.ContentBuilder.Effects;

/// <summary>What a description has to fulfil before anything can be made of it.</summary>
internal static class EffectRules
{
    /// <summary>Answers whether the effect can be built.</summary>
    public static bool Check(EffectSource effect, string file, Problems problems)
    {
        int before = problems.All.Count;
        if (effect.Time <= 0)
            problems.Add(file, 0, $"time is {effect.Time}, needs seconds above 0.");
        if (effect.Bursts.Length == 0)
            problems.Add(file, 0, "bursts is empty: nobody would see the effect.");
        for (int i = 0; i < effect.Bursts.Length; i++)
        {
            var burst = effect.Bursts[i];
            if (Palette.Find(burst.Colours) == null)
                problems.Add(file, 0, $"burst {i + 1}: colours is \"{burst.Colours}\"; there are {string.Join(", ", Palette.Names)}.");
            if (burst.Plates <= 0)
                problems.Add(file, 0, $"burst {i + 1}: plates is {burst.Plates}, needs 1 or more.");
            if (burst.Speed is not [var slow, var fast] || slow > fast || burst.Size is not [> 0 and var small, var large] || small > large)
                problems.Add(file, 0, $"burst {i + 1}: speed and size are two numbers each, the smaller first.");
        }

        return problems.All.Count == before;
    }
}
