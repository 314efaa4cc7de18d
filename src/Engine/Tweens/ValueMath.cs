/*
 * Supplies the arithmetic by which ValueTween works without knowing its type of value: the class
 * is passed as TMath and its static methods are called directly, so no object is needed. Blend
 * gives the value for a moment, IsFinite decides whether it is written or ends the tween, and Add
 * applies the offset of a relative tween.
 */
using System.Numerics;

namespace Quarn.Engine;

/// <summary>The arithmetic that a tween needs for its type of value.</summary>
internal interface IValueMath<T>
{
    /// <summary>
    /// The first operand is the present value and the second the given offset; for rotations this
    /// order matters.
    /// </summary>
    static abstract T Add(T a, T b);

    /// <summary>Interpolates. A fraction below 0 or above 1 extrapolates.</summary>
    static abstract T Blend(T start, T end, float share);

    static abstract bool IsFinite(T value);
}

internal abstract class FloatMath : IValueMath<float>
{
    public static float Add(float a, float b) => a + b;

    public static float Blend(float start, float end, float share) => start + (end - start) * share;

    public static bool IsFinite(float value) => float.IsFinite(value);
}

internal abstract class IntMath : IValueMath<int>
{
    public static int Add(int a, int b) => a + b;

    // In double: large sums of money keep their last digit.
    public static int Blend(int start, int end, float share) => (int)Math.Round(start + ((double)end - start) * share);

    public static bool IsFinite(int value) => true;
}

internal abstract class Vector2Math : IValueMath<Vector2>
{
    public static Vector2 Add(Vector2 a, Vector2 b) => a + b;

    public static Vector2 Blend(Vector2 start, Vector2 end, float share) => start + (end - start) * share;

    public static bool IsFinite(Vector2 value) => float.IsFinite(value.X) && float.IsFinite(value.Y);
}

internal abstract class Vector3Math : IValueMath<Vector3>
{
    public static Vector3 Add(Vector3 a, Vector3 b) => a + b;

    public static Vector3 Blend(Vector3 start, Vector3 end, float share) => start + (end - start) * share;

    public static bool IsFinite(Vector3 value) => value.IsFinite();
}

internal abstract class ColorMath : IValueMath<Color>
{
    public static Color Add(Color a, Color b) => new(a.R + b.R, a.G + b.G, a.B + b.B, a.A + b.A);

    /// <summary>
    /// Lerp does not clamp, so a share of 1.1 goes past the end here too.
    /// </summary>
    public static Color Blend(Color start, Color end, float share) => Color.Lerp(start, end, share);

    /// <summary>
    /// One test serves all four channels: a NaN or an infinity stays in the sum, and infinities of
    /// opposite sign add up to NaN.
    /// </summary>
    public static bool IsFinite(Color value) => float.IsFinite(value.R + value.G + value.B + value.A);
}

/// <summary>Turns by the shortest way.</summary>
internal abstract class RotationMath : IValueMath<Quaternion>
{
    /// <summary>
    /// A product of quaternions applies its right factor first, so a turns before b, and b turns
    /// about the outer axes.
    /// </summary>
    public static Quaternion Add(Quaternion a, Quaternion b) => b * a;

    public static Quaternion Blend(Quaternion start, Quaternion end, float share) => Quaternion.Normalize(Quaternion.Slerp(start, end, share));

    /// <summary>
    /// Squares cannot cancel each other out, so a single NaN or infinite component shows in the
    /// sum.
    /// </summary>
    public static bool IsFinite(Quaternion value) => float.IsFinite(value.LengthSquared());
}
