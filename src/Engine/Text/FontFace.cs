using System.Collections.Concurrent;
using System.Globalization;
using System.Resources;
using System.Text;
using SkiaSharp;

namespace Quarn.Engine;

/// <summary>
/// The measures and outlines of one font file. Nothing here changes once it is known, so faces are shared by all hosts and threads.
/// All measures are shares of the font size, taken once at a large size: rounded advances would break lines differently in another window.
/// </summary>
internal sealed class FontFace
{
    public const float MeasuringSize = 2048;

    private static readonly ConcurrentDictionary<string, Lazy<FontFace>> BuiltIn = [];

    private readonly ConcurrentDictionary<int, Glyph> glyphs = [];
    private readonly SKFont font;

    /// <exception cref="InvalidDataException">The data is no font.</exception>
    public FontFace(SKData file)
    {
        var typeface = SKTypeface.FromData(file) ?? throw new InvalidDataException("The data is not a font that can be read.");
        font = new SKFont(typeface, MeasuringSize) { Hinting = SKFontHinting.None, Subpixel = true, LinearMetrics = true };
        Ascent = -font.Metrics.Ascent / MeasuringSize;
        Descent = font.Metrics.Descent / MeasuringSize;
        Weight = typeface.FontWeight;
    }

    public static FontFace Regular => Find("Regular");

    public static FontFace Medium => Find("Medium");

    public static FontFace Bold => Find("Bold");

    public static FontFace Black => Find("Black");

    /// <summary>Above the base line.</summary>
    public float Ascent { get; }

    /// <summary>Below the base line, as a positive number.</summary>
    public float Descent { get; }

    public int Weight { get; }

    /// <summary>What bold parts of a text in this face are set in.</summary>
    public FontFace Emphasis => Weight < Bold.Weight ? Bold : Black;

    public static IEnumerable<string> BuiltInWeights =>
        from name in typeof(FontFace).Assembly.GetManifestResourceNames()
        where name.StartsWith("Fonts/Roboto-", StringComparison.Ordinal)
        select name["Fonts/Roboto-".Length..^".ttf".Length];

    public static Stream? OpenBuiltIn(string weight) => typeof(FontFace).Assembly.GetManifestResourceStream($"Fonts/Roboto-{weight}.ttf");

    /// <summary>A character that no font has is a hollow box.</summary>
    public Glyph Find(int character) => glyphs.TryGetValue(character, out var known) ? known : glyphs.GetOrAdd(character, Make);

    public Glyph Find(Rune character) => Find(character.Value);

    private static FontFace Find(string weight) => BuiltIn.GetOrAdd(weight, static weight => new Lazy<FontFace>(() =>
    {
        using var file = OpenBuiltIn(weight) ?? throw new MissingManifestResourceException($"The engine was built without its font {weight}.");
        using var data = SKData.Create(file);
        return new FontFace(data);
    })).Value;

    private Glyph Make(int character)
    {
        if (GlyphSymbols.Find(character) is { } symbol)
            return symbol;
        lock (font)
        {
            ushort number = font.GetGlyph(character);
            if (number != 0)
            {
                Span<float> advance = [0];
                font.GetGlyphWidths([number], advance, []);
                return new Glyph(advance[0] / MeasuringSize, () => Outline(number));
            }
        }

        if (new Rune(character) is var rune && Rune.GetUnicodeCategory(rune) is UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.NonSpacingMark)
            return new Glyph(0, () => null);
        if (this != Medium)
            return Medium.Find(character);
        EngineConsole.Warn($"No font has the character {rune} (U+{character:X4}); texts show a box in its place.");
        return GlyphSymbols.Missing;
    }

    private SKPath Outline(ushort number)
    {
        lock (font)
            return font.GetGlyphPath(number);
    }
}
