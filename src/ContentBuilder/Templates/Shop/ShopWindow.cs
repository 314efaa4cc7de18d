/*
 * Builds the shop window from a fixed header and a scrolling list of cards in two columns. Make
 * creates the sheet first, then the header, the list and the sections, and last gives
 * ShopSheetLayout the columns and measures from which it works. The table of sections decides
 * which cards exist, and ShopCards draws them. The sections must be added in the table's order,
 * because a running counter numbers the cards across all of them.
 */
using System.Numerics;
using Shop;
using UIModule;

namespace Quarn.ContentBuilder.Templates;

/// <summary>Builds the shop: a fixed header over a list of three sections. <see cref="ShopSheetLayout"/> gives the sheet its size.</summary>
internal sealed class ShopWindow
{
    private const float ListWidth = ShopCards.WideWidth;
    private const float HeadTop = 36;
    private const float HeadHeight = 120;
    private const float HeadGap = 24;
    private const float ListBottom = 40;
    private const float TitleHeight = 52;
    private const float SectionGap = 24;
    private const float CardGap = 16;
    private const float ScreenHeight = 1920;
    private const float CoinsGap = 36;

    /// <summary>The cards' names, by section and row. Their indexes count from 1 in this order; a card that is alone in its row is a wide one.</summary>
    private static readonly string[][][] Sections = [[["Gift"]], [["Keystone", "Keystones", "Crate"]], [["Starter"], ["Purse", "Chest"]]];

    private readonly Kit kit;
    private readonly ShopCards cards;
    /// <summary>
    /// The index of the last card made. It is not reset between sections: the first gets 1, the
    /// second 2 to 4 and the third 5 to 7.
    /// </summary>
    private int lastCell;

    private ShopWindow(Kit kit) => (this.kit, cards) = (kit, new ShopCards(kit));

    /// <summary>
    /// Currently 1 + 3 + (1 + 2) = 7. It is derived from the table, so it stays in step with the
    /// indexes that AddSection gives out.
    /// </summary>
    public static int CellCount => Sections.Sum(section => section.Sum(row => row.Length));

    public static int TitleCount => Sections.Length;

    /// <summary>
    /// Each call needs a new builder, or the count of cards would not start from 0.
    /// </summary>
    public static Component Make(Kit kit) => new ShopWindow(kit).Make();

    /// <summary>
    /// The height starts at 0. With the pivot in the upper left corner, the node grows downwards
    /// and its top stays in place.
    /// </summary>
    private static RectTransform AtUpperLeft(Component parent, string name) => parent.Node(name, Spot.At(Alignment.UpperLeft, 0, 0, ListWidth, 0)).Pivoted(0, 1);

    private static RectTransform Stack(RectTransform node, float spacing)
    {
        node.Add<VerticalLayout>(column => (column.FitsContent, column.Spacing) = (true, spacing));
        return node;
    }

    private UIShopHierarchy Make()
    {
        var root = Nodes.Screen("ShopWindow");
        var window = root.Add<UIShopHierarchy>();
        // The contour lines lie outside the paper, so they take their reach twice, once at each
        // end.
        float lines = 2 * kit.Art.Window.Reach;

        // The coins stay in view above the sheet.
        float maxHeight = ScreenHeight - 2 * (kit.Theme.Shapes.Margin + kit.Art.Panel.Reach) - HudLayout.TopHeight - CoinsGap - lines;
        // With the pivot in the middle of the bottom edge, a change of size moves the top and the
        // sides but not the bottom.
        var sheet = kit.WindowSheet(root, maxHeight).Pivoted(0.5f, 0);
        var paper = sheet.Paper(kit.Art.Window);
        AddHead(paper, window);

        // 36 + 120 + 24 = 180. The layout's frame below uses it as well, so the list and the
        // sheet's height agree.
        float listTop = HeadTop + HeadHeight + HeadGap;
        var list = paper.Node("List", Spot.Inside(Kit.WindowPadding, ListBottom, Kit.WindowPadding, listTop));
        list.Add<ClipArea>();
        window.listGroup = list.Add<CanvasGroup>();
        var content = AtUpperLeft(list, "Content");
        window.scroll = list.Add<ScrollView>(scroll => scroll.Content = content);

        // Both columns start in the same corner, and ShopSheetLayout gets them to arrange. The
        // first is (52 + 16 + 240) + 24 + (52 + 16 + 480) = 880 high. The second is 52 + 16 + 316
        // + 16 + 480 = 880.
        var (first, second) = (Stack(AtUpperLeft(content, "ForCoins"), SectionGap), Stack(AtUpperLeft(content, "ForMoney"), SectionGap));
        AddSection(first, 1);
        AddSection(first, 2);

        // Its wide card makes up for the title that this column lacks, so that both columns end level.
        window.testStoreNote = AddTestStoreNote(AddSection(second, 3, ShopCards.WideHeight + SectionGap + TitleHeight));

        window.layout = sheet.Add<ShopSheetLayout>(layout =>
        {
            (layout.content, layout.firstColumn, layout.secondColumn) = (content, first, second);
            // Everything around the content: paddings, header and contour lines. The lines were
            // taken off maxHeight for the paper alone, and are added back below because this frame
            // includes them.
            layout.frame = new Vector2(2 * Kit.WindowPadding + lines, listTop + ListBottom + lines);
            layout.gap = new Vector2(Kit.WindowPadding, SectionGap);
            (layout.maxHeight, layout.wideFromWidth, layout.wideScale) = (maxHeight + lines, 2600, 1.3f);
        });
        kit.Move(root, [sheet], []);
        return window;
    }

