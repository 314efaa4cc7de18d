using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Quarn.Engine;

/// <summary>
/// Turns an outline into a signed distance field: 0.5 on the edge, more inside, less outside. One field stays sharp at any size and carries outlines,
/// where a bitmap would need one copy for each size.
/// </summary>
internal static class DistanceField
{
    /// <summary>Texels for each em.</summary>
    public const int Em = 48;

    /// <summary>Texels between the edge and the value 0; allows outlines of a sixth of the font size.</summary>
    public const int Range = 8;

    private const int CurveSteps = 5;

    /// <param name="outline">In texels, y downwards, without overlapping contours: these would leave edges inside the letter.</param>
    /// <param name="field">The lowest row comes first; one row lies <paramref name="stride"/> bytes behind the other.</param>
    // Runs a few hundred times at the start and then hardly ever: too seldom to be optimised by and by.
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static void Draw(SKPath outline, int left, int top, int width, int height, Span<byte> field, int stride)
    {
        var segments = new Segments(outline);
        Span<float> crossings = segments.Count <= 512 ? stackalloc float[segments.Count] : new float[segments.Count];
        for (int row = 0; row < height; row++)
        {
            float y = top + row + 0.5f;
            int crossingCount = segments.Cross(y, crossings);
            var target = field.Slice((height - 1 - row) * stride, width);
            for (int column = 0; column < width; column++)
            {
                float x = left + column + 0.5f;
                bool inside = false;
                foreach (float crossing in crossings[..crossingCount])
                    inside ^= crossing > x;
                float distance = segments.Distance(x, y);
                float value = 0.5f + (inside ? distance : -distance) / (2 * Range);
                target[column] = (byte)(Math.Clamp(value, 0, 1) * 255 + 0.5f);
            }
        }
    }

    /// <summary>Straight pieces of an outline, one list for each figure so that several are compared at once.</summary>
    private sealed class Segments
    {
        private readonly List<float> startX = [], startY = [], alongX = [], alongY = [], inverseSquare = [];

        public Segments(SKPath outline)
        {
            using var verbs = outline.CreateRawIterator();
            Span<SKPoint> points = stackalloc SKPoint[4];
            SKPoint first = default;
            SKPoint last = default;
            for (var verb = verbs.Next(points); verb != SKPathVerb.Done; verb = verbs.Next(points))
            {
                switch (verb)
                {
                    case SKPathVerb.Move:
                        Add(last, first);
                        first = last = points[0];
                        break;
                    case SKPathVerb.Line:
                        Add(last, points[1]);
                        last = points[1];
                        break;
                    case SKPathVerb.Quad:
                        AddCurve(points[0], points[1], points[2], 1);
                        last = points[2];
                        break;
                    case SKPathVerb.Conic:
                        AddCurve(points[0], points[1], points[2], verbs.ConicWeight());
                        last = points[2];
                        break;
                    case SKPathVerb.Cubic:
                        AddCubic(points[0], points[1], points[2], points[3]);
                        last = points[3];
                        break;
                }
            }

            Add(last, first);
        }

        public int Count => startX.Count;

        /// <summary>Where a horizontal line meets the outline.</summary>
        public int Cross(float y, Span<float> crossings)
        {
            int count = 0;
            for (int i = 0; i < Count; i++)
            {
                float from = startY[i];
                float to = from + alongY[i];
                if (from <= y != to <= y)
                    crossings[count++] = startX[i] + alongX[i] * (y - from) / alongY[i];
            }

            return count;
        }

        [MethodImpl(MethodImplOptions.AggressiveOptimization)]
        public float Distance(float x, float y)
        {
            var xs = MemoryMarshal.Cast<float, Vector<float>>(CollectionsMarshal.AsSpan(startX));
            var ys = MemoryMarshal.Cast<float, Vector<float>>(CollectionsMarshal.AsSpan(startY));
            var alongXs = MemoryMarshal.Cast<float, Vector<float>>(CollectionsMarshal.AsSpan(alongX));
            var alongYs = MemoryMarshal.Cast<float, Vector<float>>(CollectionsMarshal.AsSpan(alongY));
            var inverses = MemoryMarshal.Cast<float, Vector<float>>(CollectionsMarshal.AsSpan(inverseSquare));
            var nearest = new Vector<float>(float.MaxValue);
            for (int i = 0; i < xs.Length; i++)
            {
                var toX = new Vector<float>(x) - xs[i];
                var toY = new Vector<float>(y) - ys[i];
                var share = Vector.Min(Vector.Max((toX * alongXs[i] + toY * alongYs[i]) * inverses[i], Vector<float>.Zero), Vector<float>.One);
                toX -= alongXs[i] * share;
                toY -= alongYs[i] * share;
                nearest = Vector.Min(nearest, toX * toX + toY * toY);
            }

            float square = float.MaxValue;
            for (int i = 0; i < Vector<float>.Count; i++)
                square = MathF.Min(square, nearest[i]);
            for (int i = xs.Length * Vector<float>.Count; i < Count; i++)
            {
                float share = Math.Clamp(((x - startX[i]) * alongX[i] + (y - startY[i]) * alongY[i]) * inverseSquare[i], 0, 1);
                float toX = x - startX[i] - alongX[i] * share;
                float toY = y - startY[i] - alongY[i] * share;
                square = MathF.Min(square, toX * toX + toY * toY);
            }

            return MathF.Sqrt(square);
        }

        private void AddCurve(SKPoint from, SKPoint control, SKPoint to, float weight)
        {
            var last = from;
            for (int i = 1; i <= CurveSteps; i++)
            {
                float t = i / (float)CurveSteps;
                float a = (1 - t) * (1 - t);
                float b = 2 * t * (1 - t) * weight;
                float c = t * t;
                float sum = a + b + c;
                var next = new SKPoint((a * from.X + b * control.X + c * to.X) / sum, (a * from.Y + b * control.Y + c * to.Y) / sum);
                Add(last, next);
                last = next;
            }
        }

        /// <summary>On Windows, Skia gives the outlines of the same fonts as cubic curves.</summary>
        private void AddCubic(Vector2 from, Vector2 firstControl, Vector2 secondControl, Vector2 to)
        {
            var last = from;
            for (int i = 1; i <= CurveSteps; i++)
            {
                float t = i / (float)CurveSteps;
                float rest = 1 - t;
                var next = rest * rest * (rest * from + 3 * t * firstControl) + t * t * (3 * rest * secondControl + t * to);
                Add(last, next);
                last = next;
            }
        }

        private void Add(SKPoint from, SKPoint to)
        {
            float x = to.X - from.X;
            float y = to.Y - from.Y;
            float square = x * x + y * y;
            if (square == 0)
                return;
            startX.Add(from.X);
            startY.Add(from.Y);
            alongX.Add(x);
            alongY.Add(y);
            inverseSquare.Add(1 / square);
        }
    }
}
