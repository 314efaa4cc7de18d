/*
 * Checks text as pixels: a whole label drawn by a host, and the distance field made from a glyph's
 * outline. The first test draws the same letter on a canvas and in the world and probes single
 * pixels through At; the second compares two fields texel by texel.
 */
using System.Numerics;
using Quarn.Engine.Tests.Rendering;
using SkiaSharp;

namespace Quarn.Engine.Tests.Text;

public class TextPictureTests
{
    private static readonly Color32 Ink = new(0x24, 0x1A, 0x45);
    private static readonly Color32 Gold = new(0xFF, 0xC9, 0x3C);

    /// <summary>An L tells left from right and above from below.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void LettersStandTheRightWayRoundInTheirColours(bool isOnCanvas)
    {
        using var host = new DrawnHost();
        var canvas = SceneObject.Create<RectTransform>("Canvas");
        if (isOnCanvas)
        {
            // The reference size equals the side of the picture, so one canvas unit is one pixel.
            canvas.AddComponent<Canvas>();
            canvas.AddComponent<CanvasScaler>(scaler => scaler.ReferenceSize = new Vector2(DrawnHost.Side));
        }

        var node = SceneObject.Create<RectTransform>("Label", canvas.Transform);
        node.AddComponent<Outline>(outline => (outline.Color, outline.Width) = (Gold, 0.1f));
        node.AddComponent<Label>(label => (label.Text, label.FontSize, label.Alignment, label.Color) = ("<b>L</b>", 80, Alignment.Center, Ink));
        // Without a canvas the label lies in the world and has to be turned like the camera to
        // face it.
        if (!isOnCanvas)
            node.Transform.Rotation = host.Camera.Transform.Rotation;

        // Ten pixels a unit, and a tenth of a unit for font size 1: both pictures are the same.
        using var picture = host.Draw();
        // The first two points lie in the stem and the foot of the L, the third in the outline
        // right of the stem. The last two, above the foot and below the letter, are background; a
        // mirrored or upside-down L would miss these colours.
        Assert.Equal(Ink, At(picture, 36, 60));
        Assert.Equal(Ink, At(picture, 58, 27));
        Assert.Equal(Gold, At(picture, 48, 60));
        Assert.Equal(new Color32(0, 0, 0), At(picture, 60, 60));
        Assert.Equal(new Color32(0, 0, 0), At(picture, 50, 5));
    }

    /// <summary>On Windows, Skia gives the outlines of letters as cubic curves.</summary>
    [Fact]
    public void ACubicCurveGivesTheSameFieldAsTheQuadraticOneThatItEquals()
    {
        using SKPath quadratic = SKPath.ParseSvgPathData("M2 26 Q14 -10 26 26 L14 20 Z"), cubic = SKPath.ParseSvgPathData("M2 26 C10 2 18 2 26 26 L14 20 Z");
        // Both paths are the same shape: the cubic control points lie two thirds of the way to the
        // quadratic one, as in 2 + (14 - 2) * 2 / 3 = 10. Rounding may still move a texel by one
        // step.
        Assert.All(FieldOf(quadratic).Zip(FieldOf(cubic)), texel => Assert.InRange(texel.First - texel.Second, -1, 1));

        static byte[] FieldOf(SKPath outline)
        {
            var field = new byte[28 * 28];
            DistanceField.Draw(outline, 0, 0, 28, 28, field, stride: 28);
            return field;
        }
    }

    /// <param name="y">From the lower edge.</param>
    private static Color32 At(SKBitmap picture, int x, int y)
    {
        // Skia counts rows from the top, so y = 0 reads the last row.
        var color = picture.GetPixel(x, picture.Height - 1 - y);
        return new Color32(color.Red, color.Green, color.Blue);
    }
}
