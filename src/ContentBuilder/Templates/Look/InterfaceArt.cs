using System.Numerics;
using System.Runtime.CompilerServices;
using Quarn.ContentBuilder.Icons;

namespace Quarn.ContentBuilder.Templates;

/// <param name="Reach">How far the picture reaches beyond the paper.</param>
internal sealed record SheetArt(Sprite Sprite, float Reach);

/// <param name="Reach">How far the pictures reach beyond the button's body.</param>
internal sealed record ButtonArt(Sprite Normal, Sprite Pressed, Sprite Disabled, float Reach);

/// <summary>All interface sprites, drawn into one atlas so that neighbours batch into one draw call. Each is named after its property.</summary>
internal sealed class InterfaceArt
{
    public const int SwitchWidth = 156;
    public const int SwitchHeight = 84;
    public const int StickSize = 252;
    public const int KnobWidth = 104;
    public const int KnobHeight = 112;
    public const int PlateHeight = 44;
    public const int PlateRadius = 6;

    private const int IconSize = 192;
    private const int IslandSize = 1024;

    // Between the corners of a sliced picture; this part is stretched.
    private const int Middle = 4;

    private readonly SpriteSheet shapes = new("Interface/Shapes.atlas");

    // Alone, so that the loading screen's first frame does not wait for an atlas four times as large.
    private readonly SpriteSheet loading = new("Interface/Loading.atlas");
    private readonly Sources sources;
    private readonly Theme theme;

    public InterfaceArt(Sources sources, Theme theme) => (this.sources, this.theme) = (sources, theme);

    public SheetArt Window => field ??= Sheet(theme.Colours.Paper, theme.Shapes.WindowRadius, lines: 3);

    public SheetArt Panel => field ??= Sheet(theme.Colours.Paper, theme.Shapes.Radius, lines: 2);

    public SheetArt AttackPanel => field ??= Sheet(theme.Colours.Attack.Top, theme.Shapes.Radius, lines: 2);

    public SheetArt NotePanel => field ??= Sheet(theme.Colours.Note, theme.Shapes.Radius, lines: 2);

    /// <summary>The background of a card inside a window.</summary>
    public SheetArt Card => field ??= Sheet(theme.Colours.Button.Top, theme.Shapes.Radius, lines: 1);

    public SheetArt NoteCard => field ??= Sheet(theme.Colours.Note, theme.Shapes.Radius, lines: 1);

    /// <summary>Note paper for one line of small text.</summary>
    public SheetArt NoteSign => field ??= Sheet(theme.Colours.Note, theme.Shapes.Radius / 2, lines: 0);

    /// <summary>The background of a badge on the corner of a card.</summary>
    public SheetArt Badge => field ??= Sheet(theme.Colours.Cargo[Tables.GameIds.Ember].Edge, theme.Shapes.Radius / 2, lines: 1);

    /// <summary>The background of a marker.</summary>
    public SheetArt Sign => field ??= Sheet(theme.Colours.Paper, theme.Shapes.Radius * 4 / 5, lines: 1);

    public ButtonArt MainButton => field ??= Button(theme.Colours.MainButton, theme.Shapes.WindowRadius, lines: 3);

    public ButtonArt FreeButton => field ??= Button(theme.Colours.Button, theme.Shapes.Radius, lines: 3);

    public ButtonArt HudButton => field ??= Button(theme.Colours.Button, theme.Shapes.Radius, lines: 2);

    public ButtonArt WindowButton => field ??= Button(theme.Colours.Button, theme.Shapes.Radius, lines: 1);

    public Sprite SwitchOn => field ??= Switch(isOn: true);

    public Sprite SwitchOff => field ??= Switch(isOn: false);

    public Sprite EmptyPlate => field ??= Rounded(PlateRadius, theme.Colours.Disabled.Top);

    public Sprite BasePlate => field ??= Plate(theme.Colours.Base);

    public Sprite DangerPlate => field ??= Plate(theme.Colours.Danger);

    public Sprite FullCargoPlate => field ??= Plate(theme.Colours.FullCargo);

    public IReadOnlyDictionary<int, Sprite> CargoPlates =>
        field ??= theme.Colours.Cargo.ToDictionary(money => money.Key, money => Plate(money.Value, $"CargoPlate{money.Key}"));

    public IReadOnlyList<Sprite> LoadingPlates =>
        field ??= [.. theme.Colours.Loading.Zip(theme.Colours.Loading[1..]).Select((pair, i) => Plate(new(pair.First, pair.Second), $"LoadingPlate{i}"))];

    /// <summary>A white rounded rectangle, to be tinted.</summary>
    public Sprite Bar => field ??= Rounded(PlateRadius, Color.White);

    /// <summary>The white background of one choice in a list, to be tinted. It fits into the corners of a card.</summary>
    public Sprite Choice => field ??= Rounded(theme.Shapes.Radius * 3 / 4, Color.White);

    /// <summary>A bar's white fill, to be tinted. In the world it grows from its left end.</summary>
    public Sprite Fill => field ??= shapes.Add(nameof(Fill), Draw(16, 16, paint => paint.Plate(0, 0, 16, 16, 0, Color.White)), new Vector4(4), new Vector2(0, 0.5f));

    /// <summary>White, to be tinted: the four gaps between five plates.</summary>
    public Sprite Gaps => field ??= shapes.Add(nameof(Gaps), Draw(200, 16, paint =>
    {
        for (int gap = 1; gap < 5; gap++)
            paint.Plate(gap * 40 - 4, 0, 8, 16, 0, Color.White);
    }));

