/*
 * Tries small interface parts against a real scene: an object pool, a close button, a scroll view,
 * layout queries, a stacked grid, a countdown, a progress bar and a set of tweens. xUnit makes a
 * new instance of the class for each case, so game is never shared between cases, and Dispose ends
 * it. Where time matters the tests advance game.Host by a fixed number of frames, at times with a
 * fixed frame length, so the expected values can be worked out by hand.
 */
using System.Numerics;
using UIActionsBusModule;
using UIModule;

namespace Quarn.Client.Tests.Ui;

public sealed class SmallWidgetTests : IDisposable
{
    private readonly InterfaceGame game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void APoolUsesItsCopiesAgainAndGetsOverDestroyedOnes()
    {
        var made = 0;
        // The pool prepares two copies, so the third GetObject has to make one more and the
        // callback has then run three times.
        var pool = new SceneObjectPool<Button>(2, game.AddButton("Template"), game.canvas.Transform, _ => made++);
        pool.CreateObjects();
        var (first, second, third) = (pool.GetObject(), pool.GetObject(), pool.GetObject());
        Assert.Equal(3, made);

        pool.FreeObjects();
        Assert.False(third.SceneObject.ActiveSelf);
        // Destroying a copy while it lies free in the pool leaves a dead entry. GetObject must
        // pass over it and hand out the two live copies in their old order, without making a new
        // one.
        EngineObject.DestroyNow(first.SceneObject);
        Assert.Equal([second, third], [pool.GetObject(), pool.GetObject()]);
        Assert.Equal(3, made);
    }

    [Fact]
    public void CloseButtonsLeaveTheBusWithTheirController()
    {
        var closed = 0;
        var controller = new CloseButtonController(game.Context, () => closed++, game.AddButton("Close"), null);
        game.Host.Click("Close");
        controller.Dispose();
        // This click comes after Dispose and must not reach the callback, so the count stays at 1.
        game.Host.Click("Close");
        Assert.Equal(1, closed);
        // Null rather than an empty list: the bus drops the whole entry once its last element has
        // gone.
        Assert.Null(game.Context.GetSharedObject<ActionsBusController>().GetElements(UiUiElement.CommonButton));
    }

    /// <summary>The view is 100 high, its content 500.</summary>
    [Theory]
    [InlineData(20, 0)]
    [InlineData(150, 0.25f)]
    [InlineData(480, 1)]
    public void AnItemIsScrolledIntoTheMiddleAsFarAsItGoes(float height, float position)
    {
        var view = game.OnCanvas("View").AddComponent<ScrollView>();
        var content = (RectTransform)InterfaceGame.Element("Content", view.Transform).Transform;
        (content.Pivot, content.SizeDelta) = (new Vector2(0.5f, 1), new Vector2(100, 500));
        (view.Content, view.Vertical) = (content, true);
        var item = (RectTransform)InterfaceGame.Element("Item", content).Transform;
        // The height counts from the bottom of the content, and the anchored position from its
        // middle, hence the 250. With 400 to scroll and half a view of 50, height 150 gives (150 -
        // 50) / 400 = 0.25, while 20 and 480 fall outside the range and are held at 0 and 1.
        item.AnchoredPosition = new Vector2(0, height - 250);

        view.FocusOnItemTween(item, 0.2f);
        game.Host.Step(20);
        Assert.Equal(position, view.NormalizedPosition.Y, 3);
    }

    [Fact]
    public void AQueryChangesALayoutAndAnEmptyOneUndoesIt()
    {
        var row = game.OnCanvas("Row").AddComponent<HorizontalLayout>(layout => layout.Spacing = 2.5f);
        var node = (RectTransform)row.Transform;
        string? restore = null;

        // %3B is an escaped semicolon, which parts the two coordinates. The key colour matches
        // nothing and is passed over without an error. The old values go into restore.
        UiQueryUtils.ApplyOrRestore(row.SceneObject, "spacing=8&colour=red&anchoredPosition=1.5%3B-40", ref restore);
        Assert.Equal((8, new Vector2(1.5f, -40)), (row.Spacing, node.AnchoredPosition));
        // Puts back the spacing and position kept in restore and then clears it, so that a later
        // query records fresh values.
        UiQueryUtils.ApplyOrRestore(row.SceneObject, "", ref restore);
        Assert.Equal((2.5f, Vector2.Zero, null), (row.Spacing, node.AnchoredPosition, restore));
        Assert.Throws<FormatException>(() => UiQueryUtils.Apply(row.SceneObject, "anchoredPosition=a;b"));
    }

