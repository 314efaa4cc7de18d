/*
 * Builds one interface page with six sheets, each showing a different part of the canvas system,
 * so that errors in layout, clipping or drawing order can be seen by eye. Build makes the page and
 * takes its art first, because the Show methods draw on both. Two of these methods also leave
 * something behind for Update: ShowWheel the pointer and ShowRows the counter. Update then
 * arranges the page and animates these two from the elapsed time alone.
 */
using System.Numerics;
using UIModule;

namespace Quarn.Gallery;

/// <summary>Shows anchors, images, rows, groups, clipping, stencil masks and the order of canvases.</summary>
public sealed class GalleryCanvas : GalleryScene
{
    private InterfacePage page = null!;
    private InterfaceArt art = null!;
    private RectTransform pointer = null!;
    private Label counter = null!;

    protected override void Build()
    {
        AddGround();
        page = new InterfacePage("Canvas");
        art = page.Art;
        ShowAnchors(page.AddSheet("Anchors"));
        ShowPictures(page.AddSheet("Sliced and filled"));
        ShowRows(page.AddSheet("Rows and columns"));
        ShowClips(page.AddSheet("Groups and clips"));
        ShowStencil(page.AddSheet("Stencil"));
        ShowOrder(page.AddSheet("Canvas order"));
    }

    protected override void Update()
    {
        page.Arrange();
        // Runs from 0 to 4 seconds and is folded at 2, so the pointer swings from 0 to -180
        // degrees and back: at 1 and at 3 seconds it stands at -90, straight up.
        float swing = (float)Time.Elapsed % 4;
        pointer.LocalEulerAngles = new Vector3(0, 0, -90 * (swing < 2 ? swing : 4 - swing));
        // Counts 20 a second and starts over after 100 seconds. The text's length changes on the
        // way, which makes the row around it fit its content anew.
        counter.Text = $"{(int)(Time.Elapsed * 20) % 2000:N0}";
    }

    private void ShowAnchors(RectTransform area)
    {
        // Anchors from 0 to 1 with no extra size stretch the frame over the whole sheet.
        RectTransform frame = InterfacePage.Picture("Frame", area, art.Card, default, ImageKind.Sliced);
        (frame.AnchorMin, frame.AnchorMax, frame.SizeDelta) = (Vector2.Zero, Vector2.One, Vector2.Zero);
        for (int i = 0; i < 9; i++)
        {
            // Column and row become 0, 0.5 or 1; the second division by 3 is an integer one. Icon
            // 5 gets (1, 0.5), the middle of the right edge.
            var place = new Vector2(i % 3 / 2f, i / 3 / 2f);
            // Anchor and pivot share one place, so this offset is the gap to the frame: 18 inwards
            // at an edge, 0 in the middle.
            RectTransform icon = InterfacePage.Picture($"Anchored {i}", frame, i % 2 == 0 ? art.Base : art.Coin, (new Vector2(0.5f) - place) * 36, size: new Vector2(72));
            (icon.AnchorMin, icon.AnchorMax, icon.Pivot) = (place, place, place);
        }

        // Along a stretched axis the size is added to the anchors' span, so -36 leaves 18 free at
        // each end. Across it, 20 is the bar's thickness.
        Stretched("Across", new Vector2(0, 0.25f), new Vector2(1, 0.25f), new Vector2(-36, 20));
        Stretched("Upwards", new Vector2(0.75f, 0), new Vector2(0.75f, 1), new Vector2(20, -36));

        void Stretched(string name, Vector2 from, Vector2 to, Vector2 size)
        {
            RectTransform bar = InterfacePage.Picture(name, frame, null, default, size: size);
            (bar.AnchorMin, bar.AnchorMax) = (from, to);
            bar.SceneObject.GetComponent<Image>()!.Color = InterfaceArt.Violet;
            // Puts the bar behind the icons, which were added earlier.
            bar.SiblingIndex = 0;
        }
    }

    private void ShowPictures(RectTransform area)
    {
        // One card in three sizes: the sliced borders should look alike in all, with only the
        // middle stretched.
        InterfacePage.Picture("Small", area, art.Card, new(-180, 180), ImageKind.Sliced, new(50, 50));
        InterfacePage.Picture("Low", area, art.Card, new(-65, 180), ImageKind.Sliced, new(140, 50));
        InterfacePage.Picture("Large", area, art.Card, new(120, 180), ImageKind.Sliced, new(180, 90));
        FillFrom[] sides = [FillFrom.Left, FillFrom.Right, FillFrom.Bottom, FillFrom.Top];
        for (int i = 0; i < sides.Length; i++)
        {
            var place = new Vector2((i - 1.5f) * 108, 72);
            // A faint whole picture lies behind each filled one, so the missing 0.4 can be seen.
            InterfacePage.Picture("Behind", area, art.Base, place).SceneObject.GetComponent<Image>()!.Color = new Color(1, 1, 1, 0.25f);
            Filled(InterfacePage.Picture($"{sides[i]}", area, art.Base, place, ImageKind.Filled), sides[i], 0.6f);
        }

        InterfacePage.Picture("Empty plates", area, art.EmptyPlates, new(0, -12));
        // Lies exactly over the empty plates, which show through in the last 0.3.
        Filled(InterfacePage.Picture("Plates", area, art.Plates, new(0, -12), ImageKind.Filled), FillFrom.Left, 0.7f);
        ShowWheel(area);
    }

