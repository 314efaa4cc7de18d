/*
 * Builds a canvas whose sheets are anchored to fractions of the screen, so that one set of sheets
 * serves both window shapes. The constructor sets the scaler through Arrange; AddSheet then places
 * each new sheet at once and returns its content area, which callers fill by means of the element
 * methods. Arrange, called again each frame, moves the sheets only when the window changes between
 * upright and wide. The element methods build on each other: Area makes a node, Picture adds an
 * image to it, and the controls add their behaviour to a picture or an area.
 */
using System.Numerics;

namespace Quarn.Gallery;

/// <summary>
/// One screen of sheets, which follow the shape of the window.
/// Also makes the elements that the gallery's interface scenes are built of.
/// </summary>
internal sealed class InterfacePage
{
    /// <summary>
    /// Taken off a sheet's width and height as a whole, not once for each side.
    /// </summary>
    private const float Margin = 30;

    private readonly PageLayout layout;
    private readonly CanvasScaler scaler;
    private readonly List<RectTransform> sheets = [];
    /// <summary>
    /// Null until the first Arrange, so that call sets the scaler even for an upright window, where
    /// a starting value of false would look like no change.
    /// </summary>
    private bool? isWide;

    public InterfacePage(string name, PageLayout? layout = null)
    {
        this.layout = layout ?? PageLayout.SixSheets;
        SceneObject root = SceneObject.Create<RectTransform>(name);
        root.AddComponent<Canvas>();
        scaler = root.AddComponent<CanvasScaler>();
        Root = (RectTransform)root.Transform;
        Heavy = Resources.Load<Font>("Fonts/Roboto-Black");
        Arrange();
    }

    public RectTransform Root { get; }

    public InterfaceArt Art { get; } = new();

    public Font? Heavy { get; }

    /// <summary>Lays the sheets out for the window's shape. Call it every frame.</summary>
    public void Arrange()
    {
        // A square window counts as upright.
        bool wide = Screen.Width > Screen.Height;
        if (wide == isWide)
            return;
        isWide = wide;
        scaler.ReferenceSize = wide ? layout.WideSize : layout.UprightSize;
        scaler.MatchHeight = wide ? 1 : 0;
        for (int i = 0; i < sheets.Count; i++)
            Place(i);
    }

    /// <summary>A sheet with a title. Its content area is 420 x 440 or more.</summary>
    /// <param name="isPaper">False leaves out the paper background.</param>
    public RectTransform AddSheet(string title, bool isPaper = true)
    {
        RectTransform sheet = isPaper ? Picture(title, Root, Art.Sheet, default, ImageKind.Sliced) : Area(title, Root);
        sheets.Add(sheet);
        // Arrange returns early while the shape stays the same, so a sheet added later would stay
        // unplaced without this call.
        Place(sheets.Count - 1);
        Label heading = Text(title, sheet, new Vector2(0, -44), 34, InterfaceArt.DeepViolet, Alignment.Upper);
        // The heading is stretched along the sheet's upper edge: with both side anchors apart, a
        // width of 0 means the full width. This replaces the 400 that Text has set.
        RectTransform line = (RectTransform)heading.Transform;
        (line.AnchorMin, line.AnchorMax, line.Pivot, line.SizeDelta) = (new(0, 1), Vector2.One, new(0.5f, 1), new(0, 44));
        // The content follows the sheet's size, less 80 in width and 136 in height, and sits lower
        // to clear the heading. With six sheets at the upright reference size, a cell is 540 x
        // 640, the sheet 510 x 610 and the content 430 x 474.
        RectTransform content = Area("Content", sheet);
        (content.AnchorMin, content.AnchorMax) = (Vector2.Zero, Vector2.One);
        (content.SizeDelta, content.AnchoredPosition) = (new(-80, -136), new(0, -26));
        return content;
    }

    public static RectTransform Area(string name, Transform parent, Vector2 position = default, Vector2 size = default)
    {
        var node = (RectTransform)SceneObject.Create<RectTransform>(name, parent).Transform;
        (node.AnchoredPosition, node.SizeDelta) = (position, size);
        return node;
    }

    /// <param name="size">Defaults to the sprite's own size.</param>
    public static RectTransform Picture(string name, Transform parent, Sprite? sprite, Vector2 position, ImageKind kind = ImageKind.Simple, Vector2 size = default)
    {
        RectTransform node = Area(name, parent, position, size);
        Image image = node.SceneObject.AddComponent<Image>();
        (image.Sprite, image.Kind) = (sprite, kind);
        // The sprite must be set before its own size can be taken. An explicit size of zero counts
        // as not given.
        if (size == default)
            image.SetNativeSize();
        return node;
    }