    [Fact]
    public void AGridShowsItsShareLayerByLayerAndReplacesCopiesOfAnotherTemplate()
    {
        var grid = new SceneObject("Grid").AddComponent<GridStackView>();
        (grid.template, grid.size, grid.padding, grid.offset) = (new SceneObject("Brick"), new Vector3(2, 3, 4), new Vector3(1, 10, 100), Vector3.One);

        // The grid has 2 * 3 * 4 = 24 cells, so half of the progress shows 12.
        Assert.Equal((12, 12), Build(0.5f));
        var last = grid.Transform.GetChild(11);
        // Cells fill along Z, then X, then Y. A layer holds 2 * 4 = 8 cells, so index 11 is x 0, y
        // 1, z 3; times the padding and plus the offset that is (1, 11, 301).
        Assert.Equal(new Vector3(1, 11, 301), last.LocalPosition);
        // 24 * 0.1875 is 4.5 and shows 4. The other eight copies are switched off but kept for
        // later use.
        Assert.Equal((4, 12), Build(0.1875f));
        Assert.Equal((0, 12), Build(0));

        grid.template = new SceneObject("Plank");
        // Progress above 1 is held at the full grid. The changed template forces new copies, so
        // the old ones must be gone.
        Assert.Equal((24, 24), Build(2));
        Assert.False(last.Exists());

        (int Shown, int Existing) Build(float progress)
        {
            grid.progress = progress;
            grid.Build();
            var cells = Enumerable.Range(0, grid.Transform.ChildCount).Select(grid.Transform.GetChild);
            Assert.Equal(grid.GetCount(), cells.Count(cell => cell.SceneObject.ActiveSelf));
            return (grid.GetCount(), grid.Transform.ChildCount);
        }
    }

    [Fact]
    public void ACountdownShowsWholeSecondsAndStopsAtZero()
    {
        var label = game.OnCanvas("Timer").AddComponent<Label>();
        var timer = label.SceneObject.AddComponent<UIModule.Timer>(timer => timer._text = label);
        timer.Activate(2.5f);

        var shown = new List<string> { label.Text };
        // Fifty frames of 0.1 seconds are twice the countdown, so a timer that ran on past zero
        // would add further texts.
        for (var i = 0; i < 50; i++)
        {
            game.Host.Step(1, 0.1f);
            shown.Add(label.Text);
        }

        Assert.Equal(["2.5", "2", "1", "0"], shown.Distinct());
    }

    [Fact]
    public void AProgressBarEasesToItsValueAndDoesNotOvershootInALongFrame()
    {
        var slider = game.OnCanvas("Bar").AddComponent<Slider>();
        var bar = slider.SceneObject.AddComponent<ProgressIndicator>(bar => bar._slider = slider);
        bar.SetValue(0.2f, instante: true);
        bar.SetValue(0.6f, instante: false);

        // The first frame covers 0.2 of the gap of 0.4. At that pace the next one, three times as
        // long, would run past 0.6, yet it must land exactly there.
        game.Host.Step(1, 0.1f);
        Assert.Equal(0.4f, slider.Value, 3);
        game.Host.Step(1, 0.3f);
        Assert.Equal(0.6f, slider.Value, 3);
    }

    [Fact]
    public void ANewSetOfTweensStopsTheLastOneWhereItIs()
    {
        var (first, second) = (game.OnCanvas("First").Transform, game.OnCanvas("Second").Transform);
        using (var tweens = new Tweeners())
        {
            tweens.Add(first.ScaleTo(3, 1).With(Ease.Linear));
            game.Host.Step(5, 0.1f);
            // Add replaces the running set: the first tween stops half way, at scale 2, and does
            // not jump to its end at 3.
            tweens.Add(second.ScaleTo(3, 1).With(Ease.Linear));
            game.Host.Step(2, 0.1f);
        }

        // Leaving the using block has stopped the second tween after 0.2 seconds, at 1.4, so ten
        // more frames must change nothing.
        game.Host.Step(10, 0.1f);
        Assert.Equal(2, first.LocalScale.X, 3);
        Assert.Equal(1.4f, second.LocalScale.X, 3);
    }
}
