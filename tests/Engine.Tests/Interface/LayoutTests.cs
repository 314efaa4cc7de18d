/*
 * Checks where horizontal and vertical layouts put their children and how large they make them.
 * The constructor hangs a padded row under the canvas root, and xUnit builds the class anew for
 * each case, so changes to the row stay within one case. The tests add elements through the
 * fixture, change something and read the places back, often through Lefts. The column tests leave
 * the row empty and build their own columns.
 */
using System.Numerics;

namespace Quarn.Engine.Tests.Interface;

/// <summary>No frame passes in these tests: every reading is right in the call that made the change.</summary>
public class LayoutTests : CanvasFixture
{
    private readonly RectTransform row;

    public LayoutTests()
    {
        row = Element("Row", Root, new Rect(90, 900, 900, 100));
        // The padding takes 20 at the left and 30 at the right, so 850 of the 900 units are left
        // for children; 5 above and 5 below leave 90 of the height.
        row.SceneObject.AddComponent<HorizontalLayout>(layout => (layout.Spacing, layout.Padding) = (10, new Vector4(20, 5, 30, 5)));
    }

    [Fact]
    public void ARowIsInPlaceWhileItIsFilledHiddenEmptiedAndReordered()
    {
        RectTransform first = Element("First", row, new Rect(0, 0, 100, 50));
        RectTransform second = Element("Second", row, new Rect(0, 0, 200, 50));
        RectTransform third = Element("Third", row, new Rect(0, 0, 60, 50));
        // Each left edge is the one before plus that element's width and the spacing: 20, 20 + 100
        // + 10 = 130, 130 + 200 + 10 = 340.
        Assert.Equal([20, 130, 340], Lefts(first, second, third));

        // A hidden element gives up its spacing along with its width, so the third moves to 130,
        // where the second stood.
        second.SceneObject.SetActive(false);
        Assert.Equal([20, 130], Lefts(first, third));

        second.SceneObject.SetActive(true);
        second.SetWidth(300);
        Assert.Equal([20, 130, 440], Lefts(first, second, third));

        third.SiblingIndex = 0;
        Assert.Equal([20, 90, 200], Lefts(third, first, second));

        // Destroy is used here instead of DestroyNow, and the row must still close the gap before
        // a frame passes.
        EngineObject.Destroy(first.SceneObject);
        Assert.Equal([20, 90], Lefts(third, second));
    }

    [Fact]
    public void ARowThatIsDestroyedWhileItWaitsHoldsNoOtherUp()
    {
        RectTransform first = Element("First", row, new Rect(0, 0, 100, 50));
        RectTransform second = Element("Second", row, new Rect(0, 0, 200, 50));
        first.SceneObject.AddComponent<HorizontalLayout>();
        EngineObject.DestroyNow(first.SceneObject);
        Assert.Equal([20], Lefts(second));
    }

    /// <summary>
    /// Sideways 850 - 100 = 750 units are free and upwards 90 - 50 = 40. Center takes half of each,
    /// 20 + 375 = 395 and 5 + 20 = 25.
    /// </summary>
    [Theory]
    [InlineData(Alignment.UpperLeft, 20, 45)]
    [InlineData(Alignment.Center, 395, 25)]
    [InlineData(Alignment.LowerRight, 770, 5)]
    public void ARowIsAlignedInsideItsPadding(Alignment alignment, float left, float bottom)
    {
        row.SceneObject.GetComponent<HorizontalLayout>()!.Alignment = alignment;
        RectTransform only = Element("Only", row, new Rect(0, 0, 100, 50));

        Near(new Vector2(left, bottom), only.AnchoredPosition);
    }

    [Fact]
    public void ElementsThatStretchFillTheRowAndShareItsFreeRoom()
    {
        RectTransform icon = Element("Icon", row, new Rect(0, 0, 80, 50));
        RectTransform wide = Element("Wide", row, new Rect(0, 0, 1, 1));
        RectTransform other = Element("Other", row, new Rect(0, 0, 1, 1));
        (wide.AnchorMax, other.AnchorMax) = (Vector2.One, new Vector2(1, 0));

        // The icon and two spacings leave 850 - 80 - 20 = 750, so each stretching element gets
        // 375. Only the first also stretches upwards; the other keeps its height of 1.
        Assert.Equal([20, 110, 495], Lefts(icon, wide, other));
        Near(new Vector2(375, 90), wide.Rect.Size);
        Near(new Vector2(375, 1), other.Rect.Size);
    }

    [Fact]
    public void AColumnGrowsWithTheGroupsInsideIt()
    {
        RectTransform column = Element("Column", Root, new Rect(0, 0, 500, 10));
        column.Pivot = new(0, 1);
        column.SceneObject.AddComponent<VerticalLayout>(layout => (layout.FitsContent, layout.Spacing) = (true, 8));
        RectTransform inner = Element("Inner", column, new Rect(0, 0, 500, 10));
        inner.SceneObject.AddComponent<VerticalLayout>().FitsContent = true;
        RectTransform last = Element("Last", column, new Rect(0, 0, 500, 40));
        Element("A", inner, new Rect(0, 0, 100, 30));
        RectTransform deep = Element("B", inner, new Rect(0, 0, 100, 70));

        // The inner column is 30 + 70 = 100 high, and the outer one adds the spacing of 8 and the
        // last 40. A change to the deepest element has to pass through both levels.
        Assert.Equal(148, column.Rect.Height);
        Assert.Equal(0, last.AnchoredPosition.Y);

        deep.SetHeight(170);
        Assert.Equal(248, column.Rect.Height);
    }

    [Fact]
    public void TextThatWrapsIsAsHighAsItsColumnMakesIt()
    {
        RectTransform column = Element("Column", Root, new Rect(0, 0, 300, 1000));
        column.SceneObject.AddComponent<VerticalLayout>();
        RectTransform text = Element("Text", column, default);
        text.AnchorMax = new(1, 0);
        Label label = text.SceneObject.AddComponent<Label>();
        (label.Wraps, label.Text) = (true, "several words that need several lines");
        RectTransform below = Element("Below", column, new Rect(0, 0, 10, 10));

        float narrow = below.AnchoredPosition.Y;
        column.SetWidth(1000);
        float wide = below.AnchoredPosition.Y;
        label.Text = "one";

        // In the wider column the text needs fewer lines, so what stands below it moves up. The
        // single word then takes as much height as the long text does at 1000 units, which leaves
        // the place unchanged.
        Assert.InRange(wide - narrow, 36, 200);
        Assert.Equal(wide, below.AnchoredPosition.Y, 2);
        Assert.Equal(1000, text.Rect.Width);
    }

    private static float[] Lefts(params RectTransform[] nodes) => nodes.Select(node => MathF.Round(node.AnchoredPosition.X, 2)).ToArray();
}
