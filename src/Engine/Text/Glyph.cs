using SkiaSharp;

namespace Quarn.Engine;

/// <summary>One character of a font file, or one that the engine draws itself.</summary>
/// <param name="advance">How far the pen moves on, as a fraction of the font size.</param>
/// <param name="outline">Made for a font size of <see cref="FontFace.MeasuringSize"/>, y downwards; null for blanks.</param>
internal sealed class Glyph(float advance, Func<SKPath?> outline)
{
    private volatile GlyphPicture? picture;

    public float Advance { get; } = advance;

    /// <summary>The glyph's place in the atlas. Null until <see cref="GlyphAtlas.Draw"/> has rendered it: measuring needs no picture.</summary>
    public GlyphPicture? Picture { get => picture; set => picture = value; }

    public SKPath? Outline() => outline();
}

/// <param name="Quad">In fractions of the font size, relative to the pen on the baseline, y upwards.</param>
/// <param name="Uv">The same rectangle in the atlas.</param>
internal sealed record GlyphPicture(Rect Quad, Rect Uv)
{
    public static readonly GlyphPicture None = new(default, default);
}
