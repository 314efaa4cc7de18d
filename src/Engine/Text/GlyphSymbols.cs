using SkiaSharp;

namespace Quarn.Engine;

/// <summary>Characters that the shipped fonts lack and the interface needs, as lines on a square of 1000 units, y downwards from the base line.</summary>
internal static class GlyphSymbols
{
    private const string FullStar = "M450,-760 L563,-515 L831,-484 L633,-301 L685,-37 L450,-168 L215,-37 L267,-301 L69,-484 L337,-515 Z";
    private const string StarHole = " M450,-607 L376,-446 L200,-426 L330,-306 L296,-132 L450,-218 L604,-132 L570,-306 L700,-426 L524,-446 Z";
    private const string Box = "M90,-710 L810,-710 L810,10 L90,10 Z M160,-640 L160,-60 L740,-60 L740,-640 Z";
    private const string Tick = " M232,-372 L290,-430 L400,-320 L615,-548 L673,-490 L400,-202 Z";

    private static readonly Dictionary<int, Glyph> Drawn = new()
    {
        ['★'] = Make(0.9f, FullStar),
        ['☆'] = Make(0.9f, FullStar + StarHole),
        ['□'] = Make(0.9f, Box),
        ['☑'] = Make(0.9f, Box + Tick),
    };

    /// <summary>Stands for a character that no font has.</summary>
    public static readonly Glyph Missing = Make(0.6f, "M60,-710 L540,-710 L540,0 L60,0 Z M120,-650 L120,-60 L480,-60 L480,-650 Z");

    /// <summary>A square of <see cref="PlateSide"/> texels with round corners, to be stretched in its middle.</summary>
    public static readonly Glyph Plate = Make(0, "M0,-500 Q0,-667 167,-667 L500,-667 Q667,-667 667,-500 L667,-167 Q667,0 500,0 L167,0 Q0,0 0,-167 Z");

    public const int PlateSide = 32;

    public static Glyph? Find(int character) => Drawn.GetValueOrDefault(character);

    private static Glyph Make(float advance, string lines) => new(advance, () =>
    {
        var path = SKPath.ParseSvgPathData(lines);
        path.FillType = SKPathFillType.EvenOdd;
        path.Transform(SKMatrix.CreateScale(FontFace.MeasuringSize / 1000, FontFace.MeasuringSize / 1000));
        return path;
    });
}