    /// <summary>Later cells lie over the rest of earlier ones.</summary>
    private void ShowWheel(RectTransform area)
    {
        RectTransform wheel = InterfacePage.Area("Wheel", area, new(0, -135), new(340, 170));
        RectTransform upperHalf = InterfacePage.Area("Upper half", wheel, default, new(340, 170));
        upperHalf.SceneObject.AddComponent<ClipArea>();
        // The disc's centre lies on the lower edge of the clip area, 85 below its middle, so only
        // the upper half remains.
        RectTransform shape = InterfacePage.Picture("Shape", upperHalf, art.Disc, new(0, -85), size: new(340));
        shape.SceneObject.AddComponent<Mask>();
        Color32[] colors = [InterfaceArt.Sky, InterfaceArt.Gold, Palette.FullPlate, Palette.Moss.Edge];
        // The borders of the four cells as shares of the half circle; the closing 1 is needed for
        // the last label's middle.
        float[] starts = [0, 0.25f, 0.5f, 0.8f, 1];
        for (int i = 0; i < colors.Length; i++)
        {
            // Moves the cell up by the 85 that the disc was moved down, so that it covers the
            // visible half.
            RectTransform cell = InterfacePage.Picture($"Cell {i}", shape, null, new(0, 85), ImageKind.Filled, new(340, 170));
            cell.SceneObject.GetComponent<Image>()!.Color = colors[i];
            // Each cell reaches from its start to the end, and the next one covers all but its own
            // share. Cell 1 fills 0.75, which leaves the first quarter of cell 0 visible.
            Filled(cell, FillFrom.HalfCircle, 1 - starts[i]);
        }

        for (int i = 0; i < colors.Length; i++)
        {
            (float sine, float cosine) = MathF.SinCos((starts[i] + starts[i + 1]) / 2 * MathF.PI);
            // Sits at the middle angle of its cell, on a circle of radius 125 around the hub. The
            // cosine is negated because the shares begin at the left: cell 0 has its middle at
            // 22.5 degrees, which gives about (-115, -37).
            page.Text($"x{i + 2}", wheel, new(-125 * cosine, 125 * sine - 85), 34, Palette.Ink, isHeavy: true);
        }

        pointer = InterfacePage.Picture("Pointer", wheel, null, new(0, -85), size: new(90, 10));
        // With the pivot at its right end, the bar turns around the hub and points left at angle
        // 0.
        pointer.Pivot = new(1, 0.5f);
        pointer.SceneObject.GetComponent<Image>()!.Color = Palette.Ink;
    }

    private void ShowRows(RectTransform area)
    {
        RectTransform column = InterfacePage.Area("Column", area, default, new(430, 430));
        VerticalLayout rows = column.SceneObject.AddComponent<VerticalLayout>();
        (rows.Spacing, rows.Alignment) = (16, Alignment.Center);
        // Only the first row's label is kept, for Update to change. The order of the calls is the
        // order in the column.
        counter = Counter(art.Coin, "0");
        Counter(art.Moss, "17/60");
        Counter(art.Ember, "20");

        RectTransform shared = InterfacePage.Area("Shared", column, default, new(430, 84));
        HorizontalLayout parts = shared.SceneObject.AddComponent<HorizontalLayout>();
        (parts.Spacing, parts.Alignment) = (12, Alignment.Left);
        InterfacePage.Picture("Fixed", shared, art.Base, default, size: new(84));
        // The fixed icon and two gaps leave 430 - 84 - 2 * 12 = 322 for both halves.
        for (int i = 0; i < 2; i++)
        {
            RectTransform flexible = InterfacePage.Picture($"Flexible {i}", shared, art.Card, default, ImageKind.Sliced, new(1, 1));
            (flexible.AnchorMin, flexible.AnchorMax) = (Vector2.Zero, Vector2.One);
            Label half = page.Text("half", flexible, default, 32, InterfaceArt.DeepViolet);
            ((RectTransform)half.Transform).SizeDelta = new(140, 42);
        }

        Label Counter(Sprite icon, string text)
        {
            // The width of 100 is only a start, since FitsContent lets the row follow its icon and
            // text.
            RectTransform row = InterfacePage.Picture("Counter", column, art.Card, default, ImageKind.Sliced, new(100, 84));
            HorizontalLayout layout = row.SceneObject.AddComponent<HorizontalLayout>();
            (layout.FitsContent, layout.Spacing, layout.Alignment, layout.Padding) = (true, 12, Alignment.Center, new(18, 0, 24, 0));
            InterfacePage.Picture("Icon", row, icon, default, size: new(60));
            return page.Text(text, row, default, 46, Palette.Ink, isHeavy: true);
        }
    }

