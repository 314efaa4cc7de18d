using System.Numerics;
using System.Runtime.CompilerServices;

namespace Quarn.Engine;

/// <summary>
/// Clips quads to a rectangle on the CPU. So clipped parts cost no extra draw calls, and canvases that are rotated in the world are clipped in the
/// same way as those on the screen.
/// </summary>
internal static class QuadPolygon
{
    /// <summary>Adds a convex polygon, given as a ring, as a fan of quads.</summary>
    public static void Add(QuadList target, ReadOnlySpan<QuadVertex> ring, Texture? texture, Material material, QuadStencil stencil)
    {
        if (ring.Length < 3)
            return;
        int quads = (ring.Length - 1) / 2;
        Span<QuadVertex> added = target.Add(quads, texture, material, stencil);
        for (int i = 0; i < quads; i++)
        {
            int second = 1 + i * 2;
            Put(added.Slice(i * 4, 4), ring[0], ring[second], ring[second + 1], ring[Math.Min(second + 2, ring.Length - 1)]);
        }
    }

    /// <summary>Adds the part of one quad that lies inside the clip rectangle.</summary>
    public static void AddClipped(QuadList target, ReadOnlySpan<QuadVertex> quad, Rect clip, Texture? texture, Material material, QuadStencil stencil)
    {
        Vector3 min = Vector3.Min(Vector3.Min(quad[0].Position, quad[1].Position), Vector3.Min(quad[2].Position, quad[3].Position));
        Vector3 max = Vector3.Max(Vector3.Max(quad[0].Position, quad[1].Position), Vector3.Max(quad[2].Position, quad[3].Position));
        if (max.X <= clip.X || max.Y <= clip.Y || min.X >= clip.Right || min.Y >= clip.Top)
            return;
        if (min.X >= clip.X && min.Y >= clip.Y && max.X <= clip.Right && max.Y <= clip.Top)
        {
            quad.CopyTo(target.Add(1, texture, material, stencil));
            return;
        }

        // Each of the four sides adds at most one vertex to the ring.
        Ring first = default;
        Ring second = default;
        Span<QuadVertex> from = first;
        Span<QuadVertex> to = second;
        (from[0], from[1], from[2], from[3]) = (quad[0], quad[1], quad[3], quad[2]);
        int count = 4;
        for (int side = 0; side < 4 && count > 0; side++)
        {
            count = CutSide(from[..count], to, clip, side);
            Span<QuadVertex> swap = from;
            from = to;
            to = swap;
        }

        Add(target, from[..count], texture, material, stencil);
    }

    private static int CutSide(ReadOnlySpan<QuadVertex> from, Span<QuadVertex> to, Rect clip, int side)
    {
        int count = 0;
        for (int i = 0; i < from.Length; i++)
        {
            ref readonly QuadVertex here = ref from[i];
            ref readonly QuadVertex next = ref from[(i + 1) % from.Length];
            float depth = Depth(here.Position, clip, side);
            float nextDepth = Depth(next.Position, clip, side);
            if (depth >= 0)
                to[count++] = here;
            if (depth >= 0 != nextDepth >= 0)
                to[count++] = Between(here, next, depth / (depth - nextDepth));
        }

        return count;
    }

    private static float Depth(Vector3 point, Rect clip, int side) => side switch
    {
        0 => point.X - clip.X,
        1 => clip.Right - point.X,
        2 => point.Y - clip.Y,
        _ => clip.Top - point.Y,
    };

    private static QuadVertex Between(in QuadVertex start, in QuadVertex end, float share) => start with
    {
        Position = Vector3.Lerp(start.Position, end.Position, share),
        Uv = Vector2.Lerp(start.Uv, end.Uv, share),
        Color = start.Color == end.Color ? start.Color : (Color32)Color.Lerp(start.Color, end.Color, share),
    };

    private static void Put(Span<QuadVertex> quad, in QuadVertex a, in QuadVertex b, in QuadVertex c, in QuadVertex d) =>
        (quad[0], quad[1], quad[3], quad[2]) = (a, b, c, d);

    [InlineArray(8)]
    private struct Ring
    {
        private QuadVertex first;
    }
}
