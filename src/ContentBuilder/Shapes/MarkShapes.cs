using System.Numerics;

namespace Quarn.ContentBuilder.Shapes;

/// <summary>The meshes that mark building sites on the ground.</summary>
internal static class MarkShapes
{
    public const float PlotRadius = 1.25f;

    /// <summary>A plain patch where a building will stand. Rings or an outline would be taken for a plot.</summary>
    public static Mesh Foundation(float radius) =>
        new PlateMesh().AddFace(PlateMesh.Disc(radius), 0, Palette.ContourLine, Vector3.UnitY).ToMesh("Foundation");

    /// <summary>A white disc with an outline in it, twice.</summary>
    /// <param name="outline">Returns the outline for a given radius.</param>
    public static Mesh Plot(Func<float, Vector2[]> outline, float lineHeight)
    {
        var plot = new PlateMesh().AddFace(PlateMesh.Disc(PlotRadius), 0, Palette.Own.Top, Vector3.UnitY);
        foreach (float radius in (float[])[0.64f, 0.34f])
            plot.AddRing(outline(radius - 0.045f), outline(radius + 0.045f), lineHeight, Palette.Own.Edge);
        return plot.ToMesh("Plot");
    }
}
