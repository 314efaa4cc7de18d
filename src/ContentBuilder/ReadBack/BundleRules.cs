/*
 * Holds the checks that kinds of bundles can name as their inspection, with CheckAny as the
 * default. Items, figures and effects share Template, which reports what is wrong with the root
 * object and returns it only if further checks make sense. The others count or look up assets
 * directly in the opened bundle.
 */
using ObjectsInteractionsModule;
using ObrelBundles;
using Quarn.ContentBuilder.Bundles;
using Quarn.ContentBuilder.Models;
using SpriteAtlasModule;

namespace Quarn.ContentBuilder.ReadBack;

/// <summary>Checks that each bundle holds what the client takes from it.</summary>
internal static class BundleRules
{
    public static void CheckAny(Inspection inspection) => inspection.Need(inspection.Bundle.MainAsset != null, "It is empty.");

    public static void CheckItem(Inspection inspection)
    {
        if (Template(inspection) is { } item)
            ItemCanBeSwallowed(item, inspection);
    }

    /// <summary>
    /// The returned root is not needed, since Template reports its findings itself.
    /// </summary>
    public static void CheckFigure(Inspection inspection) => Template(inspection);

    public static void CheckEffect(Inspection inspection)
    {
        // Only the first particle system counts: it must exist and last longer than 0.
        if (Template(inspection) is { } effect)
            inspection.Need(ObjectTree.Below<ParticleSystem>(effect) is [{ Duration: > 0 }, ..], "It has no particles whose duration could end it.");
    }

    public static void CheckAtlas(Inspection inspection)
    {
        // Without a holder the atlas is null and each icon marked for it is reported; more than
        // one holder throws.
        var atlas = inspection.Bundle.LoadAll<SpriteHolder>().SingleOrDefault()?.spriteAtlas;
        foreach (var row in inspection.Sources.Tables.Rows("sprites").Where(row => row.Flag("atlas")))
            inspection.Need(atlas?.Find(row["file_path"]) != null, $"The atlas lacks the icon \"{row["file_path"]}\".");
    }

    public static void CheckIcon(Inspection inspection) => inspection.Need(inspection.Bundle.LoadAll<Sprite>().Count == 1, "It needs exactly one sprite.");

    public static void CheckSound(Inspection inspection) => inspection.Need(inspection.Bundle.LoadAll<AudioClip>().Count == 1, "It needs exactly one sound.");

    public static void ItemCanBeSwallowed(SceneObject item, Inspection inspection)
    {
        // The hull is assigned only if all four parts are there, so the checks below can rely on
        // it.
        if (item.GetComponent<ResourceItem>() == null || item.GetComponent<MeshRenderer>() == null || item.GetComponent<RigidBody>() == null
            || item.GetComponent<ConvexCollider>()?.Mesh is not { } hull)
        {
            inspection.Error($"{item.Name} needs {nameof(ResourceItem)}, mesh renderer, convex collider and body on its root.");
            return;
        }

        // The hull's lowest y must be the negative pivot height. With a pivot of 0.5, a lowest y
        // of -0.5 gives 0 and passes, while -0.498 gives 0.002 and is reported.
        inspection.Need(MathF.Abs(hull.Bounds.Min.Y + ModelBuilder.ItemPivot) < 0.001f,
            $"{item.Name} needs its pivot {ModelBuilder.ItemPivot} above its lowest point: things are put down at that height.");
        inspection.Need(item.Layer == SceneLayers.LocationObject, $"{item.Name} is not on the layer of things that can fall.");
    }

    private static SceneObject? Template(Inspection inspection)
    {
        if (inspection.Bundle.LoadAll<SceneObject>() is not [var root])
        {
            inspection.Error("It needs exactly one template.");
            return null;
        }

        // A failure here or in the next check is reported but does not withhold the root; only
        // ObjectRules decides that.
        inspection.Need(RenderHierarchyUtils.TryInstantiate(inspection.Bundle, out _), "The game cannot make a copy of it.");
        inspection.Need(root.GetComponent<TexturesHolder>() != null, $"Its root lacks the {nameof(TexturesHolder)}.");
        return ObjectRules.Check(new ObjectTree([root]), inspection) ? root : null;
    }
}
