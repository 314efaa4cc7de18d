/*
 * Turns an effect's JSON description into the bytes of a bundle. Make reads and validates the
 * description, then hangs one node for each burst under a root, and Add sets up that node's
 * emitter. ShowChips and Chip supply the plate mesh and can also be called on their own. Make
 * disposes its bundle at the end, so the bytes are what outlives it.
 */
using System.Numerics;
using Quarn.ContentBuilder.Bundles;
using Quarn.ContentBuilder.Shapes;

namespace Quarn.ContentBuilder.Effects;

/// <summary>Makes the bundles of the effects that rows name.</summary>
internal static class EffectBundles
{
    public static byte[]? Make(Sources sources, string name)
    {
        // CanBeBuilt is what lets Add take two speeds and two sizes by index, and Chip use a
        // colour without testing for null.
        if (sources.Read<EffectSource>($"effects/{name}.json", EffectRules.CanBeBuilt) is not { } source)
            return null;
        using var bundle = new GraphicsBundle();
        var root = new SceneObject(name);
        // Each ring is turned by its share of the angle between two plates. Two rings of 12 plates
        // have 30 degrees from plate to plate, so the first stays at 0 and the second turns by 15.
        int rings = source.Bursts.Count(burst => burst.From == BurstPlace.Ring);
        int ringsBefore = 0;
        foreach (var burst in source.Bursts)
        {
            var node = new SceneObject("plates", root.Transform);
            Add(bundle, node, burst, source.Time);

            // Each ring fills the gaps of the others.
            if (burst.From == BurstPlace.Ring)
                node.Transform.LocalEulerAngles = new Vector3(0, 360f / burst.Plates * ringsBefore++ / rings, 0);
        }

        bundle.AddGraphics(name, root);
        return bundle.ToBytes();
    }

    /// <summary>Draws the particles of the node as small square plates.</summary>
    public static ParticleRenderer ShowChips(GraphicsBundle bundle, SceneObject node, string colours)
    {
        var shown = node.AddComponent<ParticleRenderer>();
        shown.SharedMaterials = [bundle.Plates];
        shown.Mesh = Chip(bundle, colours);
        return shown;
    }

    /// <summary>A square plate, 1 wide.</summary>
    public static Mesh Chip(GraphicsBundle bundle, string colours) => bundle.Get("chip " + colours, () =>
        new PlateMesh().Add(PlateMesh.Polygon(4, 0.7f), -0.15f, 0.15f, Palette.Find(colours)!.Value, hasBottom: true).ToMesh("Chip"));

    private static void Add(GraphicsBundle bundle, SceneObject node, Burst burst, float time)
    {
        var plates = node.AddComponent<ParticleSystem>();
        plates.Duration = time;
        (plates.Burst, plates.Limit) = (burst.Plates, burst.Plates);
        plates.Source = burst.From switch
        {
            BurstPlace.Ring => ParticleSource.Circle,
            BurstPlace.Ball => ParticleSource.Sphere,
            BurstPlace.Below => ParticleSource.Cone,
            _ => ParticleSource.Point,
        };
        plates.SourceSize = burst.Reach;
        // With a time of 2, plates live from 1.6 to 2 seconds, so none lives longer than the
        // effect.
        plates.Life = new Vector2(time * 0.8f, time);
        plates.Speed = new Vector2(burst.Speed[0], burst.Speed[1]);
        plates.Size = new Vector2(burst.Size[0], burst.Size[1]);
        plates.Spin = new Vector2(200, 420);
        plates.Gravity = burst.Fall;

        // They go as plates go: whole for a while, then quickly smaller.
        plates.SizeOverLife = Curve.Linear(new Vector2(0, 1), new Vector2(0.6f, 1), new Vector2(1, 0));
        ShowChips(bundle, node, burst.Colours);
    }
}
