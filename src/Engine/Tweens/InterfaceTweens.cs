/*
 * Builds tweens for single properties of UI elements, sprites and cameras. Each shortcut hands
 * Tween.To the object as target, a getter, a setter, the end value and the duration. Where only a
 * part of a value is tweened, the setter reads the current value and replaces that part, so
 * changes made to the rest meanwhile survive.
 */
using System.Numerics;

namespace Quarn.Engine;

/// <summary>Tween shortcuts for UI elements, sprites and the camera.</summary>
public static class InterfaceTweens
{
    public static Tween FadeTo(this CanvasGroup group, float alpha, float seconds) => Tween.To(group, () => group.Alpha, value => group.Alpha = value, alpha, seconds);

    /// <summary>
    /// Only the alpha is tweened; a colour change made during the fade keeps its red, green and
    /// blue.
    /// </summary>
    public static Tween FadeTo(this Graphic graphic, float alpha, float seconds) => Tween.To(graphic, () => graphic.Color.A, value => graphic.Color = graphic.Color with { A = value }, alpha, seconds);

    public static Tween FadeTo(this Outline outline, float alpha, float seconds) => Tween.To(outline, () => outline.Color.A, value => outline.Color = outline.Color with { A = value }, alpha, seconds);

    public static Tween FadeTo(this SpriteRenderer sprite, float alpha, float seconds) => Tween.To(sprite, () => sprite.Color.A, value => sprite.Color = sprite.Color with { A = value }, alpha, seconds);

    /// <summary>
    /// Writes both axes, so each step overwrites whatever else has moved the node.
    /// </summary>
    public static Tween MoveAnchoredTo(this RectTransform node, Vector2 end, float seconds) => Tween.To(node, () => node.AnchoredPosition, value => node.AnchoredPosition = value, end, seconds);

    /// <summary>
    /// The height is read afresh at each step and stays as it is.
    /// </summary>
    public static Tween WidthTo(this SpriteRenderer sprite, float width, float seconds) => Tween.To(sprite, () => sprite.Size.X, value => sprite.Size = sprite.Size with { X = value }, width, seconds);

    /// <summary>Tweens the colour of one corner of a label's gradient. Corners count from 0, in the order of <see cref="CornerColors"/>.</summary>
    public static Tween GradientCornerTo(this Label label, int corner, Color color, float seconds) => Tween.To(label, () => Corner(label.Gradient, corner), value => label.Gradient = With(label.Gradient, corner, value), color, seconds);

    public static Tween ScrollTo(this ScrollView view, Vector2 position, float seconds) => Tween.To(view, () => view.NormalizedPosition, value => view.NormalizedPosition = value, position, seconds);

    public static Tween FieldOfViewTo(this Camera camera, float degrees, float seconds) => Tween.To(camera, () => camera.FieldOfView, value => camera.FieldOfView = value, degrees, seconds);

    /// <summary>
    /// The check for a valid corner is here, in the getter's path; GradientCornerTo itself accepts
    /// any number.
    /// </summary>
    private static Color Corner(CornerColors colors, int corner) => corner switch
    {
        0 => colors.UpperLeft,
        1 => colors.UpperRight,
        2 => colors.LowerLeft,
        3 => colors.LowerRight,
        _ => throw new ArgumentOutOfRangeException(nameof(corner), corner, "A label has the corners 0 to 3."),
    };

    /// <summary>
    /// Returns a copy with one corner replaced, so tweens on different corners of a label can run
    /// side by side. Any number besides 0, 1 and 2 means the lower right here, as only Corner
    /// refuses wrong ones.
    /// </summary>
    private static CornerColors With(CornerColors colors, int corner, Color color) => corner switch
    {
        0 => colors with { UpperLeft = color },
        1 => colors with { UpperRight = color },
        2 => colors with { LowerLeft = color },
        _ => colors with { LowerRight = color },
    };
}
