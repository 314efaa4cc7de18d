using System.Numerics;

namespace Quarn.ContentBuilder.Shapes;

/// <summary>What is drawn on the ground: places for buildings.</summary>
internal static class MarkShapes
{
    public const float PlotRadius = 1.25f;

    /// <summary>Three thin rings.</summary>
    public static Mesh Foundation(float radius)
    {
        var rings = new PlateMesh();
        foreach (float share in (float[])[1, 0.7f, 0.36f])
            rings.AddRing(PlateMesh.Disc(radius * share - 0.04f), PlateMesh.Disc(radius * share + 0.04f), 0, Palette.GroundEdge);
        return rings.ToMesh("Foundation");
    }

    /// <summary>A white disc with an outline in it, twice.</summary>
    /// <param name="outline">For a radius.</param>
    public static Mesh Plot(Func<float, Vector2[]> outline, float lineHeight)
    {
        var plot = new PlateMesh().AddFace(PlateMesh.Disc(PlotRadius), 0, Palette.Own.Top, Vector3.UnitY);
        foreach (float radius in (float[])[0.64f, 0.34f])
            plot.AddRing(outline(radius - 0.045f), outline(radius + 0.045f), lineHeight, Palette.Own.Edge);
        return plot.ToMesh("Plot");
    }
}
