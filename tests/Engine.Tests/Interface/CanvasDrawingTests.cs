/*
 * Tests what canvases hand over for drawing: order, clipping, alpha, batches, stencil steps,
 * materials, rebuilding and allocation. Elements are mostly built under Root with Painted,
 * InterfaceDrawing.Collect puts the quads of screen canvases into lists, and ColorsAt probes them
 * along the diagonal instead of rendering. Places are given in reference units but probed in
 * pixels. At the starting screen size 3 units are 2 pixels, so an element that ends at 150 units
 * ends at pixel 100.
 */
using System.Numerics;

namespace Quarn.Engine.Tests.Interface;

public class CanvasDrawingTests : CanvasFixture
{
    private static readonly Color Red = new(1, 0, 0);
    private static readonly Color Green = new(0, 1, 0);
    private static readonly Color Blue = new(0, 0, 1);
    private readonly List<QuadList> lists = [];

    [Fact]
    public void LaterElementsLieOverEarlierOnesAndChildrenOverParents()
    {
        RectTransform first = Painted("First", Root, new Rect(0, 0, 300, 300), Red);
        Painted("Child", first, new Rect(0, 0, 150, 150), Blue);
        Painted("Second", Root, new Rect(75, 75, 300, 300), Green);

        // In pixels First covers 0 to 200, Child 0 to 100 and Second 50 to 250. Pixel 90 lies in
        // all three and shows Second; once First is the last sibling, its child comes forward with
        // it and 90 turns blue.
        Assert.Equal([Blue, Green, Green, Green], ColorsAt(30, 90, 150, 220));

        first.SetAsLastSibling();
        Assert.Equal([Blue, Blue, Red, Green], ColorsAt(30, 90, 150, 220));
    }

    [Fact]
    public void TheSortingOrderDecidesBetweenCanvasesThenTheirAge()
    {
        Painted("Low", Root, new Rect(0, 0, 300, 300), Red);
        SceneObject younger = SceneObject.Create<RectTransform>("Younger");
        younger.AddComponent<Canvas>();
        Painted("High", (RectTransform)younger.Transform, new Rect(0, 0, 300, 300), Green);
        // Both sorting orders are equal here, so the canvas made later lies on top.
        Assert.Equal([Green], ColorsAt(30));

        Root.SceneObject.GetComponent<Canvas>()!.SortingOrder = 1;
        Assert.Equal([Red], ColorsAt(30));
    }

    [Fact]
    public void NestedClipsCutToTheirIntersectionAndGroupsMultiplyTheirAlpha()
    {
        RectTransform outer = Element("Outer", Root, new Rect(0, 0, 300, 300));
        outer.SceneObject.AddComponent<ClipArea>();
        outer.SceneObject.AddComponent<CanvasGroup>().Alpha = 0.5f;
        RectTransform inner = Element("Inner", outer, new Rect(150, 150, 300, 300));
        inner.SceneObject.AddComponent<ClipArea>();
        inner.SceneObject.AddComponent<CanvasGroup>().Alpha = 0.5f;
        // Larger than both clips, so that they alone decide where it ends. Two groups at 0.5 leave
        // an alpha of 0.25, and 0.25 * 255 = 63.75 is stored as 64.
        Painted("Picture", inner, new Rect(-300, -300, 900, 900), Red);

        // Only 150 to 300 in reference units is left, 100 to 200 in pixels.
        Assert.Equal([default, Red with { A = 64 / 255f }, Red with { A = 64 / 255f }, default], ColorsAt(98, 102, 198, 202));

        inner.SceneObject.GetComponent<CanvasGroup>()!.Alpha = 0;
        // Red with alpha 0 would still differ from default, so an invisible group must leave no
        // red quad here.
        Assert.Equal([default], ColorsAt(150));
    }

