/*
 * Collects vertices, normals, colours and triangle indices for one mesh made of flat faces, rings,
 * arcs and upright walls. The static methods make outlines of 2D points, whose X and Y become X
 * and Z in the mesh. The Add methods append to the shared lists and return the same builder, so
 * calls can be chained, and ToMesh turns the lists into the mesh at the end. Outlines run
 * counter-clockwise as seen from above, except for AddConvex, and triangles are wound clockwise as
 * seen from their visible side.
 */
using System.Numerics;

namespace Quarn.ContentBuilder.Shapes;

/// <summary>Builds things from flat plates with upright edges, in one mesh with vertex colours.</summary>
/// <param name="shift">An offset added to every vertex.</param>
internal sealed class PlateMesh(Vector3 shift = default)
{
    /// <summary>
    /// Parallel to normals and colors: one index means the same vertex in all three, and triangles
    /// refers to it.
    /// </summary>
    private readonly List<Vector3> points = [];
    private readonly List<Vector3> normals = [];
    private readonly List<Color32> colors = [];
    private readonly List<int> triangles = [];

    /// <summary>
    /// Larger discs get more corners, between 12 and 48: radius 1.25 gives 17 + 9 = 26, radius 3
    /// would give 51 and gets 48.
    /// </summary>
    public static Vector2[] Disc(float radius, float turn = 0) => Round(radius, turn, Math.Clamp((int)(radius * 14) + 9, 12, 48), _ => 1);

    public static Vector2[] Polygon(int corners, float radius, float turn = 0) => Round(radius, turn, corners, _ => 1);

    /// <summary>
    /// The radius swings between 1 and 1 - 2 * LobeDepth of the full one, so three lobes dip to
    /// 0.68 and other counts to 0.74. The first tip lies at the angle of the turn.
    /// </summary>
    public static Vector2[] Lobes(int count, float radius, float turn = 0) =>
        Round(radius, turn, count == 3 ? 36 : 40, angle => 1 - LobeDepth(count) + LobeDepth(count) * MathF.Cos(count * angle));

    public static Vector2[] Star(int points, float radius, float turn = 0)
    {
        var outline = Round(radius, turn, points * 2, _ => 1);
        // Odd corners are the notches between the tips, which keep the full radius.
        for (int i = 1; i < outline.Length; i += 2)
            outline[i] *= 0.78f;
        return outline;
    }

    /// <summary>
    /// Starts at the corner with the largest X and smallest Y, and runs counter-clockwise as
    /// AddWall and AddFace need it.
    /// </summary>
    public static Vector2[] Box(float width, float depth) => [new(width / 2, -depth / 2), new(width / 2, depth / 2), new(-width / 2, depth / 2), new(-width / 2, -depth / 2)];

    /// <summary>The outline of an arrow that points towards the viewer.</summary>
    public static Vector2[] Arrow(float radius) =>
        Array.ConvertAll<Vector2, Vector2>(
            [new(0, -1), new(0.85f, 0.2f), new(0.34f, 0.2f), new(0.34f, 0.78f), new(-0.34f, 0.78f), new(-0.34f, 0.2f), new(-0.85f, 0.2f)],
            point => point * radius);

    /// <param name="outline">Counter-clockwise as seen from above, star-shaped around its middle.</param>
    /// <param name="hasBottom">For plates that stick out, and for whatever tumbles.</param>
    public PlateMesh Add(ReadOnlySpan<Vector2> outline, float bottom, float top, PlateColors look, bool hasBottom = false)
    {
        AddFace(outline, top, look.Top, Vector3.UnitY);
        if (hasBottom)
            AddFace(outline, bottom, look.Edge, -Vector3.UnitY);
        // The wall has its own vertices along the rim, because its normals and colour differ from
        // those of the top.
        AddWall(outline, bottom, top, look.Edge, isInside: false);
        return this;
    }

    /// <summary>Adds a flat ring at the given height, between the inner and the outer outline.</summary>
    public PlateMesh AddRing(ReadOnlySpan<Vector2> inner, ReadOnlySpan<Vector2> outer, float height, Color32 color)
    {
        // Indices count from here, since the lists may already hold other shapes. Inner points get
        // even offsets and outer points odd ones, so both outlines need the same number of corners
        // in the same order.
        int first = points.Count;
        for (int i = 0; i < inner.Length; i++)
        {
            AddPoint(new Vector3(inner[i].X, height, inner[i].Y), Vector3.UnitY, color);
            AddPoint(new Vector3(outer[i].X, height, outer[i].Y), Vector3.UnitY, color);
        }

        for (int i = 0; i < inner.Length; i++)
        {
            // The modulo joins the last pair to the first: with 64 corners, i = 63 gives b =
            // first.
            int a = first + i * 2, b = first + (i + 1) % inner.Length * 2;
            AddQuad(a, b, b + 1, a + 1);
        }

        return this;
    }

