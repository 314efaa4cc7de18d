using System.Runtime.InteropServices;

namespace Quarn.Engine;

/// <summary>A run of quads that goes out in one call.</summary>
/// <param name="Clip">In pixels of the screen; none draws everywhere.</param>
internal readonly record struct QuadBatch(Texture? Texture, Material Material, Rect? Clip, int FirstQuad, int QuadCount);

/// <summary>
/// Quads in drawing order, four vertices each: upper left, upper right, lower left, lower right.
/// Neighbours with equal texture, material and clip join one batch. Lists are kept and refilled, never remade.
/// </summary>
internal sealed class QuadList
{
    private readonly List<QuadVertex> vertices = [];
    private readonly List<QuadBatch> batches = [];

    public ReadOnlySpan<QuadVertex> Vertices => CollectionsMarshal.AsSpan(vertices);

    public ReadOnlySpan<QuadBatch> Batches => CollectionsMarshal.AsSpan(batches);

    /// <summary>Rises with each change, so that whoever holds a copy on the graphics side knows when to renew it.</summary>
    public int Version { get; private set; }

    public void Clear()
    {
        vertices.Clear();
        batches.Clear();
        Version++;
    }

    /// <summary>Makes room for quads and answers their vertices, to be filled before the next call.</summary>
    public Span<QuadVertex> Add(int quadCount, Texture? texture, Material material, Rect? clip = null)
    {
        int first = vertices.Count;
        CollectionsMarshal.SetCount(vertices, first + quadCount * 4);
        Version++;
        if (batches.Count > 0 && batches[^1] is var last && last.Texture == texture && last.Material == material && last.Clip == clip)
            batches[^1] = last with { QuadCount = last.QuadCount + quadCount };
        else if (quadCount > 0)
            batches.Add(new QuadBatch(texture, material, clip, first / 4, quadCount));
        return CollectionsMarshal.AsSpan(vertices)[first..];
    }
}
