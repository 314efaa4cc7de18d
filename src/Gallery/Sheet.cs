using System.Numerics;

namespace Quarn.Gallery;

/// <summary>A panel of paper that texts are set on, from its upper edge downwards. Two of them fill the screen, one above or one beside the other.</summary>
internal sealed class Sheet
{
    private const float Margin = 30;
    private const float Padding = 68;

    private readonly RectTransform node;

    // A wide window has room left below.
    private readonly float gap = Screen.Width > Screen.Height ? 16 : 3;
    private float used = Padding - 8;

    private Sheet(RectTransform node) => this.node = node;

    public float Width => node.Rect.Width - 2 * Padding;

    public static (Sheet First, Sheet Second) AddPair(InterfaceArt art)
    {
        bool isWide = Screen.Width > Screen.Height;
        var canvas = SceneObject.Create<RectTransform>("Canvas");
        canvas.AddComponent<Canvas>();
        canvas.AddComponent<CanvasScaler>(scaler => scaler.ReferenceSize = isWide ? new Vector2(2160, 1215) : new Vector2(1080, 1920));
        return isWide
            ? (Add(art, canvas.Transform, Vector2.Zero, new Vector2(0.5f, 1)), Add(art, canvas.Transform, new Vector2(0.5f, 0), Vector2.One))
            : (Add(art, canvas.Transform, new Vector2(0, 0.5f), Vector2.One), Add(art, canvas.Transform, Vector2.Zero, new Vector2(1, 0.5f)));
    }

    /// <summary>Adds a label on a new line below the last one.</summary>
    public Label Write(string text, float size, string weight = "Medium", Action<Label>? more = null)
    {
        var label = Place(text, size, weight, 0, Width, more);
        Skip(label.PreferredHeight + gap);
        return label;
    }

    /// <summary>Adds a label on the current line.</summary>
    public Label Place(string text, float size, string weight, float left, float width, Action<Label>? more = null)
    {
        var place = (RectTransform)SceneObject.Create<RectTransform>(text, node).Transform;
        place.AnchorMin = place.AnchorMax = place.Pivot = new Vector2(0, 1);
        place.AnchoredPosition = new Vector2(Padding + left, -used);
        place.SizeDelta = new Vector2(width, size * 1.2f);
        return place.SceneObject.AddComponent<Label>(label =>
        {
            label.Text = text;
            label.FontSize = size;
            label.Color = Palette.Ink;
            label.Font = Resources.Load<Font>("Fonts/Roboto-" + weight);
            more?.Invoke(label);
        });
    }

    public void Skip(float height) => used += height;

    private static Sheet Add(InterfaceArt art, Transform canvas, Vector2 lower, Vector2 upper)
    {
        RectTransform area = InterfacePage.Picture("Sheet", canvas, art.Sheet, default, ImageKind.Sliced);
        (area.AnchorMin, area.AnchorMax, area.SizeDelta) = (lower, upper, new Vector2(-Margin));
        return new Sheet(area);
    }
}
