using SkiaSharp;

namespace Quarn.Engine;

/// <summary>One character of a font file, or one that the engine draws itself.</summary>
/// <param name="advance">How far the pen moves on, as a share of the font size.</param>
/// <param name="outline">Made for a font size of <see cref="FontFace.MeasuringSize"/>, y downwards; none for blanks.</param>
internal sealed class Glyph(float advance, Func<SKPath?> outline)
{
    private volatile GlyphPicture? picture;

    public float Advance { get; } = advance;

    /// <summary>None until <see cref="GlyphAtlas.Draw"/> has made it: whoever only measures needs no picture.</summary>
    public GlyphPicture? Picture { get => picture; set => picture = value; }

    public SKPath? Outline() => outline();
}

/// <param name="Quad">Shares of the font size, seen from the pen on the base line, y upwards.</param>
/// <param name="Uv">The same rectangle in the atlas.</param>
internal sealed record GlyphPicture(Rect Quad, Rect Uv)
{
    public static readonly GlyphPicture None = new(default, default);
}