    private void ShowClips(RectTransform area)
    {
        RectTransform outer = InterfacePage.Picture("Outer", area, null, new(-30, 50), size: new(300, 280));
        outer.SceneObject.GetComponent<Image>()!.Color = InterfaceArt.Lilac;
        outer.SceneObject.AddComponent<ClipArea>();
        // Reaches beyond the outer area to the right and below, so the two nested clips must be
        // intersected.
        RectTransform inner = InterfacePage.Picture("Inner", outer, null, new(80, -60), size: new(300, 260));
        inner.SceneObject.GetComponent<Image>()!.Color = InterfaceArt.Sky;
        inner.SceneObject.AddComponent<ClipArea>();
        // The outer area cuts this picture on the right, the inner one at the top; ignoring either
        // clip would show at once.
        InterfacePage.Picture("Cut by both", inner, art.Moss, new(60, 100), size: new(220));
        // A turned picture across the corner shows that the clip's edges stay straight while its
        // content is rotated.
        RectTransform turned = InterfacePage.Picture("Turned", outer, art.Ember, new(-120, 90), size: new(160));
        turned.LocalEulerAngles = new(0, 0, 25);

        for (int i = 0; i < 4; i++)
        {
            RectTransform faded = InterfacePage.Area("Group", area, new((i - 1.5f) * 105, -165), new(100));
            // The alphas are 1, 0.73, 0.46 and 0.19. They are set on the group, not the icon, so
            // the fading has to pass down to the child.
            faded.SceneObject.AddComponent<CanvasGroup>().Alpha = 1 - i * 0.27f;
            InterfacePage.Picture("Icon", faded, art.Coin, default);
        }
    }

    private void ShowStencil(RectTransform area)
    {
        RectTransform mask = InterfacePage.Picture("Inside", area, art.Disc, new(-115, 115), size: new(190));
        mask.SceneObject.AddComponent<Mask>();
        for (int i = 0; i < 6; i++)
        {
            // The stripes are longer than the disc is wide, so each one has to be cut by the
            // mask's round edge.
            RectTransform stripe = InterfacePage.Picture("Stripe", mask, null, new((i - 2.5f) * 44, 0), size: new(22, 300));
            stripe.LocalEulerAngles = new(0, 0, -30);
            stripe.SceneObject.GetComponent<Image>()!.Color = InterfaceArt.Violet;
        }

        RectTransform window = InterfacePage.Area("Window", area, new(0, -130), new(420, 190));
        window.SceneObject.AddComponent<ClipArea>();
        InterfacePage.Picture("Picture", window, art.Moss, new(60, 0), size: new(150));
        InterfacePage.Picture("Picture", window, art.Coin, new(-100, 0), size: new(150));
        // Lies exactly over the moss picture. Its clear colour leaves that picture visible, while
        // the Mask still marks the disc's shape for the shade.
        RectTransform hole = InterfacePage.Picture("Spotlight", window, art.Disc, new(60, 0), size: new(180));
        hole.SceneObject.GetComponent<Image>()!.Color = Color.Clear;
        hole.SceneObject.AddComponent<Mask>();
        // A child of the hole, since the inverted image needs that mask to leave the disc out. It
        // is far larger than the window, whose clip area trims it.
        RectTransform shade = InterfacePage.Area("Shade", hole, default, new(900));
        shade.SceneObject.AddComponent<InvertMaskImage>().Color = new Color(0.14f, 0.1f, 0.27f, 0.75f);
        page.Text("inside", area, new(-115, -5), 32, InterfaceArt.DeepViolet);
        // Added after the masks and outside them: a stencil left behind would show as a damaged
        // disc.
        InterfacePage.Picture("Whole", area, art.Disc, new(115, 115), size: new(190)).SceneObject.GetComponent<Image>()!.Color = InterfaceArt.Lilac;
        page.Text("no mask", area, new(115, -5), 32, InterfaceArt.DeepViolet);
    }

    private void ShowOrder(RectTransform area)
    {
        // Differs from the order of creation on purpose: the first card must end up on top, and
        // the second at the bottom.
        int[] orders = [30, 10, 20];
        for (int i = 0; i < orders.Length; i++)
        {
            // Steps of 110 and 95 are less than the card's 210 by 220, so neighbours overlap. The
            // numbers sit at the upper right, outside the overlaps.
            RectTransform layer = InterfacePage.Picture($"Order {orders[i]}", area, art.Card, new((i - 1) * 110, (1 - i) * 95), ImageKind.Sliced, new(210, 220));
            layer.SceneObject.AddComponent<Canvas>().SortingOrder = orders[i];
            page.Text($"{orders[i]}", layer, new(48, 62), 60, orders[i] == 30 ? InterfaceArt.Blue : Palette.Ink, isHeavy: true);
        }
    }

    /// <summary>
    /// The node must carry an Image of the filled kind for the side and the amount to show.
    /// </summary>
    private static void Filled(RectTransform node, FillFrom from, float amount)
    {
        Image image = node.SceneObject.GetComponent<Image>()!;
        (image.FillFrom, image.FillAmount) = (from, amount);
    }
}
