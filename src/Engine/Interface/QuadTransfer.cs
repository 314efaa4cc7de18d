/*
 * Prepares the placement and tint of a graphic once, then moves its batches through Append, where
 * each vertex passes Place. Without a clip rectangle the results go straight into the target. With
 * one, QuadPolygon cuts quads that are already placed, so the rectangle has to be in the target's
 * coordinates.
 */
using System.Numerics;

namespace Quarn.Engine;

/// <summary>Copies the quads of one graphic into the list of its canvas: transformed, tinted and clipped.</summary>
internal readonly struct QuadTransfer
{
    private readonly QuadList target;
    private readonly Matrix4x4 placement;
    private readonly Color tint;
    private readonly bool isShape;
    private readonly float scale;
    private readonly Rect? clip;

    /// <param name="isShape">Only the form counts, as for the stencil; colours don't.</param>
    public QuadTransfer(QuadList target, in Matrix4x4 placement, Color tint, float alpha, bool isShape, Rect? clip)
    {
        this.target = target;
        this.placement = placement;
        this.tint = tint with { A = tint.A * alpha };
        this.isShape = isShape;
        this.clip = clip;
        // The root of the area's growth, so rotation and mirroring don't count: stretching by 2
        // and 8 gives 4.
        scale = MathF.Sqrt(MathF.Abs(placement.M11 * placement.M22 - placement.M12 * placement.M21));
    }

    public void Append(QuadList source, in QuadBatch batch, QuadStencil stencil)
    {
        ReadOnlySpan<QuadVertex> from = source.Vertices.Slice(batch.FirstQuad * 4, batch.QuadCount * 4);
        if (clip is not { } area)
        {
            Span<QuadVertex> to = target.Add(batch.QuadCount, batch.Texture, batch.Material, stencil);
            for (int i = 0; i < from.Length; i++)
                to[i] = Place(from[i]);
            return;
        }

        // Allocated outside the loop, as stack memory is only freed when the method returns.
        Span<QuadVertex> quad = stackalloc QuadVertex[4];
        for (int first = 0; first < from.Length; first += 4)
        {
            for (int i = 0; i < 4; i++)
                quad[i] = Place(from[first + i]);
            QuadPolygon.AddClipped(target, quad, area, batch.Texture, batch.Material, stencil);
        }
    }

    private QuadVertex Place(in QuadVertex vertex) => vertex with
    {
        Position = Vector3.Transform(vertex.Position, placement),
        Color = isShape ? new Color32(255, 255, 255) : Tinted(vertex.Color),
        OutlineColor = isShape ? default : Tinted(vertex.OutlineColor),
        Sharpness = vertex.Sharpness * scale,
    };

    private Color32 Tinted(Color32 color)
    {
        // Alpha is already part of the tint, so a faded white graphic does not take this shortcut.
        if (tint == Color.White)
            return color;
        return new Color32(Scaled(color.R, tint.R), Scaled(color.G, tint.G), Scaled(color.B, tint.B), Scaled(color.A, tint.A));
    }

    /// <summary>
    /// The cast cuts off decimals, so adding a half rounds: 101 * 0.5 gives 51. A factor above 1
    /// stops at 255.
    /// </summary>
    private static byte Scaled(byte channel, float factor) => (byte)MathF.Min(channel * factor + 0.5f, 255);
}
