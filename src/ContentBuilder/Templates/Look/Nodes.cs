using System.Numerics;
using UIModule;

namespace Quarn.ContentBuilder.Templates;

/// <summary>Makes the elements that templates consist of, as far as they don't depend on the theme.</summary>
internal static class Nodes
{
    public static RectTransform Root(string name, Spot spot) => Create(name, null, spot);

    public static RectTransform Node(this Component? parent, string name, Spot spot) => Create(name, parent?.Transform, spot);

    public static RectTransform Rect(this Component element) => (RectTransform)element.Transform;

    public static T Add<T>(this Component element, Action<T>? setUp = null) where T : Component, new()
    {
        var component = element.SceneObject.AddComponent(setUp);
        if (component is UIBaseHierarchy hierarchy)
            (hierarchy.Object, hierarchy.Rect) = (element.SceneObject, element.Rect());
        return component;
    }

    public static T Inactive<T>(this T element) where T : Component
    {
        element.SceneObject.SetActive(false);
        return element;
    }

    /// <summary>Moves the pivot, and leaves the element where it is. For elements that don't stretch in that direction.</summary>
    public static T Pivoted<T>(this T element, float x, float y) where T : Component
    {
        var node = element.Rect();
        node.AnchoredPosition += (new Vector2(x, y) - node.Pivot) * node.SizeDelta;
        node.Pivot = new Vector2(x, y);
        return element;
    }

    /// <param name="sprite">Null for a plain area, or for a sprite that the game sets at run time.</param>
    public static Image Picture(this Component parent, string name, Sprite? sprite, Spot spot, Color? tint = null) =>
        parent.Node(name, spot).Add<Image>(image => (image.Sprite, image.Kind, image.Color) = (sprite, ImageKind.Sliced, tint ?? Color.White));

    /// <param name="paper">The paper's rectangle; the contour lines lie outside it.</param>
    public static Image Sheet(this Component parent, string name, SheetArt art, Spot paper) => parent.Picture(name, art.Sprite, paper.Grown(art.Reach));

    /// <returns>The paper, as the parent for content.</returns>
    public static RectTransform Paper(this Image sheet, SheetArt art) => sheet.Node("Paper", Spot.Whole.Grown(-art.Reach));

    public static HorizontalLayout Row(this Component element, float spacing, Alignment alignment) =>
        element.Add<HorizontalLayout>(row => (row.Spacing, row.Alignment) = (spacing, alignment));

    /// <summary>A full-screen root that blocks pointer input to all behind it, and so stops the thumb stick.</summary>
    public static RectTransform Screen(string name, Color? colour = null)
    {
        var root = Root(name, Spot.Whole);
        root.Add<Image>(cover => (cover.Color, cover.TakesPointer) = (colour ?? Color.Clear, true));
        return root;
    }

    /// <summary>Makes the element ignore pointer input, which even bars would block otherwise.</summary>
    public static CanvasGroup LetPointerThrough(this Component element) => element.Add<CanvasGroup>(group => group.BlocksPointer = false);

    public static RectTransform Canvas(string name, int sortingOrder)
    {
        var root = Root(name, Spot.Whole);
        root.Add<Canvas>(canvas => canvas.SortingOrder = sortingOrder);
        root.Add<CanvasScaler>();
        root.Add<CanvasScalerAdjuster>();
        return root;
    }

    /// <summary>Adds a jolt animation for the element. The component is on the root, so that it finishes even while the element is hidden.</summary>
    public static Jolt Jolting(this Component root, Component element, float growth) =>
        root.Add<Jolt>(jolt => (jolt.target, jolt.growth) = (element.Transform, growth));

    /// <summary>A progress bar: a slider that takes no input.</summary>
    public static Slider Progress(this Component element, Image fill) =>
        element.Add<Slider>(slider => (slider.Interactable, slider.Fill) = (false, fill.Rect()));

    private static RectTransform Create(string name, Transform? parent, Spot spot)
    {
        var node = (RectTransform)SceneObject.Create<RectTransform>(name, parent).Transform;
        (node.AnchorMin, node.AnchorMax, node.AnchoredPosition, node.SizeDelta) = (spot.AnchorMin, spot.AnchorMax, spot.Position, spot.Size);
        return node;
    }
}