    [Fact]
    public void ButtonsWithCaptionsGoOutInTwoCallsAndWhatOverlapsKeepsItsOrder()
    {
        var texture = new Texture(4, 4);
        for (int i = 0; i < 20; i++)
        {
            // The buttons stand 200 units apart and are 150 wide, so none overlaps another: all
            // faces can go out in one batch and all letters in the next.
            RectTransform button = Painted("Button", Root, new Rect(i % 4 * 200, i / 4 * 200, 150, 150), Blue);
            Lettered(button, new Rect(25, 25, 100, 100));
        }

        InterfaceDrawing.Collect(lists);
        Assert.Equal(2, lists[0].Batches.Length);
        // Twenty faces and twenty letters, each a quad of four vertices.
        Assert.Equal(40 * 4, lists[0].Vertices.Length);

        // This one lies over the corners of four buttons, so it may not join the faces beneath the
        // letters. It runs from pixel 67 to 200 and its own letters from 67 to 100: at 80 these
        // cover the lower button's letters, at 115 its red face shows, and at 215 the upper
        // button's letters are seen beyond its edge.
        Lettered(Painted("Over four", Root, new Rect(100, 100, 200, 200), Red), new Rect(0, 0, 50, 50));
        Assert.Equal([Blue, Green, Green, Red, Green], ColorsAt(5, 40, 80, 115, 215));

        void Lettered(RectTransform parent, Rect place) =>
            Painted("Letters", parent, place, Green).SceneObject.GetComponent<Image>()!.Sprite = new Sprite(texture, new Rect(0, 0, 4, 4), default);
    }

    [Fact]
    public void AMaskIsOpenedAroundItsChildrenAndSomeAreDrawnOutsideIt()
    {
        RectTransform mask = Painted("Mask", Root, new Rect(0, 0, 100, 100), Red);
        mask.SceneObject.AddComponent<Mask>();
        Painted("Inside", mask, new Rect(0, 0, 100, 100), Green);
        RectTransform outside = Element("Outside", mask, new Rect(0, 0, 100, 100));
        outside.SceneObject.AddComponent<InvertedImage>();
        Painted("After", Root, new Rect(0, 0, 100, 100), Blue);

        InterfaceDrawing.Collect(lists);
        var steps = new List<QuadStencil>();
        foreach (QuadBatch batch in lists[0].Batches)
            steps.Add(batch.Stencil);
        // In order: the mask's own picture, a step that raises the stencil by 1, the child inside,
        // the inverted child, a step that lowers it by 1 again, and After. The 6 is the value
        // InvertedImage sets on its copy. Red and Blue may not share a batch, since the masked
        // pictures are drawn between them.
        Assert.Equal([default, new(3, 0, 1), new(3, 1), new(6, 1), new(3, 1, -1), default], steps);
    }

    [Fact]
    public void AMaterialForDrawingIsAskedForOnceAndGoesWithTheNextOne()
    {
        InvertedImage image = Element("Image", Root, new Rect(0, 0, 100, 100)).SceneObject.AddComponent<InvertedImage>();
        // Only the colour changes here, so the copy made in the first round must serve all three.
        for (int i = 0; i < 3; i++)
        {
            image.Color = new Color(1, 1, 1, 0.5f + i * 0.1f);
            InterfaceDrawing.Collect(lists);
        }

        Material copy = Assert.Single(image.Made);
        // A new base material calls for a new copy, and the old copy must be gone after the next
        // step.
        image.Material = new Material(BuiltInShaders.Interface);
        InterfaceDrawing.Collect(lists);
        Host.Step();
        Assert.Equal(2, image.Made.Count);
        Assert.False(copy.Exists());

        EngineObject.Destroy(image.SceneObject);
        Host.Step();
        Assert.False(image.Made[1].Exists());
        // The copies are destroyed along with the image, but the material they were made from is
        // not the image's to destroy.
        Assert.True(image.Usual[1].Exists());
    }

    [Fact]
    public void OnlyAChangeMakesTheCanvasBuildItsListAgain()
    {
        RectTransform node = Painted("Picture", Root, new Rect(0, 0, 100, 100), Red);
        InterfaceDrawing.Collect(lists);
        int version = lists[0].Version;

        // Frames that change nothing must leave the version as it is.
        Host.Step(3);
        InterfaceDrawing.Collect(lists);
        Assert.Equal(version, lists[0].Version);

        node.AnchoredPosition += Vector2.One;
        InterfaceDrawing.Collect(lists);
        Assert.NotEqual(version, lists[0].Version);
    }

