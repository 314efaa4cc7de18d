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
    /// <param name="centre">The colours of the ground inside the price ring, and of the outlines.</param>
    public static Mesh Plot(Func<float, Vector2[]> outline, float lineHeight, PlateColors centre)
    {
        const float centreRadius = 0.82f;
        var plot = new PlateMesh().AddFace(PlateMesh.Disc(centreRadius), 0, centre.Top, Vector3.UnitY);
        plot.AddRing(PlateMesh.Disc(centreRadius), PlateMesh.Disc(PlotRadius), 0, Palette.Own.Top);
        foreach (float radius in (float[])[0.64f, 0.34f])
            plot.AddRing(outline(radius - 0.045f), outline(radius + 0.045f), lineHeight, centre.Edge);
        return plot.ToMesh("Plot");
    }
}
