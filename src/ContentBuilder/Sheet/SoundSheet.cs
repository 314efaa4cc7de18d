/*
 * Plays the sounds once, when constructed, and keeps them grouped by whether they loop; Height and
 * Draw both rely on that grouping. Effects fill a grid of five columns, and each loop then takes a
 * row of its own, with its seam in the last column. DrawSound fills one cell: it walks the sound
 * pixel by pixel, draws the waveform directly and collects the spectrogram in a bitmap, one column
 * for each call of DrawMoment.
 */
using Quarn.ContentBuilder.Pipeline;
using Quarn.ContentBuilder.Sounds;
using SkiaSharp;

namespace Quarn.ContentBuilder.Sheet;

/// <summary>Draws each sound as a waveform above its spectrogram, to be judged by eye. A loop also shows its seam.</summary>
internal sealed class SoundSheet(Sources sources)
{
    private const int Columns = 5;
    private const int Gap = 20;
    private const int TitleHeight = 26;
    private const int WaveHeight = 90;
    private const int SpectrumHeight = 200;
    private const int RowHeight = TitleHeight + WaveHeight + SpectrumHeight + Gap;
    private const float LowestHertz = 40;
    private const float HighestHertz = 12000;
    private const float ShownDecibels = 60;
    private const float SeamSeconds = 0.1f;

    private static readonly SKColor Deep = new(0x1B, 0x14, 0x36);
    private static readonly SKColorF[] Heat = [Deep, new SKColor(0x4B, 0x3A, 0xA8), new SKColor(0xE8, 0x5D, 0x4A), new SKColor(0xFF, 0xF3, 0xC4)];

    /// <summary>
    /// Play gives null for a sound whose description is invalid, and such sounds are left out of
    /// both the drawing and the height.
    /// </summary>
    private readonly ILookup<bool, (string Name, Recording Sound)> byLooping = BundleKind.Of(SoundBundles.Table)!.Names(sources)
        .Select(name => (Name: name, Sound: SoundBundles.Play(sources, name)!))
        .Where(named => named.Sound != null)
        .ToLookup(named => named.Sound.Loops);

    public int Height => Gap + RowHeight * (EffectRows + byLooping[true].Count());

    /// <summary>
    /// Division rounded up: 7 effects give (7 + 4) / 5 = 2 rows, none give 0.
    /// </summary>
    private int EffectRows => (byLooping[false].Count() + Columns - 1) / Columns;

    public void Draw(SKCanvas canvas, int top, int width)
    {
        using var face = SKTypeface.FromStream(typeof(Font).Assembly.GetManifestResourceStream("Fonts/Roboto-Regular.ttf"));
        using var font = new SKFont(face, 15);
        int step = (width - Gap) / Columns;
        foreach (var (index, (name, sound)) in byLooping[false].Index())
            DrawSound(canvas, font, Title(name, sound), sound, Cell(index % Columns, index / Columns, 1), sound.Peak());
        foreach (var (index, (name, sound)) in byLooping[true].Index())
        {
            DrawSound(canvas, font, Title(name, sound), sound, Cell(0, EffectRows + index, Columns - 1), sound.Peak());
            int half = (int)(SeamSeconds * sound.Rate);
            // Joins the loop's last tenth of a second to its first, so a click at the wrap would
            // show in the middle. SoundRules allows no loop shorter than a second, so both slices
            // exist. The seam is coloured by the whole loop's peak, to be comparable with it.
            var seam = new Recording([.. sound.Samples[^half..], .. sound.Samples[..half]], sound.Rate, Loops: false);
            DrawSound(canvas, font, $"its seam, in the middle of {seam.Seconds:0.0} s", seam, Cell(Columns - 1, EffectRows + index, 1), sound.Peak());
        }

        // At a width of 1800 the step is 356, so one column is 336 wide and four are 1404, gaps
        // between them included.
        SKRectI Cell(int column, int row, int columns) => SKRectI.Create(Gap + column * step, top + Gap + row * RowHeight, columns * step - Gap, RowHeight - Gap);
    }

    private static string Title(string name, Recording sound) => $"{name}   {sound.Seconds:0.00} s   peak {sound.Peak():0.0}   loud {sound.Loudness():0.0} dB";

