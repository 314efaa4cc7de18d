using System.Numerics;
using UIModule;

namespace Quarn.ContentBuilder.Templates;

/// <summary>Makes texts, buttons, bars and windows as the theme wants them.</summary>
internal sealed class Kit(Theme theme, InterfaceArt art)
{
    /// <summary>The width of a window's paper.</summary>
    public const float WindowWidth = 936;

    /// <summary>The padding between the edge of a window's paper and its content.</summary>
    public const float WindowPadding = 48;

    private const int PlatesInBar = 10;
    private const float PlateGap = 7;

    private readonly Font heavy = Font.CreateHeavy();

    public Theme Theme => theme;

    public InterfaceArt Art => art;

    public ThemeColours Colours => theme.Colours;

    public ThemeType Type => theme.Type;

    /// <summary>An ease-out curve: starts fast and ends slowly.</summary>
    public static Curve FastThenSlow => new(new CurveKey(0, 0, 0, 3), new CurveKey(1, 1));

    /// <summary>A label in the ink colour. A text that does not fit shrinks, down to the smallest readable size.</summary>
    public Label Text(Component? parent, string name, Spot spot, float size, Alignment alignment = Alignment.Center) => parent.Node(name, spot).Add<Label>(label =>
    {
        (label.FontSize, label.SmallestFontSize) = (size, Type.Smallest);
        (label.Color, label.Alignment) = (Colours.Ink, alignment);
    });

    /// <summary>A label in the heavy font, for numbers and headings.</summary>
    public Label Heavy(Component parent, string name, Spot spot, float size, Alignment alignment = Alignment.Center)
    {
        var label = Text(parent, name, spot, size, alignment);
        label.Font = heavy;
        return label;
    }

    /// <summary>A label in the muted ink colour, which names what stands beside it.</summary>
    public Label Caption(Component parent, string name, Spot spot, float size, Alignment alignment = Alignment.Center)
    {
        var label = Text(parent, name, spot, size, alignment);
        label.Color = Colours.QuietInk;
        return label;
    }

    public Label Paragraph(Component parent, string name, Spot spot, float size, Alignment alignment = Alignment.Left)
    {
        var label = Text(parent, name, spot, size, alignment);
        label.Wraps = true;
        return label;
    }

    /// <summary>Gives a label a colour and an outline, for text that is drawn over the level without a background.</summary>
    public Label Floating(Label label, Color colour)
    {
        (label.Color, label.SmallestFontSize) = (colour, 0);
        label.Add<Outline>(outline => (outline.Color, outline.Width) = (Colours.Ink, theme.Shapes.Outline));
        return label;
    }

    /// <param name="body">The rectangle of the button's top and lower edge together.</param>
    /// <param name="top">The parent for the button's content, which moves down when it is pressed.</param>
    public Button Button(Component parent, string name, ButtonArt look, Spot body, out RectTransform top)
    {
        var picture = parent.Picture(name, look.Normal, body.Grown(look.Reach));
        top = picture.Node("Top", Spot.Inside(0, theme.Shapes.ButtonEdge, 0, 0).Grown(-look.Reach));
        var button = picture.Add<Button>();
        if (look == art.MainButton)
            button.Add<KeyShortcut>();
        button.Target = picture;
        button.Hovered.Color = look == art.MainButton ? new Color(1, 0.94f, 0.94f) : new Color(0.93f, 0.95f, 1);
        (button.Pressed.Sprite, button.Pressed.Shift) = (look.Pressed, new Vector2(0, -theme.Shapes.Pressed));
        button.Disabled.Sprite = look.Disabled;
        return button;
    }

    public Button IconButton(Component parent, string name, ButtonArt look, Spot body, Sprite icon)
    {
        var button = Button(parent, name, look, body, out var top);
        float size = (body.Size.Y - theme.Shapes.ButtonEdge) * 0.62f;
        top.Picture("Icon", icon, Spot.Sized(size, size));
        if (icon == art.Close)
            button.Add<KeyShortcut>(keys => keys.role = ShortcutRole.Close);
        return button;
    }

    public UILabeledButton LabeledButton(Component parent, string name, ButtonArt look, Spot body, float size)
    {
        var button = Button(parent, name, look, body, out var top);
        var room = Spot.Inside(24, 0, 24, 0);
        var label = look == art.MainButton ? Heavy(top, "Label", room, size) : Text(top, "Label", room, size);
        return button.Add<UILabeledButton>(labeled => (labeled.Button, labeled.Label) = (button, label));
    }

    /// <param name="look">Returns the sprite of each plate, by its index from the left.</param>
    public PlateBar Plates(Component parent, Spot spot, Func<int, Sprite> look)
    {
        var bar = parent.Node("Plates", spot);
        var gauge = bar.Picture("Gauge", null, Spot.Whole);
        (gauge.Kind, gauge.FillAmount, gauge.Enabled) = (ImageKind.Filled, 0, false);

        var row = bar.Node("Row", Spot.Whole with { Size = new Vector2(PlateGap, 0) });
        var plates = new Image[PlatesInBar];
        for (int i = 0; i < plates.Length; i++)
        {
            var slot = new Spot(new Vector2((float)i / PlatesInBar, 0), new Vector2((i + 1f) / PlatesInBar, 1), default, new Vector2(-PlateGap, 0));
            row.Picture("Empty", art.EmptyPlate, slot with { AnchorMax = slot.AnchorMax with { Y = 1 - theme.Shapes.PlateTop } });
            plates[i] = row.Picture("Full", look(i), slot).Pivoted(0.5f, 0);
            plates[i].Transform.LocalScale = new Vector3(1, 0, 1);
        }

        return bar.Add<PlateBar>(made => (made.gauge, made.plates, made.stepSeconds, made.plateSeconds) = (gauge, plates, theme.Seconds.Step, theme.Seconds.Plate));
    }

    /// <summary>A window's sheet, at the lower edge of the screen.</summary>
    public Image WindowSheet(Component screen, float height) =>
        screen.Sheet("Sheet", art.Window, Spot.At(Alignment.Lower, 0, theme.Shapes.Margin + art.Window.Reach, WindowWidth, height));

    /// <summary>A window's sheet that is as high as the lines which are put on it.</summary>
    public Image GrowingSheet(Component screen, float spacing)
    {
        var sheet = WindowSheet(screen, 0).Pivoted(0.5f, 0);
        sheet.Add<VerticalLayout>(column =>
        {
            (column.FitsContent, column.Spacing, column.Alignment) = (true, spacing, Alignment.Upper);
            column.Padding = new Vector4(WindowPadding, 36, WindowPadding, 32) + new Vector4(art.Window.Reach);
        });
        return sheet;
    }

    /// <param name="turn">Its position in the order of the animations, which sets its delay. An element that replaces another lets that one go first.</param>
    public void Move(Component root, Component[] sliding, Component[] growing, int turn = 0) => root.Add<PlateMotion>(motion =>
    {
        (motion.sliding, motion.growing) = (Array.ConvertAll(sliding, Nodes.Rect), Array.ConvertAll(growing, Nodes.Rect));
        (motion.delaySeconds, motion.stepSeconds, motion.plateSeconds) = (turn * theme.Seconds.Step, theme.Seconds.Step, theme.Seconds.Plate);
    });
}