    private void AddHead(Component paper, UIShopHierarchy window)
    {
        var head = paper.Node("Head", Spot.Across(Alignment.Upper, HeadTop, HeadHeight, Kit.WindowPadding));
        // The right inset keeps the title clear of the counter, which starts at 164 from the right
        // and is 230 wide, so it ends at 394.
        window.title = kit.Heavy(head, "Title", Spot.Inside(4, 0, 400, 0), kit.Type.Heading, Alignment.Left);
        var close = kit.IconButton(head, "Close", kit.Art.WindowButton, Spot.At(Alignment.Right, 4, 0, 120, 114), kit.Art.Close);
        window.closeButton = close.Add<CloseButtonHierarchy>(buttons => buttons.mainButton = close);

        // Aligned to the right, so a longer number pushes the icon to the left and not into the
        // close button.
        var counter = head.Node("Counter", Spot.At(Alignment.Right, 164, 0, 230, 96)).Row(12, Alignment.Right);
        window.keystones = counter.Add<ResourceWidgetHierarchy>(widget =>
        {
            widget.Icon = counter.Picture("Icon", null, Spot.Sized(76, 76));
            widget.ValueLabel = kit.Heavy(counter, "Amount", Spot.Sized(0, 0), kit.Type.Number);
        });
    }

    /// <param name="index">The index of its title, from 1.</param>
    /// <returns>The line of the title.</returns>
    private RectTransform AddSection(Component column, int index, float wideCardHeight = ShopCards.WideHeight)
    {
        var section = Stack(column.Node($"Section{index}", Spot.Line(0)), CardGap).Add<UIShopSectionHierarchy>();
        var line = section.Node("Line", Spot.Line(TitleHeight));
        var title = kit.Caption(line, "Title", Spot.Inside(4, 0, 4, 0), kit.Type.Text, Alignment.Left);
        title.Add<UIShopTitleHierarchy>(element => (element.title, element.index) = (title, index));

        foreach (string[] names in Sections[index - 1])
        {
            // A name that is alone gets no row: its wide card becomes a direct child of the
            // section.
            var row = names.Length == 1 ? null : section.Node("Row", Spot.Line(ShopCards.Height)).Row(CardGap, Alignment.Center);
            foreach (string name in names)
            {
                // Only a wide card takes its height from the parameter. Upright cards get theirs
                // from the row.
                var card = row == null ? cards.AddWide(section, name, Spot.Line(wideCardHeight)) : cards.AddUpright(row, name, Spot.Whole);
                card.index = ++lastCell;
                section.items.Add(card.SceneObject);
            }
        }

        return line;
    }

    private Label AddTestStoreNote(Component line)
    {
        // Lies on the title's line, at its right end and as high as the line, so it adds nothing
        // to the column's height.
        var paper = line.Picture("TestStore", kit.Art.NoteSign.Sprite, Spot.At(Alignment.Right, 0, 0, 520, TitleHeight));
        return kit.Text(paper, "Label", Spot.Inside(16, 0, 16, 0), kit.Type.Smallest);
    }
}
