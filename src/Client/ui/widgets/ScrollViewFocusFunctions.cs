/*
 * Turns a point of the content, or the middle of an item, into a normalized scroll position and
 * applies it at once or with a tween. Item variants convert through MiddleOf, and all end in the
 * calculation for a point. The view needs a content whose parent is a RectTransform, as that
 * parent's size counts as the visible area.
 */
using System.Numerics;

namespace UIModule;

/// <summary>Scrolls a view to centre a point or an item, as far as the content's bounds allow.</summary>
public static class ScrollViewFocusFunctions
{
    /// <param name="focusPoint">From the content's lower left corner.</param>
    public static Vector2 CalculateFocusedScrollPosition(this ScrollView scrollView, Vector2 focusPoint)
    {
        var content = scrollView.Content!;
        var scale = content.LocalScale.AsVector2();
        var view = ((RectTransform)content.Parent!).Rect.Size;
        // The distance the content can travel. With content 1000 wide at scale 1 and a view of
        // 400, room is 600: point 500 gives way 300 and position 0.5, while point 100 gives -100,
        // clamped to 0.
        var room = content.Rect.Size * scale - view;
        var way = focusPoint * scale - view / 2;

        var position = scrollView.NormalizedPosition;
        // An axis that is disabled or has no room keeps its position, which also avoids dividing
        // by zero.
        if (scrollView.Horizontal && room.X > 0)
            position.X = Math.Clamp(way.X / room.X, 0, 1);
        if (scrollView.Vertical && room.Y > 0)
            position.Y = Math.Clamp(way.Y / room.Y, 0, 1);
        return position;
    }

    public static Vector2 CalculateFocusedScrollPosition(this ScrollView scrollView, RectTransform item) =>
        scrollView.CalculateFocusedScrollPosition(MiddleOf(item, scrollView.Content!));

    public static void FocusAtPoint(this ScrollView scrollView, Vector2 point) =>
        scrollView.NormalizedPosition = scrollView.CalculateFocusedScrollPosition(point);

    public static void FocusOnItem(this ScrollView scrollView, RectTransform item) =>
        scrollView.FocusAtPoint(MiddleOf(item, scrollView.Content!));

    /// <param name="speed">The duration in seconds, despite its name.</param>
    public static Tween FocusAtPointTween(this ScrollView scrollView, Vector2 point, float speed)
    {
        // Ends earlier tweens of this view, which would otherwise compete for its position.
        Tween.KillTarget(scrollView);
        return scrollView.ScrollTo(scrollView.CalculateFocusedScrollPosition(point), speed);
    }

    /// <inheritdoc cref="FocusAtPointTween"/>
    public static Tween FocusOnItemTween(this ScrollView scrollView, RectTransform item, float speed) =>
        scrollView.FocusAtPointTween(MiddleOf(item, scrollView.Content!), speed);

    /// <summary>
    /// Local points count from the pivot, so size times pivot shifts the origin to the lower left
    /// corner. The result is unscaled; the calculation applies the scale.
    /// </summary>
    private static Vector2 MiddleOf(RectTransform item, RectTransform content) =>
        content.InverseTransformPoint(item.TransformPoint(new Vector3(item.Rect.Center, 0))).AsVector2() + content.Rect.Size * content.Pivot;
}