    [Fact]
    public void ACanvasWithoutARectangleIsNamedAndTheOthersGoOn()
    {
        var errors = new List<string>();
        EngineConsole.Received += (text, _, _) => errors.Add(text);
        new SceneObject("Plain").AddComponent<Canvas>();
        new SceneObject("Plain row").AddComponent<VerticalLayout>();
        Painted("Picture", Root, new Rect(0, 0, 100, 100), Red);
        // At 1080 x 1920 a unit is one pixel. The picture then reaches pixel 100 instead of 67, so
        // red at 90 shows that the good canvas was scaled anew beside the two broken objects.
        Host.Input.Resize(1080, 1920);
        Host.Step();

        Assert.Equal([Red], ColorsAt(90));
        // Each message starts with the object's name followed by " (", and each broken object is
        // reported once.
        Assert.Equal(["Plain", "Plain row"], errors.Select(error => error.Split(" (")[0]));
    }

    [Fact]
    public void NothingIsAllocatedWhilePointerAndElementsMove()
    {
        RectTransform row = Element("Row", Root, new Rect(0, 0, 900, 300));
        row.SceneObject.AddComponent<HorizontalLayout>();
        row.SceneObject.AddComponent<ClipArea>();
        for (int i = 0; i < 8; i++)
            Painted($"Element {i}", row, new Rect(0, 0, 130, 150), Red).SceneObject.AddComponent<Button>();
        // A first round lets buffers grow and code get compiled, so that the measured round shows
        // only what recurs.
        Play(30);

        Assert.Equal(0, Garbage.Of(() => Play(30)));

        void Play(int frames)
        {
            for (int i = 0; i < frames; i++)
            {
                Host.Input.Pointer(new Vector2(20 * i, 30));
                Host.Input.Button(0, i % 4 == 0);
                // A new height in each frame gives the layout a real change to work on.
                row.SetHeight(300 - i);
                Host.Step();
                InterfaceDrawing.Collect(lists);
            }
        }
    }

    [Fact]
    public void ACanvasInTheWorldKeepsItsUnitsWhereverItStands()
    {
        var post = new SceneObject("Post");
        post.Transform.Position = new(5, 1, 2);
        var node = (RectTransform)SceneObject.Create<RectTransform>("Sign", post.Transform).Transform;
        node.SceneObject.AddComponent<Canvas>(canvas => (canvas.Space, canvas.SortingOrder) = (CanvasSpace.World, 3));
        (node.SizeDelta, node.LocalScale) = (new(200, 100), new Vector3(0.01f));
        Painted("Plate", node, new Rect(0, 0, 200, 100), Green);

        QuadRenderer renderer = node.SceneObject.GetComponent<QuadRenderer>()!;
        Assert.Equal(3, renderer.SortingOrder);
        // Vertex 1 is the upper right corner, half of 200 x 100 away from the middle. Scaled by
        // 0.01 and moved by the post at (5, 1), it stands at (6, 1.5).
        Vector3 corner = renderer.Quads.Vertices[1].Position;
        Near(new Vector2(100, 50), corner.AsVector2());
        Near(new Vector2(6, 1.5f), node.TransformPoint(corner).AsVector2());
        InterfaceDrawing.Collect(lists);
        // The single list is that of the fixture's empty canvas: a canvas in the world draws
        // through its QuadRenderer and adds none here.
        Assert.Equal(0, lists.Single().Vertices.Length);
    }

    private static RectTransform Painted(string name, RectTransform parent, Rect place, Color color)
    {
        RectTransform node = Element(name, parent, place);
        node.SceneObject.AddComponent<Image>().Color = color;
        return node;
    }

    /// <summary>What is seen at these pixels of the diagonal from the lower left corner.</summary>
    private Color[] ColorsAt(params float[] pixels)
    {
        InterfaceDrawing.Collect(lists);
        return pixels.Select(at =>
        {
            // Later lists win over earlier ones, as if painted over them; a pixel that nothing
            // covers gives default.
            QuadVertex? seen = null;
            foreach (QuadList list in lists)
                seen = QuadProbe.At(list, at, at) ?? seen;
            return seen == null ? default : (Color)seen.Value.Color;
        }).ToArray();
    }

    /// <summary>
    /// Records each call, so that tests can count the copies and follow their lifetime. Made and
    /// Usual grow together, so equal indexes belong to the same call.
    /// </summary>
    private sealed class InvertedImage : Image
    {
        public List<Material> Made { get; } = [];

        public List<Material> Usual { get; } = [];

        protected override Material MaterialForDrawing(Material usual)
        {
            var copy = new Material(usual);
            copy.SetInt("_StencilComp", 6);
            Made.Add(copy);
            Usual.Add(usual);
            return copy;
        }
    }
}
