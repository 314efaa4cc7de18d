/*
 * Checks the arithmetic of CameraView and Frustum without a host, on one fixed view. The tests
 * turn world points into pixels and back, compare that path with the clip matrix, cull boxes with
 * the same matrix and shoot a ray through a pixel. Expected values follow from the view: at depth
 * d it shows d units up and down and 2d to each side.
 */
using System.Numerics;

namespace Quarn.Engine.Tests.Rendering;

public class CameraViewTests
{
    // Stands at the origin's height, looks along +X; so +Z is on its left.
    private static readonly CameraView View = new(new Vector3(-10, 0, 0), Quaternion.CreateFromYawPitchRoll(MathF.PI / 2, 0, 0), 90, 1, 100, new Vector2(200, 100));

    /// <summary>
    /// At depth 10 the half height is 10 and the half width 20. A point 5 up thus lands at (5 / 10
    /// + 1) * 50 = 75, and one 5 to the left at (1 - 5 / 20) * 100 = 75.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0, 100, 50, 10)] // ahead
    [InlineData(0, 5, 0, 100, 75, 10)] // above
    [InlineData(0, 0, 5, 75, 50, 10)] // left
    [InlineData(0, 0, -30, 250, 50, 10)] // right, beside the picture
    [InlineData(-20, 5, 0, 100, 25, -10)] // behind: mirrored, with negative depth
    public void PointsLandOnTheirPixels(float x, float y, float z, float pixelX, float pixelY, float depth)
    {
        var screen = View.WorldToScreen(new Vector3(x, y, z));
        Assert.True(Vector3.Distance(new Vector3(pixelX, pixelY, depth), screen) < 1e-3f, $"{screen}");
        Assert.True(Vector3.Distance(new Vector3(x, y, z), View.ScreenToWorld(screen)) < 1e-3f);
    }

    /// <summary>
    /// The depth is 0 here, so a plain division would give infinity or NaN. NaN fails the pattern
    /// too, because its comparisons are false.
    /// </summary>
    [Fact]
    public void TheCamerasOwnPlaceIsNoNumberTrap() =>
        Assert.True(View.WorldToScreen(View.Position) is { X: >= -1e9f and <= 1e9f, Y: >= -1e9f and <= 1e9f });

    [Fact]
    public void ClipSpaceAgreesWithScreenPoints()
    {
        var world = new Vector3(3, 2, 4);
        var clip = ToClip(world);
        var screen = View.WorldToScreen(world);
        Assert.Equal(screen.X, (clip.X + 1) * 100, 2f);
        Assert.Equal(screen.Y, (clip.Y + 1) * 50, 2f);

        // OpenGL cuts at -1 and 1.
        Assert.Equal(-1, ClipDepth(1), 1e-3f);
        Assert.Equal(1, ClipDepth(100), 1e-3f);
        // The camera stands at x = -10 and looks along +X, so a point at depth d has x = d - 10.
        static float ClipDepth(float depth) => ToClip(new Vector3(depth - 10, 0, 0)).Z;

        static Vector4 ToClip(Vector3 point)
        {
            var clip = Vector4.Transform(new Vector4(point, 1), View.ToClip);
            return clip / clip.W;
        }
    }

    /// <summary>
    /// The boxes reach 1 to each side. Centred at z = 20.5, one spans 19.5 to 21.5 where the view
    /// ends at 20 for depth 10; at z = 24 it starts at 23, beyond the 22 of its far side.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0, true)]
    [InlineData(0, 0, 24, false)]
    [InlineData(0, 0, 20.5f, true)] // a corner reaches in
    [InlineData(-12, 0, 0, false)] // behind
    [InlineData(92, 0, 0, false)] // too far
    public void ThingsBesideTheViewAreLeftOut(float x, float y, float z, bool seen) =>
        Assert.Equal(seen, new Frustum(View.ToClip).Touches(new Bounds(new Vector3(x, y, z), new Vector3(2))));

    [Fact]
    public void ARayGoesThroughItsPixel()
    {
        var ray = View.ScreenRay(new Vector2(30, 80));
        Assert.Equal(1, ray.Direction.Length(), 1e-5f);
        var screen = View.WorldToScreen(ray.Origin + ray.Direction * 40);
        Assert.Equal(30, screen.X, 1e-2f);
        Assert.Equal(80, screen.Y, 1e-2f);
    }
}
