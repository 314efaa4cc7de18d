using System.Numerics;
using System.Runtime.InteropServices;

namespace Quarn.Engine;

/// <summary>What is left of one square of a floor: convex pieces, counter-clockwise. Several meshes may share it.</summary>
internal sealed class FloorTile
{
    private readonly List<Vector2> points = [];
    private readonly List<int> ends = [];

    /// <summary>A version number that is new with each cut, also when the object is reused from the pool.</summary>
    public int Revision { get; set; }

    public int Users { get; set; }

    public int Count => ends.Count;

    public ReadOnlySpan<Vector2> this[int index] => CollectionsMarshal.AsSpan(points)[(index == 0 ? 0 : ends[index - 1])..ends[index]];

    public void Add(ReadOnlySpan<Vector2> piece)
    {
        points.AddRange(piece);
        ends.Add(points.Count);
    }

    /// <summary>Takes the last pieces away again.</summary>
    public void Shorten(int count)
    {
        ends.RemoveRange(count, ends.Count - count);
        int end = count == 0 ? 0 : ends[^1];
        points.RemoveRange(end, points.Count - end);
    }
}
