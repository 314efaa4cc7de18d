using System.Numerics;

namespace ObjectsInteractionsModule;

/// <summary>Knows what stands on the ground of a level, and finds room between it.</summary>
/// <param name="additionalPercent">By so much each thing counts as larger than it is.</param>
internal sealed class FreePlaces(float additionalPercent, RandomSource random)
{
    /// <summary>The height of the pivot of a thing that rests on the ground.</summary>
    public const float ItemHeight = 0.4f;

    private const int mostTries = 100;

    private readonly List<(Vector2 Middle, Vector2 Half)> taken_ = [];

    public void Exclude(Bounds bounds) => taken_.Add((OnGround(bounds.Center), OnGround(bounds.Size) / 2));

    /// <summary>
    /// A point around the centre, more often near it than far. False when all tries hit something: the point is
    /// then the one that overlaps least.
    /// </summary>
    /// <param name="size">Of the thing to be put there. Things that begin inside each other are thrown apart.</param>
    public bool TryGetRandomPoint(Vector3 center, float range, Vector3 size, out Vector3 point)
    {
        var best = OnGround(center);
        var least = float.MaxValue;
        for (var i = 0; i < mostTries && least > 0; i++)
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

    /// <summary>How deep the point lies in things, summed until it is more than is of interest.</summary>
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