    /// <summary>A white disc, to be tinted.</summary>
    public Sprite Disc => field ??= shapes.Add(nameof(Disc), Draw(IconSize, IconSize, paint => paint.Disc(IconSize / 2, IconSize / 2, IconSize / 2 - 1, Color.White)));

    public Sprite Stick => field ??= shapes.Add(nameof(Stick), Draw(StickSize, StickSize, paint =>
    {
        var lines = theme.Colours.Lines;
        for (int i = 0; i < lines.Length; i++)
            paint.Ring(StickSize / 2, StickSize / 2, StickSize / 2 - theme.Shapes.Reach(lines.Length - i), lines[i]);
    }));

    public Sprite Knob => field ??= shapes.Add(nameof(Knob), Draw(KnobWidth, KnobHeight, paint =>
    {
        const float middle = KnobWidth / 2;
        const float radius = middle - 2;
        foreach (var (y, colour) in new[] { (KnobHeight - middle, theme.Colours.Button.Edge), (middle, theme.Colours.Button.Top) })
        {
            paint.Disc(middle, y, radius, theme.Colours.Ink);
            paint.Disc(middle, y, radius - theme.Shapes.Line, colour);
        }
    }));

    public Sprite Close => field ??= Icon("interface/close");

    public Sprite Options => field ??= Icon("interface/options");

    public Sprite Sound => field ??= Icon("interface/sound");

    public Sprite Music => field ??= Icon("interface/music");

    public Sprite Effects => field ??= Icon("interface/effects");

    public Sprite Languages => field ??= Icon("interface/languages");

    /// <summary>Marks what opens a list.</summary>
    public Sprite Chevron => field ??= Icon("interface/chevron");

    public Sprite Pit => field ??= Icon("interface/pit");

    public Sprite Arrow => field ??= Icon("interface/arrow");

    public Sprite Ad => field ??= Icon("interface/ad");

    public Sprite Coin => field ??= Icon("icons/coin");

    public Sprite Purse => field ??= Icon("icons/purse");

    public Sprite Island => field ??= loading.Add(nameof(Island), SvgPicture.Draw(sources, "interface/island.svg", IslandSize));

    /// <summary>Adds all sprites that were requested so far to the resources.</summary>
    public void AddTo(AssetBundleWriter resources)
    {
        shapes.AddTo(resources);
        loading.AddTo(resources);
    }

    private byte[] Draw(int width, int height, Action<Painter> draw) => Painter.Draw(theme, width, height, draw);

    private Sprite Icon(string file, [CallerMemberName] string name = "") => shapes.Add(name, SvgPicture.Draw(sources, file + ".svg", IconSize));

    private SheetArt Sheet(Color fill, int radius, int lines, [CallerMemberName] string name = "")
    {
        int reach = theme.Shapes.Reach(lines);
        int paper = 2 * radius + Middle;
        byte[] picture = Draw(paper + 2 * reach, paper + 2 * reach, paint => paint.Sheet(reach, reach, paper, paper, radius, fill, lines));
        return new SheetArt(shapes.Add(name, picture, new Vector4(radius + reach)), reach);
    }

    private ButtonArt Button(TopAndEdge colours, int radius, int lines, [CallerMemberName] string name = "")
    {
        int reach = theme.Shapes.Reach(lines);
        int edge = theme.Shapes.ButtonEdge;
        int deepest = theme.Shapes.Pressed;
        int width = 2 * radius + Middle;
        int top = width + deepest;
        int corner = radius + reach;
        return new ButtonArt(
            State(name, colours, lines, sink: 0), State(name + "Pressed", colours, 1, deepest), State(name + "Disabled", theme.Colours.Disabled, 0, sink: 0), reach);

        Sprite State(string state, TopAndEdge look, int shownLines, int sink) => shapes.Add(state, Draw(width + 2 * reach, top + edge + 2 * reach, paint =>
        {
            paint.Sheet(reach, reach + sink, width, top + edge - sink, radius, look.Edge, shownLines);
            paint.Plate(reach, reach + sink, width, top, radius, look.Top);
        }), new Vector4(corner, corner + edge, corner, corner + deepest));
    }

    /// <summary>A toggle switch: a plate at the left or at the right of its track.</summary>
    private Sprite Switch(bool isOn, [CallerMemberName] string name = "") => shapes.Add(name, Draw(SwitchWidth, SwitchHeight, paint =>
    {
        const int knob = 64;
        var colours = theme.Colours;
        int line = theme.Shapes.Line;
        int bed = SwitchHeight - 2 * line;
        int x = isOn ? SwitchWidth - 10 - knob : 10;
        paint.Sheet(line, line, SwitchWidth - 2 * line, bed, bed / 2, isOn ? colours.Button.Edge : colours.Disabled.Top, lines: 1);
        paint.Plate(x, 12, knob, knob, knob / 2, isOn ? Color.Lerp(colours.Button.Edge, colours.Ink, 0.6f) : colours.Lines[1]);
        paint.Plate(x, 8, knob, knob - 4, knob / 2 - 2, colours.Button.Top);
    }));

    private Sprite Rounded(int radius, Color colour, [CallerMemberName] string name = "")
    {
        int side = 2 * radius + Middle;
        return shapes.Add(name, Draw(side, side, paint => paint.Plate(0, 0, side, side, radius, colour)), new Vector4(radius));
    }

    /// <summary>One segment of a bar. Top and edge stretch alike.</summary>
    private Sprite Plate(TopAndEdge colours, [CallerMemberName] string name = "")
    {
        const int width = 2 * PlateRadius + Middle;
        return shapes.Add(name, Draw(width, PlateHeight, paint => paint.BarPlate(0, width, PlateHeight, PlateRadius, colours)), new Vector4(PlateRadius));
    }
}
