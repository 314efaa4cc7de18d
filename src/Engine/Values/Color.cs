/*
 * Holds colours as floats that may leave the range from 0 to 1, and as bytes in Color32. Only the
 * way to bytes clamps and rounds, so it has to be asked for by a cast.
 */
namespace Quarn.Engine;

public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1);

    public static readonly Color Black = new(0, 0, 0);

    public static readonly Color Clear = new(0, 0, 0, 0);

    /// <summary>Hue, saturation and value from 0 to 1; a value above 1 gives colours brighter than white.</summary>
    public static Color FromHsv(float hue, float saturation, float value)
    {
        // Hue goes round in a circle: 1.25 and -0.75 both count as 0.25, which is sector 1.5.
        float sector = (hue - MathF.Floor(hue)) * 6;
        float Channel(float shift)
        {
            // A channel is lowest for k from 1 to 3 and full from 4 to 6. Hue 0 gives red 5, green
            // 3 and blue 1, hence pure red.
            float k = (shift + sector) % 6;
            return value - value * saturation * MathF.Max(0, MathF.Min(MathF.Min(k, 4 - k), 1));
        }

        return new Color(Channel(5), Channel(3), Channel(1));
    }

    public (float Hue, float Saturation, float Value) ToHsv()
    {
        float max = MathF.Max(R, MathF.Max(G, B));
        float range = max - MathF.Min(R, MathF.Min(G, B));
        // Grey has no hue, and going on would divide by 0.
        if (range <= 0)
            return (0, 0, max);
        // Magenta (1, 0, 1) gives -1 here, which the next line turns into 5 and then 5/6.
        float hue = max == R ? (G - B) / range : max == G ? 2 + (B - R) / range : 4 + (R - G) / range;
        return ((hue < 0 ? hue + 6 : hue) / 6, range / max, max);
    }

    public static Color Lerp(Color from, Color to, float share) => new(
        from.R + (to.R - from.R) * share, from.G + (to.G - from.G) * share,
        from.B + (to.B - from.B) * share, from.A + (to.A - from.A) * share);
}

/// <summary>A colour with one byte for each channel.</summary>
public readonly record struct Color32(byte R, byte G, byte B, byte A = 255)
{
    public static implicit operator Color(Color32 color) => new(color.R / 255f, color.G / 255f, color.B / 255f, color.A / 255f);

    public static explicit operator Color32(Color color) => new(ToByte(color.R), ToByte(color.G), ToByte(color.B), ToByte(color.A));

    /// <summary>
    /// Clamp lets NaN through, so it is replaced first.
    /// </summary>
    private static byte ToByte(float channel) => (byte)MathF.Round(Math.Clamp(float.IsNaN(channel) ? 0 : channel, 0, 1) * 255);
}
