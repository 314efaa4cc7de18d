/*
 * Turns a profile of radius and height into meshes by placing each profile point at every side's
 * angle. The factory methods make the profiles, ToSolid joins neighbouring rings with quads, and
 * ToWire draws chosen edges as thin bars. Both collect four points per quad and leave the
 * triangles to ToMesh. The profiles made here start and end on the axis, which closes the solid at
 * both ends.
 */
using System.Numerics;

namespace Quarn.Gallery;

/// <summary>A collider's shape as a surface of revolution: a profile rotated about the Y axis.</summary>
/// <param name="Profile">Radius and height, from the bottom to the top.</param>
internal sealed record Lathe(int Sides, Vector2[] Profile)
{
    /// <summary>
    /// ToWire takes any shape with this number of sides as round. It must stay divisible by 4 for
    /// the four lines to be evenly spaced.
    /// </summary>
    private const int RoundSides = 24;
    private const int CapSteps = 6;
    private const float WireWidth = 0.02f;

    /// <summary>
    /// The radius reaches to a corner, not to a face: width 2 gives 1.414, and the half step in At
    /// puts the corners at X and Z of 1 or -1.
    /// </summary>
    public static Lathe Box(float width, float height) => Tapered(4, width / MathF.Sqrt(2), width / MathF.Sqrt(2), height);

    public static Lathe Cylinder(float radius, float height) => Tapered(RoundSides, radius, radius, height);

    public static Lathe Tapered(int sides, float lowerRadius, float upperRadius, float height) =>
        new(sides, [new(0, -height / 2), new(lowerRadius, -height / 2), new(upperRadius, height / 2), new(0, height / 2)]);

    /// <summary>A capsule; it is a sphere when the height is twice the radius.</summary>
    public static Lathe Capsule(float radius, float height)
    {
        // Runs from the top pole down to the widest ring. The profile needs it mirrored for the
        // bottom and then reversed for the top. The height must be at least twice the radius, or
        // the two halves overlap.
        var cap = Enumerable.Range(0, CapSteps + 1)
            .Select(i => MathF.SinCos(i * MathF.PI / 2 / CapSteps))
            .Select(angle => new Vector2(angle.Sin * radius, angle.Cos * radius + height / 2 - radius)).ToArray();
        return new Lathe(RoundSides, [.. cap.Select(point => point with { Y = -point.Y }), .. cap.Reverse()]);
    }

    /// <summary>A solid mesh. Horizontal faces have the top's colour, so that its rotation is visible.</summary>
    public Mesh ToSolid(PlateColors look)
    {
        var (points, colors) = (new List<Vector3>(), new List<Color32>());
        for (int ring = 1; ring < Profile.Length; ring++)
        {
            // A band flatter than 45 degrees gets the top's colour. On a capsule's cap these are
            // the three of six bands nearest the pole.
            var rise = Vector2.Abs(Profile[ring] - Profile[ring - 1]);
            for (int side = 0; side < Sides; side++)
            {
                points.AddRange([At(ring - 1, side), At(ring, side), At(ring, side + 1), At(ring - 1, side + 1)]);
                colors.AddRange(Enumerable.Repeat(rise.X > rise.Y ? look.Top : look.Edge, 4));
            }
        }

        return ToMesh(points, colors);
    }

    /// <summary>A wireframe mesh: the edges, or for a round shape its widest rings and four lines from end to end.</summary>
    public Mesh ToWire(Color32 color)
    {
        var points = new List<Vector3>();
        float widest = Profile.Max(point => point.X);
        bool isRound = Sides == RoundSides;
        for (int ring = 1; ring < Profile.Length; ring++)
        {
            for (int side = 0; side < Sides; side++)
            {
                // Profile point 0 gets no ring, as the loop starts at 1; points on the axis are
                // left out too.
                if (Profile[ring].X > (isRound ? widest - 0.001f : 0))
                    AddLine(points, At(ring, side), At(ring, side + 1));
                if (Profile[ring].Y != Profile[ring - 1].Y && (!isRound || side % (Sides / 4) == 0))
                    AddLine(points, At(ring - 1, side), At(ring, side));
            }
        }

        return ToMesh(points, [.. points.Select(_ => color)]);
    }

    private static void AddLine(List<Vector3> points, Vector3 from, Vector3 to)
    {
        var along = Vector3.Normalize(to - from);
        // The helper axis must not be parallel to the line, or the cross product would be zero;
        // steep lines therefore use X. The two ends must differ as well.
        var across = Vector3.Normalize(Vector3.Cross(along, MathF.Abs(along.Y) < 0.9f ? Vector3.UnitY : Vector3.UnitX)) * WireWidth;
        for (int face = 0; face < 4; face++)
        {
            var next = Vector3.Cross(across, along);
            points.AddRange([from + across, to + across, to + next, from + next]);
            across = next;
        }
    }

    private static Mesh ToMesh(List<Vector3> quads, List<Color32> colors)
    {
        var mesh = new Mesh();
        int[] triangles = [.. Enumerable.Range(0, quads.Count / 4).SelectMany(quad => ((int[])[0, 1, 2, 0, 2, 3]).Select(corner => quad * 4 + corner))];
        mesh.Set(quads.ToArray(), triangles, colors: colors.ToArray());
        return mesh;
    }

    /// <summary>
    /// Side number Sides lands on side 0 again after a full turn, which closes the surface.
    /// </summary>
    private Vector3 At(int ring, int side)
    {
        var (sine, cosine) = MathF.SinCos((side + 0.5f) * MathF.Tau / Sides);
        return new Vector3(cosine * Profile[ring].X, Profile[ring].Y, sine * Profile[ring].X);
    }
}
