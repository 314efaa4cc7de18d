using System.Numerics;
using System.Runtime.InteropServices;

namespace Quarn.Engine;

/// <summary>
/// The stencil test and operation of a batch. The default draws everywhere and leaves the stencil alone. A step of 1 or -1 raises or lowers the
/// stencil where the quads are at least half opaque and the comparison holds; such batches draw no colour.
/// </summary>
/// <param name="Comparison">0 and 8 always, 3 where the stencil equals the reference, 6 where it does not.</param>
internal readonly record struct QuadStencil(byte Comparison, byte Reference, sbyte Step = 0)
{
    public const int Equal = 3;
    public const int Different = 6;
}

/// <summary>A run of quads that share one draw call.</summary>
internal readonly record struct QuadBatch(Texture? Texture, Material Material, QuadStencil Stencil, int FirstQuad, int QuadCount);

/// <summary>
/// Quads in drawing order, four vertices each: upper left, upper right, lower left, lower right.
/// Neighbours with equal texture, material and stencil join one batch. Lists are kept and refilled, never remade.
/// </summary>
internal sealed class QuadList
{
    public static readonly QuadList Empty = new();

    private readonly List<QuadVertex> vertices = [];
    private readonly List<QuadBatch> batches = [];

    public ReadOnlySpan<QuadVertex> Vertices => CollectionsMarshal.AsSpan(vertices);

    public ReadOnlySpan<QuadBatch> Batches => CollectionsMarshal.AsSpan(batches);

    /// <summary>Rises with each change. Tests see by it what is built anew.</summary>
    public int Version { get; private set; }

    /// <summary>The rectangle around all quads; depth does not count.</summary>
    public Rect Extent
    {
        get
        {
            if (vertices.Count == 0)
                return default;
            var min = new Vector3(float.PositiveInfinity);
            var max = new Vector3(float.NegativeInfinity);
            foreach (ref readonly QuadVertex vertex in Vertices)
            {
                min = Vector3.Min(min, vertex.Position);
                max = Vector3.Max(max, vertex.Position);
            }

            return new Rect(min.X, min.Y, max.X - min.X, max.Y - min.Y);
        }
    }

    public void Clear()
    {
        vertices.Clear();
        batches.Clear();
        Version++;
    }

    /// <summary>Appends quads and returns their vertices, to be filled before the next call.</summary>
    public Span<QuadVertex> Add(int quadCount, Texture? texture, Material material, QuadStencil stencil = default)
    {
        int first = vertices.Count;
        CollectionsMarshal.SetCount(vertices, first + quadCount * 4);
        Version++;
        if (batches is [.., var last] && last.Texture == texture && last.Material == material && last.Stencil == stencil)
            batches[^1] = last with { QuadCount = last.QuadCount + quadCount };
        else if (quadCount > 0)
            batches.Add(new QuadBatch(texture, material, stencil, first / 4, quadCount));
        return CollectionsMarshal.AsSpan(vertices)[first..];
    }

    /// <summary>Multiplies all positions by a factor, to convert them to another unit.</summary>
    public void Scale(float factor)
    {
        foreach (ref QuadVertex vertex in CollectionsMarshal.AsSpan(vertices))
        {
            vertex.Position *= factor;
            vertex.Sharpness *= factor;
        }

        Version++;
    }
}
