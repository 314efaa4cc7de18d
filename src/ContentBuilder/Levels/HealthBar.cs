using System.Numerics;
using Quarn.ContentBuilder.Shapes;

namespace Quarn.ContentBuilder.Levels;

/// <summary>Builds the health bar above something that can be damaged: five plates in a dark frame.</summary>
internal static class HealthBar
{
    private const float Width = 1.9f;
    private const float Height = 0.4f;
    private const float Border = 0.08f;
    private const float Clearance = 0.5f;
    private const float MostBackwards = 1;

    /// <summary>The bar's position above an object of this height. Seen from above it would overlap a wide top, so it moves back for a tall object.</summary>
    public static Vector3 Above(float height) => new(0, height + Clearance, Math.Clamp(height - 1, 0, MostBackwards));

    public static LocationProgressIndicator Add(SceneObject owner, float height)
    {
        var bar = new SceneObject("Health", owner.Transform);
        bar.Transform.LocalPosition = Above(height);
        var view = SceneObject.Create<RectTransform>("View", bar.Transform);
        ((RectTransform)view.Transform).SizeDelta = new Vector2(Width, Height);
        view.AddComponent<Canvas>().Space = CanvasSpace.World;
        AddImage("Frame", view, Palette.Ink, new Vector2(Width, Height), 0);
        var room = new Vector2(Width - 2 * Border, Height - 2 * Border);
        AddImage("Missing", view, Palette.Land[3].Top, room, 0);
        var line = AddImage("Line", view, Palette.OwnAbove.Top, room, 0);
        line.Kind = ImageKind.Filled;
        for (int i = 1; i < 5; i++)
            AddImage("Gap", view, Palette.Ink, new Vector2(Border / 2, room.Y), (i / 5f - 0.5f) * room.X);
        view.SetActive(false);
        return bar.AddComponent<LocationProgressIndicator>(indicator => (indicator._line, indicator.view) = (line, view));
    }

    private static Image AddImage(string name, SceneObject view, Color32 color, Vector2 size, float x)
    {
        var node = SceneObject.Create<RectTransform>(name, view.Transform);
        ((RectTransform)node.Transform).SizeDelta = size;
        ((RectTransform)node.Transform).AnchoredPosition = new Vector2(x, 0);
        var image = node.AddComponent<Image>();
        image.Color = color;
        return image;
    }
}