    /// <param name="peak">In decibels. The waveform is drawn to full scale, the spectrum's colours count from the peak.</param>
    private static void DrawSound(SKCanvas canvas, SKFont font, string title, Recording sound, SKRectI cell, float peak)
    {
        using var paint = new SKPaint { Color = Deep };
        canvas.DrawText(title, cell.Left, cell.Top + font.Size, SKTextAlign.Left, font, paint);
        var wave = SKRect.Create(cell.Left, cell.Top + TitleHeight, cell.Width, WaveHeight);
        paint.Color = SKColors.White;
        canvas.DrawRect(wave, paint);

        paint.Color = Deep;
        using var spectrum = new SKBitmap(cell.Width, SpectrumHeight);
        for (int x = 0; x < cell.Width; x++)
        {
            // Neighbouring slices meet without a gap, as each ends where the next begins. The
            // product needs a long: 128 bars at tempo 40 are 24,576,000 samples, which times 1404
            // pixels overflows an int.
            int from = (int)((long)sound.Samples.Length * x / cell.Width), to = (int)((long)sound.Samples.Length * (x + 1) / cell.Width);
            // Takes at least one sample, as Max and Min throw on an empty slice.
            float[] slice = sound.Samples[from..Math.Max(to, from + 1)];
            canvas.DrawRect(cell.Left + x, wave.MidY - slice.Max() * WaveHeight / 2, 1, Math.Max((slice.Max() - slice.Min()) * WaveHeight / 2, 1), paint);
            // The window must be a power of 2. A longer one separates tones better but blurs time:
            // 4096 samples at 32000 Hz last 128 ms, 1024 at 48000 Hz only 21 ms.
            DrawMoment(spectrum, x, Spectrum.At(sound.Samples, (from + to) / 2, sound.Loops ? 4096 : 1024), sound.Rate, peak);
        }

        canvas.DrawBitmap(spectrum, cell.Left, wave.Bottom, SKSamplingOptions.Default);
        paint.Color = SKColors.White;
        foreach (int hertz in (int[])[100, 1000, 10000])
        {
            // Has to use the same logarithmic scale as Bin. 1000 Hz lies at log(25) / log(300) =
            // 0.56 of the height, 113 pixels above the bottom.
            float y = cell.Bottom - SpectrumHeight * MathF.Log(hertz / LowestHertz, HighestHertz / LowestHertz);
            canvas.DrawText($"{hertz} –", cell.Right, y + font.Size / 3, SKTextAlign.Right, font, paint);
        }
    }

    private static void DrawMoment(SKBitmap spectrum, int x, float[] amplitudes, int rate, float peak)
    {
        for (int row = 0; row < SpectrumHeight; row++)
        {
            // Takes the loudest bin of the row. Low rows are narrower than a bin, so the range is
            // widened to at least one.
            float decibels = 20 * MathF.Log10(amplitudes[Bin(row)..Math.Max(Bin(row + 1), Bin(row) + 1)].Max()) - peak;
            // 30 dB below the peak gives 0.5 * 3 = 1.5, halfway between the second and third
            // colour. The limit of 0.999 keeps the index plus one inside Heat, and silence, minus
            // infinity, becomes 0.
            float warmth = Math.Clamp(1 + decibels / ShownDecibels, 0, 0.999f) * (Heat.Length - 1);
            spectrum.SetPixel(x, SpectrumHeight - 1 - row, Blend(Heat[(int)warmth], Heat[(int)warmth + 1], warmth % 1));
        }

        // The amplitudes span 0 Hz to half the rate, hence the 2 / rate. With 512 of them at 48000
        // Hz, row 0 is 40 Hz, 0.85, so bin 1.
        int Bin(int row) => (int)MathF.Round(LowestHertz * MathF.Pow(HighestHertz / LowestHertz, (float)row / SpectrumHeight) * 2 / rate * amplitudes.Length);
    }

    private static SKColor Blend(SKColorF from, SKColorF to, float share) =>
        (SKColor)new SKColorF(float.Lerp(from.Red, to.Red, share), float.Lerp(from.Green, to.Green, share), float.Lerp(from.Blue, to.Blue, share));
}
