using System.Collections.Concurrent;
using System.Globalization;

/// <summary>Hexadecimal colours, "FF8000" or "#FF800040", and random ones.</summary>
public static class ColorUtils
{
    private static readonly ConcurrentDictionary<string, Color> colourCache_ = new();
    private static readonly Func<string, Color> parse_ = Parse;

    /// <summary>Parses a colour and caches the result. Null or empty gives white; an invalid text throws.</summary>
    public static Color HexToColor(string? hex) => string.IsNullOrEmpty(hex) ? Color.White : colourCache_.GetOrAdd(hex, parse_);

    /// <summary>Parses a colour from the content. An invalid one is reported and gives white.</summary>
    public static Color HexToColorOrWhite(string? hex)
    {
        if (TryHexToColor(hex, out var color))
            return color;
        if (!string.IsNullOrEmpty(hex))
            Exc.Report(ExcMap.RUNTIME_WARNING, $"A colour is \"{hex}\", expected 6 or 8 hex digits");
        return Color.White;
    }

    /// <summary>Parses a colour. Returns false for an invalid, null or empty text.</summary>
    public static bool TryHexToColor(string? hex, out Color color)
    {
        color = default;
        try
        {
            color = HexToColor(hex);
            return !string.IsNullOrEmpty(hex);
        }
        catch (Exception failure) when (failure is FormatException or ArgumentOutOfRangeException)
        {
            return false;
        }
    }

    public static string ColorToHex(Color32 color, bool useAlpha = false) =>
        $"{color.R:X2}{color.G:X2}{color.B:X2}{(useAlpha ? color.A.ToString("X2", CultureInfo.InvariantCulture) : "")}";

    public static string ColorToHex(Color color, bool useAlpha = false) => ColorToHex((Color32)color, useAlpha);

    public static Color32 RandomColor() => RandomColor(new Color32(0, 0, 0), new Color32(255, 255, 255), false);

    /// <param name="hsv">Draws hue, saturation and value between those of the bounds, in place of the channels.</param>
    public static Color32 RandomColor(Color32 min, Color32 max, bool hsv)
    {
        var random = RandomSource.Global;
        if (!hsv)
            return new Color32(Channel(min.R, max.R), Channel(min.G, max.G), Channel(min.B, max.B));

        var from = ((Color)min).ToHsv();
        var to = ((Color)max).ToHsv();
        return (Color32)Color.FromHsv(
            random.Range(from.Hue, to.Hue), random.Range(from.Saturation, to.Saturation), random.Range(from.Value, to.Value));

        byte Channel(byte start, byte end) => end <= start ? start : (byte)random.Next(start, end);
    }

    private static Color Parse(string hex)
    {
        var digits = hex.AsSpan(hex[0] == '#' ? 1 : 0);
        return new Color32(Channel(digits, 0), Channel(digits, 1), Channel(digits, 2), digits.Length == 8 ? Channel(digits, 3) : (byte)255);
    }

    private static byte Channel(ReadOnlySpan<char> digits, int index) =>
        byte.Parse(digits.Slice(index * 2, 2), NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture);
}