    /// <summary>
    /// The box is 400 wide whatever the text, so left and right alignment refer to the edges of
    /// that box and not to the position. Without isHeavy the label's font is set to null.
    /// </summary>
    public Label Text(string text, Transform parent, Vector2 position, float size, Color32 color, Alignment alignment = Alignment.Center, bool isHeavy = false)
    {
        RectTransform node = Area("Text", parent, position, new Vector2(400, size * 1.3f));
        Label label = node.SceneObject.AddComponent<Label>();
        (label.Text, label.FontSize, label.Color, label.Alignment) = (text, size, color, alignment);
        label.Font = isHeavy ? Heavy : null;
        return label;
    }

    /// <summary>
    /// The caption also names the node. The label is a child of the button, and SmallButton and
    /// AdButton rely on finding it there. Both kinds of button share one disabled sprite.
    /// </summary>
    public Button Button(string caption, Transform parent, Vector2 position, Vector2 size, bool isMain = false)
    {
        RectTransform node = Picture(caption, parent, isMain ? Art.MainButton : Art.Button, position, ImageKind.Sliced, size);
        Button button = node.SceneObject.AddComponent<Button>();
        button.Target = node.SceneObject.GetComponent<Image>();
        button.Hovered.Color = new Color(0.94f, 0.94f, 1);
        button.Pressed.Sprite = isMain ? Art.PressedMainButton : Art.PressedButton;
        button.Pressed.Shift = new Vector2(0, -8);
        button.Disabled.Sprite = Art.DisabledButton;
        Text(caption, node, new Vector2(0, 5), 44, Palette.Ink, isHeavy: isMain);
        return button;
    }

    /// <summary>A compact button for crowded sheets.</summary>
    public Button SmallButton(string caption, Transform parent, Vector2 position, Vector2 size)
    {
        // Starts from a plain button and swaps its sprites and font size; the hover colour and the
        // shift when pressed stay. The cast holds because Button makes its own Image the target.
        Button button = Button(caption, parent, position, size);
        ((Image)button.Target!).Sprite = Art.SmallButton;
        (button.Pressed.Sprite, button.Disabled.Sprite) = (Art.PressedSmallButton, Art.DisabledSmallButton);
        button.SceneObject.GetComponentInChildren<Label>()!.FontSize = 36;
        return button;
    }

    public Toggle Switch(string name, Transform parent, Vector2 position)
    {
        RectTransform node = Picture(name, parent, Art.SwitchOff, position, size: new(130, 70));
        Toggle toggle = node.SceneObject.AddComponent<Toggle>();
        // The picture for "on" has the same size and centre as the one for "off", which stays
        // below it as the toggle's own node.
        toggle.Mark = Picture("On", node, Art.SwitchOn, default, size: new(130, 70)).SceneObject.GetComponent<Image>();
        return toggle;
    }

    public Slider Slider(string name, Transform parent, Vector2 position, float width)
    {
        RectTransform line = Picture(name, parent, Art.Card, position, ImageKind.Sliced, new(width, 44));
        Slider slider = line.SceneObject.AddComponent<Slider>();
        RectTransform way = Area("Way", line);
        (way.AnchorMin, way.AnchorMax, way.SizeDelta) = (Vector2.Zero, Vector2.One, new(-16, -16));
        // The size of 1 x 1 only keeps Picture from taking the sprite's own size; the next
        // statement stretches the fill over the way.
        slider.Fill = Picture("Fill", way, Art.Bar, default, ImageKind.Sliced, new(1, 1));
        (slider.Fill.AnchorMin, slider.Fill.AnchorMax, slider.Fill.SizeDelta) = (Vector2.Zero, Vector2.One, Vector2.Zero);
        slider.Fill.SceneObject.GetComponent<Image>()!.Color = InterfaceArt.Blue;
        slider.Handle = Picture("Handle", way, Art.Knob, default, size: new(78, 84));
        return slider;
    }

    /// <summary>A progress bar made of a row of plates; it takes no input.</summary>
    public Slider Progress(string name, Transform parent, Vector2 position)
    {
        // These plates are a sibling of the bar and not its child, so moving or hiding the
        // returned slider leaves them where they are.
        Picture("Empty plates", parent, Art.EmptyPlates, position);
        RectTransform bar = Area(name, parent, position, new(400, 44));
        Slider progress = bar.SceneObject.AddComponent<Slider>();
        progress.Interactable = false;
        progress.Fill = Picture("Plates", bar, Art.Plates, default, ImageKind.Filled);
        return progress;
    }

    private void Place(int index)
    {
        // Sheet 4 of the six-sheet layout gets the lower left cell from (0, 0), 1/2 x 1/3 of the
        // screen, when upright, and the lower middle one from (1/3, 0), 1/3 x 1/2, when wide.
        Rect cell = layout.CellOf(index, isWide == true);
        RectTransform sheet = sheets[index];
        sheet.AnchorMin = new Vector2(cell.X, cell.Y);
        sheet.AnchorMax = sheet.AnchorMin + cell.Size;
        (sheet.SizeDelta, sheet.AnchoredPosition) = (new Vector2(-Margin), Vector2.Zero);
    }
}
