/*
 * Builds the two halves of a text screen and sets labels on them line by line. AddPair creates the
 * canvas, the ground and both sheets, and is the way to get one, since the constructor is private.
 * Each sheet remembers in used how far down it is filled: Place puts a label at that height
 * without moving it, Skip moves it, and Write does both. Several labels share a line when Place is
 * called for each before Skip.
 */
using System.Numerics;

namespace Quarn.Game.Gallery;

/// <summary>A panel of paper that texts are set on, from its upper edge downwards. Two of them fill the screen, one above or one beside the other.</summary>
internal sealed class Sheet
{
    private const float Margin = 20;
    private const float Padding = 32;

    /// <summary>
    /// The same values as Paper and Violet in InterfaceArt; a change there does not reach these.
    /// </summary>
    private static readonly Color32 Paper = new(0xF7, 0xF4, 0xFF);
    private static readonly Color32 InnerLine = new(0x82, 0x73, 0xC8);

    private readonly RectTransform node;

    // A wide window has room left below.
    private readonly float gap = Screen.Width > Screen.Height ? 18 : 6;
    private float used = Padding;

    private Sheet(RectTransform node) => this.node = node;

    /// <summary>
    /// The room for text between the paddings, in the canvas's units.
    /// </summary>
    public float Width => node.Rect.Width - 2 * Padding;

    public static (Sheet First, Sheet Second) AddPair()
    {
        bool isWide = Screen.Width > Screen.Height;
        var canvas = SceneObject.Create<RectTransform>("Canvas");
        canvas.AddComponent<Canvas>();
        canvas.AddComponent<CanvasScaler>(scaler => scaler.ReferenceSize = isWide ? new Vector2(2160, 1215) : new Vector2(1080, 1920));
        var root = (RectTransform)canvas.Transform;
        AddArea("Ground", root, Vector2.Zero, Vector2.One, 0, Palette.Ground);
        // Side by side the first sheet is the left one; one above the other it is the upper one,
        // as y grows upwards.
        return isWide
            ? (Add(root, Vector2.Zero, new Vector2(0.5f, 1)), Add(root, new Vector2(0.5f, 0), Vector2.One))
            : (Add(root, new Vector2(0, 0.5f), Vector2.One), Add(root, Vector2.Zero, new Vector2(1, 0.5f)));
    }

    /// <summary>A line of its own below the last one.</summary>
    public Label Write(string text, float size, string weight = "Medium", Action<Label>? more = null)
    {
        var label = Place(text, size, weight, 0, Width, more);
        // Uses the height the text really needs, so a wrapped text pushes the next line further
        // down. It comes after Place, which reads the old height.
        Skip(label.PreferredHeight + gap);
        return label;
    }

    /// <summary>Stays in the present line.</summary>
    public Label Place(string text, float size, string weight, float left, float width, Action<Label>? more = null)
    {
        var place = (RectTransform)SceneObject.Create<RectTransform>(text, node).Transform;
        place.AnchorMin = place.AnchorMax = place.Pivot = new Vector2(0, 1);
        // Anchor and pivot are the upper left corner, so going down the sheet means a negative y.
        place.AnchoredPosition = new Vector2(Padding + left, -used);
        place.SizeDelta = new Vector2(width, size * 1.2f);
        return place.SceneObject.AddComponent<Label>(label =>
        {
            label.Text = text;
            label.FontSize = size;
            label.Color = Palette.Ink;
            label.Font = Resources.Load<Font>("Fonts/Roboto-" + weight);
            // Runs last, so that the caller can override any setting made above.
            more?.Invoke(label);
        });
    }

    public void Skip(float height) => used += height;

    private static Sheet Add(RectTransform canvas, Vector2 lower, Vector2 upper)
    {
        // Later areas cover earlier ones. Margins of 12, 16, 20 and 24 leave three bands 4 wide
        // around the sheet: violet, paper and ink.
        AddArea("Line", canvas, lower, upper, Margin - 8, InnerLine);
        AddArea("Line", canvas, lower, upper, Margin - 4, Paper);
        AddArea("Line", canvas, lower, upper, Margin, Palette.Ink);
        return new Sheet(AddArea("Sheet", canvas, lower, upper, Margin + 4, Paper));
    }

    private static RectTransform AddArea(string name, RectTransform parent, Vector2 lower, Vector2 upper, float margin, Color color)
    {
        var area = (RectTransform)SceneObject.Create<RectTransform>(name, parent).Transform;
        (area.AnchorMin, area.AnchorMax, area.SizeDelta) = (lower, upper, new Vector2(-2 * margin));
        area.SceneObject.AddComponent<Image>().Color = color;
        return area;
    }
}
