using Quarn.ContentBuilder.Checks;
using Quarn.ContentBuilder.Shapes;

namespace Quarn.ContentBuilder.Models;

/// <summary>What a description has to fulfil before anything can be made of it.</summary>
internal static class ModelRules
{
    /// <summary>Answers whether the model can be built.</summary>
    public static bool Check(ModelSource model, string file, Problems problems)
    {
        int before = problems.All.Count;
        CheckColours(model.Colours);
        if (model.Piles.Length == 0)
            Add("piles is empty. A model has one pile at least.");
        for (int i = 0; i < model.Piles.Length; i++)
        {
            var pile = model.Piles[i];
            string place = $"pile {i + 1}: ";
            if (pile.Colours != null)
                CheckColours(pile.Colours);
            if (Plate.OutlineOf(pile.Shape, 1, 0) == null)
                Add($"{place}shape is \"{pile.Shape}\"; there are \"disc\", \"polygon 3\" to \"polygon 64\", \"lobes 3\", \"lobes 5\", \"star 12\" and \"box 0.7 0.4\".");
            if (pile.Radii.Length == 0 || Array.Exists(pile.Radii, radius => radius <= 0))
                Add($"{place}radii need one number above 0 for each plate.");
            if (Array.Exists(pile.Thick, thickness => thickness <= 0) || pile.Thick.Length != 1 && pile.Thick.Length != pile.Radii.Length)
                Add($"{place}thick is one number above 0 for all plates, or one for each of the {pile.Radii.Length}.");
            if (pile.At != null && pile.Start == null)
                Add($"{place}at needs three numbers: to the right, up, ahead.");
        }

        foreach (var (name, anchor) in model.Anchors)
        {
            if (anchor.Length != 3)
                Add($"anchor {name} needs three numbers: to the right, up, ahead.");
        }

        if (model is { Rig: true, Foot: <= 0 })
            Add("a rig needs a foot: it stands on it.");
        return problems.All.Count == before;

        void Add(string text) => problems.Add(file, 0, text);

        void CheckColours(string name)
        {
            if (Palette.Find(name) == null)
                Add($"colours is \"{name}\"; there are {string.Join(", ", Palette.Names)}.");
        }
    }
}
