/*
 * Builds each model once, when the class is first used, and shares the mesh through a static
 * property. A model is a stack of flat plates, each with an outline, a lower and an upper height
 * and colours. Pile covers the models that repeat one kind of outline over a foot; the base and
 * the tower change outline halfway, so they count up a running height instead.
 */
using System.Numerics;

namespace Quarn.Gallery;

/// <summary>Simple stand-ins for a level's models, good enough to judge light, size and speed by.</summary>
internal static class Models
{
    /// <summary>
    /// Pile starts its first plate at this height, on top of the foot.
    /// </summary>
    private const float FootHeight = 0.05f;

    public static Mesh MossSmall { get; } = Pile("Button", Palette.Moss, 0.45f, 0.2f, [0.4f, 0.36f, 0.24f], (radius, _) => PlateMesh.Disc(radius));

    /// <summary>
    /// The plate's index goes into the outline, so its last argument grows by 11 from each plate to
    /// the next.
    /// </summary>
    public static Mesh MossMiddle { get; } = Pile("Knoll", Palette.Moss, 1.32f, 0.27f, [1.21f, 1.06f, 0.85f, 0.66f, 0.43f], (radius, i) => PlateMesh.Lobes(3, radius, i * 11));

    public static Mesh MossLarge { get; } = Pile("Ridge", Palette.Moss, 2, 0.3f, [1.85f, 1.67f, 1.48f, 1.26f, 0.99f, 0.72f, 0.41f], (radius, i) => PlateMesh.Lobes(5, radius, i * 7));

    public static Mesh EmberSmall { get; } = Pile("Splinter", Palette.Ember, 0.45f, 0.2f, [0.44f, 0.36f, 0.24f], (radius, _) => PlateMesh.Polygon(3, radius, -90));

    public static Mesh EmberMiddle { get; } = Pile("Pyramid", Palette.Ember, 1.32f, 0.27f, [1.3f, 1.08f, 0.87f, 0.65f, 0.43f], (radius, _) => PlateMesh.Polygon(4, radius, -90));

    public static Mesh EmberLarge { get; } = Pile("Crown", Palette.Ember, 2, 0.3f, [1.93f, 1.66f, 1.39f, 1.12f, 0.85f, 0.58f, 0.31f], (radius, _) => PlateMesh.Star(12, radius, -90));

    /// <summary>
    /// Each square is turned by 5 against the one below, so its corners stick out over it even at
    /// equal radius. The undersides can be seen there and need faces.
    /// </summary>
    public static Mesh Enemy { get; } = Pile("Trudge", Palette.Enemy, 0.5f, 0.26f, [0.5f, 0.5f, 0.46f, 0.46f, 0.38f], (radius, i) => PlateMesh.Polygon(4, radius, i * 5 - 90), hasBottoms: true);

    public static Mesh Base { get; } = MakeBase();

    public static Mesh Tower { get; } = MakeTower();

    /// <summary>
    /// The head, at 0.26, is wider than the stem at 0.16, so it needs a bottom.
    /// </summary>
    public static Mesh Post { get; } = new PlateMesh()
        .Add(PlateMesh.Disc(0.3f), 0, 0.15f, Palette.Own)
        .Add(PlateMesh.Disc(0.16f), 0.15f, 0.7f, Palette.Own)
        .Add(PlateMesh.Disc(0.26f), 0.7f, 0.85f, Palette.OwnAbove, hasBottom: true).ToMesh("Post");

    /// <summary>
    /// The radii run from the lowest plate to the highest, and their number sets the height: three
    /// plates of 0.2 over the foot of 0.05 end at 0.65.
    /// </summary>
    private static Mesh Pile(string name, PlateColors look, float foot, float thickness, float[] radii, Func<float, int, Vector2[]> outline, bool hasBottoms = false)
    {
        var plates = new PlateMesh().Add(PlateMesh.Disc(foot), 0, FootHeight, Palette.Foot, hasBottom: true);
        for (int i = 0; i < radii.Length; i++)
            plates.Add(outline(radii[i], i), FootHeight + i * thickness, FootHeight + (i + 1) * thickness, look, hasBottoms);
        return plates.ToMesh(name);
    }

    private static Mesh MakeBase()
    {
        var plates = new PlateMesh();
        float height = 0;
        // Arguments are evaluated from left to right, so the plate gets the old height as its
        // lower edge and the raised one as its upper edge. The discs end at 1.9.
        foreach (var (radius, thickness) in new[] { (1.5f, 0.3f), (1.2f, 0.3f), (0.9f, 0.3f), (0.6f, 1f) })
            plates.Add(PlateMesh.Disc(radius), height, height += thickness, Palette.Own);
        // The first hexagon is wider than the column of 0.6 and the second wider than the first,
        // hence the bottoms. The stack ends at 2.9.
        foreach (var (radius, thickness, look) in new[] { (1f, 0.22f, Palette.OwnAbove), (1.35f, 0.28f, Palette.OwnAbove), (0.95f, 0.25f, Palette.OwnAbove), (0.5f, 0.25f, Palette.OwnAbove) })
            plates.Add(PlateMesh.Polygon(6, radius), height, height += thickness, look, hasBottom: true);
        return plates.ToMesh("Base");
    }

    private static Mesh MakeTower()
    {
        var plates = new PlateMesh();
        float height = 0;
        foreach (var (radius, thickness) in new[] { (1.1f, 0.25f), (0.8f, 0.25f), (0.4f, 0.7f) })
            plates.Add(PlateMesh.Disc(radius), height, height += thickness, Palette.Own);
        // The discs end at 1.2, and these two plates bring the tower to 1.7.
        foreach (float radius in new[] { 0.85f, 0.6f })
            plates.Add(PlateMesh.Polygon(4, radius, -90), height, height += 0.25f, Palette.OwnAbove, hasBottom: true);
        return plates.ToMesh("Tower");
    }
}
