using System.Numerics;

namespace Quarn.Engine;

/// <summary>The part of the world that the shadow map covers: what the camera sees of the surfaces that can show a shadow.</summary>
internal readonly struct ShadowBox
{
    private static readonly (int From, int To)[] Edges =
        [(0, 1), (1, 3), (3, 2), (2, 0), (4, 5), (5, 7), (7, 6), (6, 4), (0, 4), (1, 5), (2, 6), (3, 7)];

    private ShadowBox(Matrix4x4 toClip, Vector2 size)
    {
        ToClip = toClip;
        Size = size;
    }

    /// <summary>World to the clip space of the map.</summary>
    public Matrix4x4 ToClip { get; }

    /// <summary>In world units.</summary>
    public Vector2 Size { get; }

    /// <summary>World to places in the map's texture and depths, all from 0 to 1.</summary>
    public Matrix4x4 ToMap => ToClip * Matrix4x4.CreateScale(0.5f) * Matrix4x4.CreateTranslation(0.5f, 0.5f, 0.5f);

    /// <summary>Fits the box to the camera's view. Null when the camera sees no surface that receives shadows.</summary>
    /// <param name="receivers">The bounds of everything that can receive a shadow.</param>
    /// <param name="casters">The bounds of everything that can cast one.</param>
    /// <param name="texels">The side of the map.</param>
    public static ShadowBox? Around(in CameraView view, Vector2 screen, Vector3 shining, in Bounds receivers, in Bounds casters, int texels)
    {
        var forward = Vector3.Normalize(shining);
        var hint = MathF.Abs(forward.Z) > 0.99f ? Vector3.UnitY : Vector3.UnitZ;
        var axes = new Axes(Vector3.Normalize(Vector3.Cross(hint, forward)), forward);
        if (!TryFindVisible(view, screen, receivers, axes, out var from, out var to))
            return null;

        var (surfaceFrom, surfaceTo) = axes.Span(receivers);
        float depthFrom = MathF.Min(surfaceFrom.Z, axes.Span(casters).From.Z) - 0.1f;
        float depthTo = surfaceTo.Z + 0.1f;
        var (left, width) = Cover(from.X, to.X, surfaceFrom.X, surfaceTo.X, texels);
        var (bottom, height) = Cover(from.Y, to.Y, surfaceFrom.Y, surfaceTo.Y, texels);
        var scale = new Vector3(2 / width, 2 / height, 2 / (depthTo - depthFrom));
        var shift = new Vector3(-left * scale.X - 1, -bottom * scale.Y - 1, -depthFrom * scale.Z - 1);
        var (x, y, z) = (axes.Right * scale.X, axes.Up * scale.Y, axes.Forward * scale.Z);
        return new ShadowBox(new Matrix4x4(x.X, y.X, z.X, 0, x.Y, y.Y, z.Y, 0, x.Z, y.Z, z.Z, 0, shift.X, shift.Y, shift.Z, 1), new Vector2(width, height));
    }

    /// <summary>
    /// Takes the smaller of the visible stretch and the whole of the surfaces. The visible one gets a size that stays the same for small changes
    /// and moves by whole texels, or the edges of shadows would crawl while the camera follows somebody.
    /// </summary>
    private static (float Start, float Length) Cover(float from, float to, float surfaceFrom, float surfaceTo, int texels)
    {
        float grain = MathF.Pow(2, MathF.Floor(MathF.Log2(MathF.Max(to - from, 0.1f))) - 3);
        float length = (MathF.Ceiling((to - from) / grain) + 1) * grain;
        if (surfaceTo - surfaceFrom <= length)
            return (surfaceFrom - 0.05f, surfaceTo - surfaceFrom + 0.1f);
        float texel = length / texels;
        return (MathF.Floor(from / texel) * texel, length);
    }

    /// <summary>The corners of the camera's view, cut to the height of the surfaces.</summary>
    private static bool TryFindVisible(in CameraView view, Vector2 screen, in Bounds receivers, in Axes axes, out Vector3 from, out Vector3 to)
    {
        Span<Vector3> corners = stackalloc Vector3[8];
        for (int i = 0; i < 4; i++)
        {
            var direction = view.ScreenDirection(screen * new Vector2(i & 1, i >> 1));
            corners[i] = view.Position + direction * view.Near;
            corners[i + 4] = view.Position + direction * view.Far;
        }

        (from, to) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        float low = receivers.Min.Y, high = receivers.Max.Y;
        foreach (var corner in corners)
        {
            if (corner.Y >= low && corner.Y <= high)
                Include(axes.Of(corner), ref from, ref to);
        }

        foreach (var (start, end) in Edges)
        {
            IncludeCut(corners[start], corners[end], low, axes, ref from, ref to);
            IncludeCut(corners[start], corners[end], high, axes, ref from, ref to);
        }

        return from.X <= to.X;
    }

    private static void IncludeCut(Vector3 start, Vector3 end, float height, in Axes axes, ref Vector3 from, ref Vector3 to)
    {
        if (start.Y < height != end.Y < height)
            Include(axes.Of(Vector3.Lerp(start, end, (height - start.Y) / (end.Y - start.Y))), ref from, ref to);
    }

    private static void Include(Vector3 point, ref Vector3 from, ref Vector3 to) => (from, to) = (Vector3.Min(from, point), Vector3.Max(to, point));

    /// <summary>The light's own directions, which do not depend on where the camera is.</summary>
    private readonly struct Axes(Vector3 right, Vector3 forward)
    {
        public Vector3 Right { get; } = right;

        public Vector3 Up { get; } = Vector3.Cross(forward, right);

        public Vector3 Forward { get; } = forward;

        public Vector3 Of(Vector3 world) => new(Vector3.Dot(world, Right), Vector3.Dot(world, Up), Vector3.Dot(world, Forward));

        public (Vector3 From, Vector3 To) Span(in Bounds bounds)
        {
            var center = Of(bounds.Center);
            var half = new Vector3(Reach(Right, bounds.Size), Reach(Up, bounds.Size), Reach(Forward, bounds.Size)) / 2;
            return (center - half, center + half);
        }

        private static float Reach(Vector3 axis, Vector3 size) => Vector3.Dot(Vector3.Abs(axis), Vector3.Abs(size));
    }
}
