/*
 * Checks model descriptions in two stages. CanBeBuilt, which ModelSource.Find passes along when it
 * reads a file, tests the raw description for what Plate.Of takes for granted, such as known
 * colours and shapes. Check then goes through the models and applies the rules on size, anchors
 * and triangles; some of these measure the finished plates, so they run only on a model that
 * passed the first stage. Findings go to a DescriptionCheck, with the path of the field concerned.
 */
using Quarn.ContentBuilder.Checks;
using Quarn.ContentBuilder.Shapes;

namespace Quarn.ContentBuilder.Models;

/// <summary>Validates a model: that it can be built, and that it fits the game's visual style.</summary>
internal static class ModelRules
{
    private const string ThreeNumbers = "three numbers: to the right, up, ahead. Write them like [0, 1, 0].";

    /// <summary>Things this thin, or thinner, can get stuck where the floor closes behind the pit.</summary>
    private const float WedgingHeight = 0.15f;

    /// <summary>The models that every level needs.</summary>
    private static readonly string[] NeededModels = ["base", "post", "shot", "enemy_shot", "pointer"];

    /// <summary>The anchors that the client looks for in every figure.</summary>
    private static readonly string[] RigAnchors = ["rightWeaponAnchor", "HPbarAnchor", "MoneyAnchor"];

    public static void Check(Sources sources)
    {
        // The loop below sees only models that exist, and Find returns null for a missing one, so
        // the needed files are requested by name here. The bytes are not used.
        foreach (string name in NeededModels)
            sources.Bytes(ModelSource.FileOf(name));
        foreach (string name in sources.Names("models", ".json"))
        {
            if (ModelSource.Find(sources, name) is not { } model)
                continue;
            var file = new DescriptionCheck(sources, ModelSource.FileOf(name));
            LowestPlateStandsOnTheFoot(model, file);
            ThingIsTooThickToWedge(model, file);
            RigHasItsAnchors(model, file);
            TrianglesAreFew(sources, name, model, file);
        }
    }

    public static bool CanBeBuilt(ModelSource model, DescriptionCheck file)
    {
        ColoursAreKnown(model.Colours, file, "colours");
        file.Need(model.Piles.Length > 0, "piles is empty, needs one pile at least. Add one.", "piles");
        file.Need(!model.Rig || model.Foot > 0, $"foot is {model.Foot}, needs more than 0: a rig stands on it. Give it one.", "foot");
        foreach (var (index, pile) in model.Piles.Index())
            PileCanBeBuilt(pile, index, file);
        // A null anchor fails too, since its length is then null and not 3.
        foreach (var (name, anchor) in model.Anchors)
            file.Need(anchor?.Length == 3, $"Anchor {name} needs {ThreeNumbers}", "anchors", name);
        return file.IsSound;
    }

    public static void ColoursAreKnown(string name, DescriptionCheck file, params ReadOnlySpan<object> path)
    {
        if (Palette.Find(name) == null)
            file.Error($"colours is \"{name}\", which the palette lacks. {Spelling.Suggest(name, Palette.Names)}", path);
    }

    private static void PileCanBeBuilt(Pile pile, int index, DescriptionCheck file)
    {
        if (pile.Colours != null)
            ColoursAreKnown(pile.Colours, file, "piles", index, "colours");
        // Radius 1 and turn 0 are just a probe: the words alone decide whether there is an
        // outline. A word that is no number counts as 0, so "polygon six" falls outside 3 to 64
        // and fails.
        file.Need(Plate.OutlineOf(pile.Shape, 1, 0) != null,
            $"shape is \"{pile.Shape}\". Take \"disc\", \"polygon 3\" to \"polygon 64\", \"lobes 3\", \"lobes 5\", \"star 12\", \"arrow\" or \"box 0.7 0.4\".", "piles", index, "shape");
        // The length comes first because Min throws on an empty array.
        file.Need(pile.Radii.Length > 0 && pile.Radii.Min() > 0,
            $"radii is [{string.Join(", ", pile.Radii)}], needs a number above 0 for each plate. Write them from below.", "piles", index, "radii");
        // An empty thick passes only beside empty radii, which the rule above reports.
        file.Need((pile.Thick.Length == 1 || pile.Thick.Length == pile.Radii.Length) && pile.Thick.All(thickness => thickness > 0),
            $"thick is [{string.Join(", ", pile.Thick)}], needs numbers above 0. Write one for all plates, or one for each of the {pile.Radii.Length}.", "piles", index, "thick");
        file.Need(pile.Hole <= 0 || pile.Hole < pile.Radii.LastOrDefault(), $"hole is {pile.Hole}, needs less than the last radius. Lower it.", "piles", index, "hole");
        // Start is null both without at and with a wrong count of numbers, so at itself has to be
        // tested first.
        file.Need(pile.At == null || pile.Start != null, $"at needs {ThreeNumbers}", "piles", index, "at");
    }

    /// <summary>Players compare the dark foot circle with the pit's rim, so it has to show the true size.</summary>
    private static void LowestPlateStandsOnTheFoot(ModelSource model, DescriptionCheck file)
    {
        if (model.Foot <= 0)
            return;
        // Plate 0 is the foot, so plate 1 is the lowest of the first pile. Reach includes its
        // shift: a disc of radius 0.5 shifted by 0.1 needs a foot of 1.2.
        float width = 2 * Plate.Of(model).ElementAt(1).Reach;
        file.Need(width <= model.Foot + RowNeeds.Tolerance,
            $"foot is {model.Foot}, needs {width:0.0#}, the circle around the lowest plate. Raise it, or make the plate smaller.", "foot");
    }

    private static void ThingIsTooThickToWedge(ModelSource model, DescriptionCheck file)
    {
        // The foot's own 0.05 counts: with a single plate of 0.1 on it, the top is at 0.15, which
        // still brings the advice.
        if (model.Foot > 0 && Plate.Of(model).Max(plate => plate.Top) is var height and <= WedgingHeight + RowNeeds.Tolerance)
            file.Advise($"It is {height:0.0#} high, should be more than {WedgingHeight}, or it can wedge in the closing floor. Make its plates thicker.", "piles");
    }

    private static void RigHasItsAnchors(ModelSource model, DescriptionCheck file)
    {
        foreach (string anchor in model.Rig ? RigAnchors.Except(model.Anchors.Keys) : [])
            file.Error($"anchors lacks \"{anchor}\", which every rig needs. Add it, letter for letter.", "anchors");
    }

    private static void TrianglesAreFew(Sources sources, string name, ModelSource model, DescriptionCheck file)
    {
        // A model without a level in this table takes the last case, where a rig gets half of what
        // others may have.
        int most = sources.Tables.Find("quarn_resource", name)?.Int("level") switch
        {
            1 => 300,
            not null => 1100,
            null => model.Rig ? 600 : 1200,
        };
        int count = model.CountTriangles();
        if (count > most)
            file.Advise($"It has {count} triangles, should have {most} at most. Take fewer plates, or shapes with fewer corners.", "piles");
    }
}
