/*
 * Checks how anchors, pivot and size become window pixels, and how a place set in pixels becomes
 * canvas units again. The numbers rest on a canvas 1080 units wide that is scaled to the width of
 * the window.
 */
using System.Numerics;

namespace Quarn.Engine.Tests.Interface;

public class RectTransformTests : CanvasFixture
{
    /// <summary>
    /// At 720 pixels the scale is 2/3, so 270 by 108 units become 180 by 72. In the corner the
    /// pivot lies at 720 - 27 * 2/3 = 702, and the left edge at 702 - 180 = 522. At 1600 pixels the
    /// scale is 1600 / 1080.
    /// </summary>
    [Theory]
    [InlineData("middle", 720, 1280, 360, 640, 270, 604, 180, 72)]
    [InlineData("corner", 720, 1280, 702, 1244, 522, 1172, 180, 72)]
    [InlineData("stretched", 720, 1280, 360, 0, 90, 0, 540, 72)]
    [InlineData("middle", 1600, 900, 800, 450, 600, 370, 400, 160)]
    [InlineData("corner", 1600, 900, 1560, 820, 1160, 660, 400, 160)]
    [InlineData("stretched", 1600, 900, 800, 0, 200, 0, 1200, 160)]
    public void PlacesArePixelsAndFollowTheWindow(string kind, int width, int height, float x, float y, float left, float bottom, float pixelWidth, float pixelHeight)
    {
        var node = (RectTransform)SceneObject.Create<RectTransform>("Element", Root).Transform;
        node.SizeDelta = new(270, 108);
        if (kind == "corner")
            (node.AnchorMin, node.AnchorMax, node.Pivot, node.AnchoredPosition) = (Vector2.One, Vector2.One, Vector2.One, new(-27, -54));
        // With anchors at both sides the size is added to the parent's width: 1080 - 270 = 810
        // units, or 540 pixels.
        if (kind == "stretched")
            (node.AnchorMin, node.AnchorMax, node.Pivot, node.SizeDelta) = (Vector2.Zero, new(1, 0), new(0.5f, 0), new(-270, 108));
        // A frame at the old size comes first, so the element has to follow the change and not
        // just start out right.
        Host.Step();

        Host.Input.Resize(width, height);
        Host.Step();

        Near(new Vector2(x, y), node.Position.AsVector2());
        Near(new Rect(left, bottom, pixelWidth, pixelHeight), node.PixelRect);
    }

    [Fact]
    public void APlaceOnTheScreenCanBeSetBelowScaledAndTurnedParents()
    {
        RectTransform parent = Element("Parent", Root, new Rect(300, 400, 200, 200));
        parent.LocalScale = new(2, 2, 1);
        parent.LocalEulerAngles = new(0, 0, 30);
        RectTransform node = Element("Child", parent, new Rect(0, 0, 10, 10));

        node.Position = new(250, 333, 0);
        Assert.Equal(250, node.Position.X, 2);
        Assert.Equal(333, node.Position.Y, 2);

        node.SetParent(Root, keepWorld: true);
        Near(new Vector2(250, 333), node.Position.AsVector2());
        // The root is neither turned nor scaled against the canvas, so the same place is 250 * 1.5
        // = 375 and 333 * 1.5 = 499.5 units.
        Near(new Vector2(375, 499.5f), node.AnchoredPosition);
    }

    [Theory]
    [InlineData(float.NaN)]
    [InlineData(float.PositiveInfinity)]
    public void WhatIsNotFiniteIsRefusedAndChangesNothing(float bad)
    {
        RectTransform node = Element("Element", Root, new Rect(1, 2, 30, 40));

        Assert.Throws<ArgumentException>(() => node.AnchoredPosition = new(0, bad));
        Assert.Throws<ArgumentException>(() => node.SetWidth(bad));
        Assert.Equal(new Rect(0, 0, 30, 40), node.Rect);
    }
}
