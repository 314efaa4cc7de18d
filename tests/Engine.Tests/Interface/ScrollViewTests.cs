/*
 * Checks how a scroll view limits, keeps and moves the place of its content, and when a press
 * belongs to the view instead of a button inside it. The constructor joins a clipped window of 600
 * by 600 units with a column that grows with its rows. Fill adds rows of 150 units that note their
 * clicks, and the tests then drag, swipe or turn the wheel through the host.
 */
using System.Numerics;

namespace Quarn.Engine.Tests.Interface;

public class ScrollViewTests : CanvasFixture
{
    private readonly ScrollView view;
    private readonly RectTransform content;
    private readonly List<string> clicked = [];

    public ScrollViewTests()
    {
        RectTransform window = Element("View", Root, new Rect(150, 300, 600, 600));
        window.SceneObject.AddComponent<ClipArea>();
        view = window.SceneObject.AddComponent<ScrollView>();
        content = Element("Content", window, new Rect(0, 0, 600, 0));
        // With the pivot at its top edge, content at rest has a Y of 600, the height of the
        // window, and scrolling down raises it from there.
        content.Pivot = new(0, 1);
        content.SceneObject.AddComponent<VerticalLayout>().FitsContent = true;
        view.Content = content;
    }

    [Fact]
    public void ItStartsAtTheTopAndKeepsThePlaceWhileRowsAreAdded()
    {
        Fill(3);
        // Three rows are 450 high and fit, so there is nothing to scroll and the view stays at the
        // top.
        view.NormalizedPosition = new(0, 0);
        Assert.Equal(new Vector2(0, 1), view.NormalizedPosition);
        Near(new Vector2(0, 600), content.AnchoredPosition);

        Fill(6);
        Assert.Equal(new Vector2(0, 1), view.NormalizedPosition);
        view.NormalizedPosition = new(0, 0.5f);
        // Nine rows are 1350 high, 750 more than the window. Half of that on top of 600 gives 975.
        Near(new Vector2(0, 975), content.AnchoredPosition);

        Fill(3);
        // More rows change the normalized position but not the place. At twelve rows 1200 units
        // overflow, and -3 is held at 0, which gives 600 + 1200 = 1800.
        Near(new Vector2(0, 975), content.AnchoredPosition);
        view.NormalizedPosition = new(0, -3);
        Near(new Vector2(0, 1800), content.AnchoredPosition);
    }

    [Fact]
    public void AShortPressIsAClickAndALongWayScrolls()
    {
        Fill(10);

        // Six pixels are too short a way to scroll, so the button keeps its click. With 100 pixels
        // the view takes over, and the content moves by about 150 units.
        Host.Drag("Row 1", new Vector2(0, 6));
        Assert.Equal(["Row 1"], clicked);
        Assert.Equal(1, view.NormalizedPosition.Y);

        Host.Drag("Row 1", new Vector2(0, 100));
        Assert.Equal(["Row 1"], clicked);
        Assert.InRange(content.AnchoredPosition.Y, 700, 800);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ASwipeWithinOneFrameScrollsToo(bool endsThere)
    {
        Fill(10);
        Vector2 start = Clicks.Reachable("Row 1");
        Host.Input.Touch(0, TouchPhase.Began, start);
        Host.Step();
        // The whole way arrives in one frame, in the second case together with the end of the
        // touch. It must still scroll by 150 units and not count as a click.
        Host.Input.Touch(0, TouchPhase.Moved, start + new Vector2(0, 100));
        if (endsThere)
            Host.Input.Touch(0, TouchPhase.Ended, start + new Vector2(0, 100));
        Host.Step();

        Near(new Vector2(0, 750), content.AnchoredPosition);
        Assert.Empty(clicked);
    }

    [Fact]
    public void ContentThatFitsLeavesThePressToItsButtons()
    {
        Fill(2);
        Host.Drag("Row 1", new Vector2(0, 30));
        Assert.Equal(["Row 1"], clicked);
    }

    [Theory]
    [InlineData(30)]
    [InlineData(60)]
    [InlineData(144)]
    public void AGlideIsAsLongAtEachFrameRate(int framesPerSecond)
    {
        // A hundred rows leave far more room than drag and glide use, so the end of the content
        // can't cut the glide short.
        Fill(100);
        float seconds = 1f / framesPerSecond;
        Vector2 start = Clicks.Reachable("Row 1");
        Host.Input.Pointer(start);
        Host.Input.Button(0, true);
        Host.Step(1, seconds);
        // A third of a second at 900 pixels a second gives the same way and speed at every frame
        // rate.
        for (int frame = 1; frame <= framesPerSecond / 3; frame++)
        {
            Host.Input.Pointer(start + new Vector2(0, 900 * seconds * frame));
            Host.Step(1, seconds);
        }

        float atRelease = content.AnchoredPosition.Y;
        Host.Input.Button(0, false);
        Host.Step(framesPerSecond * 3, seconds);

        // 900 pixels are 1350 units a second; a quarter of that is left to glide.
        Assert.InRange(content.AnchoredPosition.Y - atRelease, 325, 345);
    }

    [Fact]
    public void TheWheelTurnsTheViewUnderThePointer()
    {
        Fill(10);
        Host.Input.Pointer(Clicks.Reachable("View"));
        Host.Input.Wheel(-1);
        Host.Step(120);

        // One notch moves the content by 160 units, from 600 to 760; the frames before give the
        // movement time to finish.
        Assert.Equal(760, content.AnchoredPosition.Y, 0);
    }

    [Fact]
    public void AViewThatLosesItsContentStopsNoOtherLayout()
    {
        Fill(3);
        view.Content = null;
        Assert.Equal(450, content.Rect.Height);
    }

    private void Fill(int rows)
    {
        for (int i = 0; i < rows; i++)
        {
            // Numbering by child count lets a second call go on where the first ended, and each
            // handler captures its own name.
            string name = $"Row {content.ChildCount}";
            Button(name, content, new Rect(0, 0, 600, 150)).Clicked += () => clicked.Add(name);
        }
    }
}
