/*
 * Checks that the holes in a floor polygon agree with the mesh made of it and with what rays hit.
 * PitFloor.Move takes the openings as x, z and radius and replaces the earlier ones. Expect then
 * feels single places with rays, while Area adds up the triangles of a mesh. Path 0 of the polygon
 * is the outline, and the later paths are holes.
 */
using System.Numerics;
using Quarn.Engine.Tests.Physics;

namespace Quarn.Engine.Tests.Geometry2D;

public sealed class FloorTests : IDisposable
{
    /// <summary>
    /// Slightly less than pi, the area of a full circle of radius 1.
    /// </summary>
    private const float OpeningArea = 3.0615f;
    /// <summary>
    /// An L made of 12 by 5 and 5 by 7: 60 + 35 = 95. Its corners run anticlockwise.
    /// </summary>
    private static readonly Vector2[] Angle = [new(0, 0), new(12, 0), new(12, 5), new(5, 5), new(5, 12), new(0, 12)];

    private readonly HeadlessHost host = TestHost.Start();

    public void Dispose() => host.Dispose();

    /// <summary>Felt and drawn alike, in whichever direction the outline runs: what rays hit is what the mesh shows.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void HolesAreWhereThePitsAreAndCloseBehindThem(bool isClockwise)
    {
        var floor = new PitFloor(isClockwise ? Angle.Reverse().ToArray() : Angle);
        Assert.Equal(95, Area(floor), 0.01f);

        // One within a tile, one over four of them, one across the outline's edge.
        floor.Move((2, 2, 1), (4, 8, 1), (12, 2.5f, 1));
        // The edge at x = 12 cuts the third opening in half, so two and a half are missing.
        Assert.Equal(95 - 2.5f * OpeningArea, Area(floor), 0.01f);
        Expect((2, 2, false), (4, 8, false), (3.1f, 8.1f, false), (11.5f, 2.5f, false), (2, 3.1f, true), (10.9f, 2.5f, true), (6, 6, false), (4.9f, 11.9f, true));

        // Overlapping openings are one.
        floor.Move((6.5f, 2, 1), (6.5f, 2, 1));
        Expect((2, 2, true), (4, 8, true), (6.5f, 2, false), (11.5f, 2.5f, true));
        Assert.Equal(95 - OpeningArea, Area(floor), 0.01f);
        // Taking the hole from the polygon does not reach the collider, where the ray still falls
        // through; the next Move closes it.
        floor.Polygon.PathCount = 1;
        Expect((6.5f, 2, false));
        floor.Move();
        Expect((6.5f, 2, true));
    }

    [Fact]
    public void AMeshKeepsItsOwnHolesWhileOthersAreMadeAndDestroyed()
    {
        var floor = new PitFloor(10);
        floor.Move((0, 0, 1));
        var kept = floor.Polygon.CreateMesh(false, false);
        for (int i = 0; i < 20; i++)
        {
            floor.Move((i % 5, i % 3, 2), (-5, i % 7, 1));
            host.Step();
        }

        // Sides of 20 give 400. A mesh that shared its data with the later ones would show their
        // holes instead.
        Assert.Equal(400 - OpeningArea, Area(kept), 0.01f);
    }

    [Fact]
    public void HolesMayHaveNoExtentButNoDents()
    {
        var polygon = new PitFloor(10).Polygon;
        // Path 1 is left without points and path 2 lies on one line, so only the unit square of
        // path 3 is missing: 400 - 1.
        polygon.PathCount = 4;
        polygon.SetPath(2, [new(0, 0), new(5, 0), new(3, 0)]);
        polygon.SetPath(3, [new(0, 0), new(0, 1), new(1, 1), new(1, 0)]);
        Assert.Equal(399, Area(polygon.CreateMesh(true, true)), 0.01f);
        // The corner at (1, 1) is the dent: it lies inside the line from (4, 0) to (0, 4).
        polygon.SetPath(1, [new(0, 0), new(4, 0), new(1, 1), new(0, 4)]);
        Assert.Contains("path 1", Assert.Throws<InvalidOperationException>(() => polygon.CreateMesh(true, true)).Message);
        polygon.PathCount = 1;
        Assert.Equal(400, Area(polygon.CreateMesh(true, true)), 0.01f);
    }

    private static void Expect(params (float X, float Z, bool IsFloor)[] places)
    {
        // The ray starts at height 1 and ends 0.01 below zero, just far enough to touch the floor.
        foreach (var (x, z, isFloor) in places)
            Assert.True(isFloor == Engine.Physics.Raycast(new Ray(new Vector3(x, 1, z), -Vector3.UnitY), 1.01f, out _), $"at {x}, {z}");
    }

    private static float Area(PitFloor floor) => Area(floor.Collider.Mesh!);

    /// <summary>What faces the wrong way counts against it.</summary>
    private static float Area(Mesh mesh)
    {
        var points = mesh.Points;
        var triangles = mesh.Triangles;
        float area = 0;
        // Triangles that run clockwise in x and y have a negative cross product, so subtracting
        // makes them positive: (0, 0), (0, 1), (1, 0) gives -1 and adds 0.5.
        for (int i = 0; i < triangles.Length; i += 3)
            area -= Vector3.Cross(points[triangles[i + 1]] - points[triangles[i]], points[triangles[i + 2]] - points[triangles[i]]).Z / 2;
        return area;
    }
}
