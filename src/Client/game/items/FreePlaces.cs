using System.Numerics;

namespace ObjectsInteractionsModule;

/// <summary>Tracks the occupied areas on a level's ground, and finds free spots between them.</summary>
/// <param name="additionalPercent">A margin: the percentage by which each occupied area is enlarged.</param>
internal sealed class FreePlaces(float additionalPercent, RandomSource random)
{
    /// <summary>The height of the pivot of an item that rests on the ground.</summary>
    public const float ItemHeight = 0.4f;

    private const int MaxTries = 100;

    private readonly List<(Vector2 Middle, Vector2 Half)> taken_ = [];

    public void Exclude(Bounds bounds) => taken_.Add((OnGround(bounds.Center), OnGround(bounds.Size) / 2));

    /// <summary>
    /// Picks a random free point around the centre, more often near it than far. Returns false when all tries overlap something: the point is
    /// then the one that overlaps least.
    /// </summary>
    /// <param name="size">The size of the item to place. Items that start inside each other are thrown apart by physics.</param>
    public bool TryGetRandomPoint(Vector3 center, float range, Vector3 size, out Vector3 point)
    {
        var best = OnGround(center);
        var least = float.MaxValue;
        for (var i = 0; i < MaxTries && least > 0; i++)
        {
            var tried = OnGround(center) + random.InsideUnitCircle() * random.Range(0, range);
            var overlap = OverlapAt(tried, OnGround(size) / 2, least);
            if (overlap < least)
                (best, least) = (tried, overlap);
        }

        point = new Vector3(best.X, ItemHeight, best.Y);
        return least == 0;
    }

    private static Vector2 OnGround(Vector3 vector) => new(vector.X, vector.Z);

    /// <summary>Sums how deeply the point overlaps the occupied areas, stopping early once the sum reaches <paramref name="enough"/>.</summary>
    private float OverlapAt(Vector2 point, Vector2 ownHalf, float enough)
    {
        var factor = 1 + additionalPercent / 100;
        var sum = 0f;
        foreach (var (middle, half) in taken_)
        {
            var depth = Vector2.Max(half * factor, half + ownHalf) - Vector2.Abs(point - middle);
            sum += MathF.Max(0, MathF.Min(depth.X, depth.Y));
            if (sum >= enough)
                break;
        }

        return sum;
    }
}