    /// <summary>A piece of a flat ring, between two angles in degrees.</summary>
    public PlateMesh AddArc(float inner, float outer, float from, float to, float height, Color32 color)
    {
        // Eight steps need nine pairs of points, hence the <= in the loop below. Unlike a ring,
        // the last pair isn't joined to the first.
        const int steps = 8;
        int first = points.Count;
        for (int i = 0; i <= steps; i++)
        {
            var (sine, cosine) = MathF.SinCos((from + (to - from) * i / steps) * MathF.PI / 180);
            AddPoint(new Vector3(cosine * inner, height, sine * inner), Vector3.UnitY, color);
            AddPoint(new Vector3(cosine * outer, height, sine * outer), Vector3.UnitY, color);
        }

        // The quads face up only if the angle grows from the first to the last pair.
        for (int a = first; a < first + steps * 2; a += 2)
            AddQuad(a, a + 2, a + 3, a + 1);
        return this;
    }

    /// <summary>
    /// Adds one upright quad per side of a closed outline. Neighbouring quads share no vertices, so
    /// each side keeps its own flat normal.
    /// </summary>
    public PlateMesh AddWall(ReadOnlySpan<Vector2> outline, float bottom, float top, Color32 color, bool isInside)
    {
        for (int i = 0; i < outline.Length; i++)
        {
            Vector2 from = outline[i], to = outline[(i + 1) % outline.Length];
            var along = to - from;
            // Points to the right of the walking direction, which is outwards on a
            // counter-clockwise outline: along (0, 1) gives (1, 0, 0). Two equal neighbouring
            // points would have no direction to normalize.
            var normal = Vector3.Normalize(new Vector3(along.Y, 0, -along.X)) * (isInside ? -1 : 1);
            int first = points.Count;
            AddPoint(new Vector3(from.X, bottom, from.Y), normal, color);
            AddPoint(new Vector3(from.X, top, from.Y), normal, color);
            AddPoint(new Vector3(to.X, top, to.Y), normal, color);
            AddPoint(new Vector3(to.X, bottom, to.Y), normal, color);
            // The order is reversed along with the normal, so that the wall is visible from
            // within.
            if (isInside)
                AddQuad(first + 3, first + 2, first + 1, first);
            else
                AddQuad(first, first + 1, first + 2, first + 3);
        }

        return this;
    }

    /// <summary>A convex or star-shaped face.</summary>
    public PlateMesh AddFace(ReadOnlySpan<Vector2> outline, float height, Color32 color, Vector3 normal)
    {
        // The mean of the corners is the hub of the fan. Each corner must be visible from it, or
        // triangles would overlap.
        var middle = Vector2.Zero;
        foreach (var point in outline)
            middle += point / outline.Length;
        int center = points.Count;
        AddPoint(new Vector3(middle.X, height, middle.Y), normal, color);
        foreach (var point in outline)
            AddPoint(new Vector3(point.X, height, point.Y), normal, color);
        for (int i = 0; i < outline.Length; i++)
        {
            int a = center + 1 + i, b = center + 1 + (i + 1) % outline.Length;
            // The winding follows the normal, so a bottom face is visible from below.
            triangles.AddRange(normal.Y > 0 ? [center, b, a] : [center, a, b]);
        }

        return this;
    }

    /// <summary>A convex face that points up, without a point in its middle.</summary>
    /// <param name="outline">Clockwise as seen from above.</param>
    public PlateMesh AddConvex(ReadOnlySpan<Vector2> outline, float height, Color32 color)
    {
        int first = points.Count;
        foreach (var point in outline)
            AddPoint(new Vector3(point.X, height, point.Y), Vector3.UnitY, color);
        // A fan from the first corner: four corners give the triangles 0 1 2 and 0 2 3. Fewer than
        // three corners give none.
        for (int i = 2; i < outline.Length; i++)
            triangles.AddRange([first, first + i - 1, first + i]);
        return this;
    }

    /// <summary>
    /// The mesh gets copies of the lists, so adding more plates later doesn't change the arrays
    /// passed here.
    /// </summary>
    public Mesh ToMesh(string name)
    {
        var mesh = new Mesh { Name = name };
        mesh.Set(points.ToArray(), triangles.ToArray(), normals.ToArray(), colors.ToArray());
        return mesh;
    }

    private static float LobeDepth(int count) => count == 3 ? 0.16f : 0.13f;

    /// <summary>
    /// The shape gets the angle without the turn, so that lobes turn together with the outline.
    /// </summary>
    private static Vector2[] Round(float radius, float turn, int count, Func<float, float> shape)
    {
        var outline = new Vector2[count];
        for (int i = 0; i < count; i++)
        {
            float angle = i * 2 * MathF.PI / count;
            var (sine, cosine) = MathF.SinCos(angle + turn * MathF.PI / 180);
            outline[i] = new Vector2(cosine, sine) * radius * shape(angle);
        }

        return outline;
    }

    /// <summary>
    /// The three vertex lists grow only here, which keeps them equally long. The shift moves points
    /// but not normals.
    /// </summary>
    private void AddPoint(Vector3 point, Vector3 normal, Color32 color)
    {
        points.Add(point + shift);
        normals.Add(normal);
        colors.Add(color);
    }

    /// <summary>
    /// Splits the quad along a to c and keeps the caller's winding.
    /// </summary>
    private void AddQuad(int a, int b, int c, int d) => triangles.AddRange([a, b, c, a, c, d]);
}
