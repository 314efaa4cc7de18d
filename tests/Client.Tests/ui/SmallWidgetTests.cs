using System.Numerics;
using UIActionsBusModule;
using UIModule;

namespace Quarn.Client.Tests.Interface;

public sealed class SmallWidgetTests : IDisposable
{
    private readonly InterfaceGame game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void APoolUsesItsCopiesAgainAndGetsOverDestroyedOnes()
    {
        var made = 0;
        var pool = new SceneObjectPool<Button>(2, game.AddButton("Template"), game.canvas.Transform, _ => made++);
        pool.CreateObjects();
        var (first, second, third) = (pool.GetObject(), pool.GetObject(), pool.GetObject());
        Assert.Equal(3, made);

        pool.FreeObjects();
        Assert.False(third.SceneObject.ActiveSelf);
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
        game.Host.Click("Close");
        Assert.Equal(1, closed);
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

        UiQueryUtils.ApplyOrRestore(row.SceneObject, "spacing=8&colour=red&anchoredPosition=1.5%3B-40", ref restore);
        Assert.Equal((8, new Vector2(1.5f, -40)), (row.Spacing, node.AnchoredPosition));
        UiQueryUtils.ApplyOrRestore(row.SceneObject, "", ref restore);
        Assert.Equal((2.5f, Vector2.Zero, null), (row.Spacing, node.AnchoredPosition, restore));
        Assert.Throws<FormatException>(() => UiQueryUtils.Apply(row.SceneObject, "anchoredPosition=a;b"));
    }
}
