using System.Collections.Concurrent;
using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using SkiaSharp;

namespace Quarn.Engine;

/// <summary>
/// The metrics and outlines of one font file. Nothing here changes once it is known, so faces are shared by all hosts and threads. All metrics are
/// fractions of the font size, taken once at a large size: rounded advances would break lines differently in another window.
/// </summary>
internal sealed class FontFace
{
    public const float MeasuringSize = 2048;

    private const string Folder = "Fonts/";

    private static readonly ConcurrentDictionary<string, FontFace> ByContent = [];
    private static readonly Lazy<FontFace> MediumFace = new(() => FindBuiltIn("Medium"));
    private static readonly Lazy<FontFace> BoldFace = new(() => FindBuiltIn("Bold"));
    private static readonly Lazy<FontFace> BlackFace = new(() => FindBuiltIn("Black"));
    private static readonly Lazy<BundleEntry[]> Shipped = new(ReadShipped);

    private readonly ConcurrentDictionary<int, Glyph> glyphs = [];
    private readonly SKFont font;

    private FontFace(SKData file)
    {
        var typeface = SKTypeface.FromData(file) ?? throw new InvalidDataException("The data is not a font that can be read.");
        font = new SKFont(typeface, MeasuringSize) { Hinting = SKFontHinting.None, Subpixel = true, LinearMetrics = true };
        Ascent = -font.Metrics.Ascent / MeasuringSize;
        Descent = font.Metrics.Descent / MeasuringSize;
        Weight = typeface.FontWeight;
    }

    public static FontFace Medium => MediumFace.Value;

    public static FontFace Bold => BoldFace.Value;

    public static FontFace Black => BlackFace.Value;

    /// <summary>The font files inside the engine, by their paths as resources.</summary>
    public static IReadOnlyList<BundleEntry> Files => Shipped.Value;

    /// <summary>Above the base line.</summary>
    public float Ascent { get; }

    /// <summary>Below the base line, as a positive number.</summary>
    public float Descent { get; }

    public int Weight { get; }

    /// <summary>What bold parts of a text in this face are set in.</summary>
    public FontFace Emphasis => Weight < Bold.Weight ? Bold : Black;

    /// <summary>Loads a face. It is cached by the file's content, so that its glyphs are rendered once.</summary>
    /// <exception cref="InvalidDataException">The file is no font.</exception>
    public static FontFace Load(byte[] file) => ByContent.GetOrAdd(Convert.ToHexString(SHA256.HashData(file)), static (_, file) =>
    {
        using var data = SKData.CreateCopy(file);
        return new FontFace(data);
    }, file);

    /// <summary>The glyph of a character; a hollow box if no font has it.</summary>
    public Glyph Find(int character) => glyphs.TryGetValue(character, out var known) ? known : glyphs.GetOrAdd(character, Make);

    public bool Has(Rune character)
    {
        lock (font)
            return font.GetGlyph(character.Value) != 0 || GlyphSymbols.Find(character.Value) != null || NeedsNoGlyph(character);
    }

    private static bool NeedsNoGlyph(Rune character) => Rune.GetUnicodeCategory(character) is UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.NonSpacingMark;

    private static FontFace FindBuiltIn(string weight) => Load(Files.Single(file => file.BareName == "Roboto-" + weight).Content);

    private static BundleEntry[] ReadShipped()
    {
        var assembly = typeof(FontFace).Assembly;
        return assembly.GetManifestResourceNames().Where(name => name.StartsWith(Folder, StringComparison.Ordinal)).Select(name =>
        {
            using var file = assembly.GetManifestResourceStream(name)!;
            byte[] content = new byte[file.Length];
            file.ReadExactly(content);
            return new BundleEntry(name, content);
        }).ToArray();
    }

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

        var rune = new Rune(character);
        if (NeedsNoGlyph(rune))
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
