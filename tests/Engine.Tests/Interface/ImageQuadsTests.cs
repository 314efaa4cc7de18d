/*
 * Tests the geometry of ImageQuads and QuadPolygon directly, without a host or canvas. Each test
 * fills a QuadList and asks QuadProbe.At for the vertex data at a point, where null means that
 * nothing is drawn. xUnit makes a new instance for each case, so quads starts empty, while the
 * material and sprite are shared.
 */
using System.Numerics;

namespace Quarn.Engine.Tests.Interface;

public class ImageQuadsTests
{
    private static readonly Material Paint = new(BuiltInShaders.Interface);
    /// <summary>
    /// Each border of 16 takes a quarter of the 64 pixel picture.
    /// </summary>
    private static readonly Sprite Frame = new(new Texture(64, 64), new Rect(0, 0, 64, 64), new Vector2(0.5f), new Vector4(16, 16, 16, 16));
    private readonly QuadList quads = new();

    [Theory]
    [InlineData(200, 100, 8, 50, 0.125f)] // inside the border: a pixel is a unit
    [InlineData(200, 100, 100, 50, 0.5f)] // the middle stretches
    [InlineData(200, 100, 192, 50, 0.875f)]
    [InlineData(16, 100, 4, 50, 0.125f)] // too narrow: both borders shrink to half
    [InlineData(16, 100, 12, 50, 0.875f)]
    public void SlicedBordersKeepTheirSizeWhileTheyFit(float width, float height, float x, float y, float expectedU)
    {
        // At x = 8 the left border gives 8 / 64 = 0.125. A width of 16 leaves 8 for each border,
        // so x = 4 is halfway through it and gives the same.
        ImageQuads.Sliced(quads, new Rect(0, 0, width, height), Frame, Color32White, Paint);

        Assert.Equal(expectedU, QuadProbe.At(quads, x, y)!.Value.Uv.X, 3);
    }

    [Theory]
    [InlineData(FillFrom.Left, 10, 50, 90, 50)]
    [InlineData(FillFrom.Right, 90, 50, 10, 50)]
    [InlineData(FillFrom.Bottom, 50, 10, 50, 90)]
    [InlineData(FillFrom.Top, 50, 90, 50, 10)]
    public void AQuarterIsFilledFromItsSideAndThePictureStaysInPlace(FillFrom from, float x, float y, float emptyX, float emptyY)
    {
        ImageQuads.Filled(quads, new Rect(0, 0, 100, 100), Frame, from, 0.25f, Color32White, Paint);

        Assert.Null(QuadProbe.At(quads, emptyX, emptyY));
        Vector2 uv = QuadProbe.At(quads, x, y)!.Value.Uv;
        // A picture squeezed into the filled quarter would give 10 / 25 = 0.4 here instead of 0.1.
        Assert.Equal(x / 100, uv.X, 3);
        Assert.Equal(y / 100, uv.Y, 3);
    }

    [Theory]
    [InlineData(1, 0)]
    [InlineData(0.75f, 45)]
    [InlineData(0.5f, 90)]
    [InlineData(0.25f, 135)]
    [InlineData(0.1f, 162)]
    public void AHalfCircleIsShownFromItsStartAngleToTheRight(float amount, float firstAngle)
    {
        ImageQuads.Filled(quads, new Rect(-100, 20, 200, 100), null, FillFrom.HalfCircle, amount, Color32White, Paint);

        // Angles run from 0 at the left end to 180 at the right, and the first 180 * (1 - amount)
        // degrees stay empty: 45 for 0.75. The samples 0.5, 2.5 and so on never fall on a limit.
        for (float angle = 0.5f; angle < 180; angle += 2)
        {
            (float sine, float cosine) = MathF.SinCos(angle * MathF.PI / 180);
            bool isShown = QuadProbe.At(quads, -90 * cosine, 20 + 90 * sine) != null;
            Assert.True(isShown == angle > firstAngle, $"at {angle} degrees");
        }
    }

    [Fact]
    public void ClippingKeepsThePictureInPlaceAlsoWhenItIsTurned()
    {
        var whole = new QuadList();
        ImageQuads.Simple(whole, new Rect(-50, -50, 100, 100), Frame, Color32White, Paint);
        var turned = new QuadVertex[4];
        Matrix4x4 turn = Matrix4x4.CreateRotationZ(0.6f);
        for (int i = 0; i < 4; i++)
            turned[i] = whole.Vertices[i] with { Position = Vector3.Transform(whole.Vertices[i].Position, turn) };
        // The turned vertices replace the straight ones, so this list becomes the uncut reference.
        whole.Clear();
        turned.CopyTo(whole.Add(1, null, Paint));
        var clip = new Rect(-20, -70, 55, 90);

        QuadPolygon.AddClipped(quads, turned, clip, null, Paint, default);

        // The half offset keeps samples off the clip's edges, where rounding could decide.
        for (float x = -74.5f; x < 75; x += 5)
        {
            for (float y = -74.5f; y < 75; y += 5)
            {
                QuadVertex? expected = clip.Contains(new Vector2(x, y)) ? QuadProbe.At(whole, x, y) : null;
                QuadVertex? actual = QuadProbe.At(quads, x, y);
                Assert.Equal(expected == null, actual == null);
                if (expected != null)
                    Assert.True(Vector2.Distance(expected.Value.Uv, actual!.Value.Uv) < 1e-4f);
            }
        }
    }

    private static Color32 Color32White => new(255, 255, 255);
}
