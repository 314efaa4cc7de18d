using UIModule;

namespace Quarn.ContentBuilder.Templates;

/// <summary>
/// The HUD widgets' positions. The top stays free but for one row, since attacks come from there: task and clock stand above the cargo,
/// and only a wide window takes them into that row.
/// </summary>
internal sealed class HudLayout(Kit kit)
{
    public const float TopHeight = 96;
    public const float TaskHeight = 136;
    public const float CargoHeight = 120;
    public const float ClockWidth = 244;
    public const float CoinsWidth = 252;

    /// <summary>The gap between the papers of two widgets.</summary>
    public const float Gap = 48;

    private const float ScreenWidth = 1080;
    private const float ButtonWidth = 108;
    private const float TopGap = 42;

    /// <summary>The margin from the screen's edge to a widget's paper.</summary>
    private readonly float edge = kit.Theme.Shapes.Margin + kit.Art.Panel.Reach;

    public Spot Coins => Spot.At(Alignment.UpperLeft, edge, edge, CoinsWidth, TopHeight);

    public Spot BaseBar => Spot.At(Alignment.UpperLeft, edge + CoinsWidth + TopGap, edge, RowWidth - CoinsWidth - ButtonWidth - 2 * TopGap, TopHeight);

    public Spot Settings => Spot.At(Alignment.UpperRight, edge, edge, ButtonWidth, TopHeight);

    public Spot Cargo => Spot.At(Alignment.Lower, 0, edge, RowWidth, CargoHeight);

    public float RowWidth => ScreenWidth - 2 * edge;

    private float AboveCargo => edge + CargoHeight + Gap;

    /// <summary>The root of a widget. It has the size of what is seen, so that markers can keep clear of it.</summary>
    public RectTransform Widget(string name, Spot paper)
    {
        var root = Nodes.Root(name, paper.Grown(kit.Art.Panel.Reach));
        root.LetPointerThrough();
        return root;
    }

    /// <summary>The root of a widget in the task's row, which ends at that row's right end.</summary>
    public RectTransform InTaskRow(string name, float width)
    {
        float x = (RowWidth - width) / 2;
        var root = Widget(name, Spot.At(Alignment.Lower, x, AboveCargo, width, TaskHeight));
        MoveWhenWide(root, Spot.At(Alignment.Upper, x, edge, width, TaskHeight));
        return root;
    }

    /// <summary>The root of a widget that stands on all others at the lower edge, and grows upwards.</summary>
    public RectTransform AboveAll(string name)
    {
        float reach = kit.Art.Panel.Reach;
        var root = Nodes.Root(name, Spot.At(Alignment.Lower, 0, AboveCargo + TaskHeight + Gap - reach, RowWidth + 2 * reach, 0)).Pivoted(0.5f, 0);
        MoveWhenWide(root, Spot.At(Alignment.Lower, 0, AboveCargo - reach, 0, 0));
        return root;
    }

    /// <summary>Fills a widget with a sheet that slides in.</summary>
    /// <param name="turn">Its position in the order of the slide-in animations.</param>
    /// <returns>The paper.</returns>
    public RectTransform AddSheet(Component root, int turn, SheetArt? look = null)
    {
        look ??= kit.Art.Panel;
        var sheet = root.Picture("Sheet", look.Sprite, Spot.Whole);
        kit.Move(root, [sheet], [], turn);
        return sheet.Paper(look);
    }

    private void MoveWhenWide(RectTransform root, Spot wide) => root.Add<WidePlacement>(placement =>
    {
        // From here on the task's row has room in the middle, beside the base's bar.
        placement.fromWidth = 2 * (BaseBar.Position.X + BaseBar.Size.X / 2 + Gap) + RowWidth;
        (placement.uprightAnchor, placement.uprightPosition) = (root.AnchorMin, root.AnchoredPosition);
        (placement.wideAnchor, placement.widePosition) = (wide.AnchorMin, wide.Position);
    });
}
