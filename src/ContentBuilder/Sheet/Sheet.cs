/*
 * Composes one tall PNG from top to bottom: the scene of models, rows of icons, a row of levels,
 * then the sounds. Save works out the top of each band before it makes the bitmap, because the
 * bitmap's height is the sum of them all. Scenes can only be saved to a file, so they reach the
 * canvas through Place and a temporary file, while icons and sounds are drawn on it directly.
 */
using Quarn.ContentBuilder.Icons;
using Quarn.ContentBuilder.Levels;
using Quarn.ContentBuilder.Pipeline;
using Quarn.ContentBuilder.Shapes;
using SkiaSharp;

namespace Quarn.ContentBuilder.Sheet;

/// <summary>Draws a contact sheet of the content: models beside the pit, icons, shapes of the interface, levels from above, sounds.</summary>
internal static class Sheet
{
    private const int Width = 1800;
    private const int ModelsHeight = 940;
    private const int IconStep = 124;
    private const int Margin = 40;
    /// <summary>
    /// Rounds down: (1800 - 40) / 124 gives 14 icons, the last of which ends at 1748 of 1800
    /// pixels.
    /// </summary>
    private const int IconsInRow = (Width - Margin) / IconStep;

    public static void Save(Package package, string path)
    {
        var sources = package.Sources;
        byte[] models = ModelSheet.Build(sources, (float)Width / ModelsHeight);
        var levels = LevelView.LevelsOf(package);
        // Without levels the width is 0, which avoids a division by zero and lets the sounds begin
        // where the levels would.
        int levelWidth = levels.Length == 0 ? 0 : Width / levels.Length;
        // The two calls are split into rows separately, so the interface's shapes begin a row of
        // their own.
        string[][] icons = [.. IconsOf(sources, "icons", "icons/single"), .. IconsOf(sources, "interface")];
        int levelsTop = ModelsHeight + icons.Length * (IconStep + Margin) + Margin;
        // Multiplies before it divides, as 5 / 4 alone would be 1. The level views below need the
        // same expression for their height.
        int soundsTop = levelsTop + levelWidth * 5 / 4;
        // Synthesizes the sounds at once, since the sheet's height depends on how many can be
        // played.
        var sounds = new SoundSheet(sources);
        using var sheet = new SKBitmap(Width, soundsTop + sounds.Height);
        using (var canvas = new SKCanvas(sheet))
        {
            canvas.Clear(new SKColor(Palette.Ground.R, Palette.Ground.G, Palette.Ground.B));
            Place(canvas, 0, 0, file => SceneView.Save(models, ModelSheet.Name, Width, ModelsHeight, file));
            foreach (var (row, files) in icons.Index())
                DrawIcons(canvas, sources, files, ModelsHeight + Margin + row * (IconStep + Margin));
            sounds.Draw(canvas, soundsTop, Width);
            for (int i = 0; i < levels.Length; i++)
            {
                var level = levels[i];
                Place(canvas, i * levelWidth, levelsTop, file =>
                {
                    using var view = new LevelView(package, level, levelWidth, levelWidth * 5 / 4);
                    view.LookFromAbove(Level.AreaOf(level));
                    view.Save(file);
                });
            }
        }

        using var png = sheet.Encode(SKEncodedImageFormat.Png, 100);
        using var stream = File.Create(path);
        png.SaveTo(stream);
    }

    /// <summary>The icons' files, in rows that fit the sheet.</summary>
    private static IEnumerable<string[]> IconsOf(Sources sources, params string[] folders) =>
        folders.SelectMany(folder => sources.Names(folder, ".svg").Select(name => $"{folder}/{name}.svg")).Chunk(IconsInRow);

    /// <summary>Draws each icon at 96 and, below, at 32 pixels: small ones have to be told apart, too.</summary>
    private static void DrawIcons(SKCanvas canvas, Sources sources, string[] files, int top)
    {
        int x = Margin;
        foreach (string file in files)
        {
            // The small icon is centred below the large one: (96 - 32) / 2 = 32 to the right, and
            // 8 pixels under its lower edge. Both end at 136, within the row's 164.
            foreach (var (size, left, down) in ((int, int, int)[])[(96, 0, 0), (32, 32, 104)])
            {
                // A picture that can't be drawn leaves its place empty, as x moves on all the
                // same.
                if (SvgPicture.Draw(sources, file, size) is not { } picture)
                    continue;
                using var icon = SKBitmap.Decode(picture);
                canvas.DrawBitmap(icon, x + left, top + down, SKSamplingOptions.Default);
            }

            x += IconStep;
        }
    }

    /// <summary>
    /// Calls save with the path of an empty temporary file, then draws what it wrote there. The
    /// file is deleted even if saving or decoding throws.
    /// </summary>
    private static void Place(SKCanvas canvas, int x, int y, Action<string> save)
    {
        string file = Path.GetTempFileName();
        try
        {
            save(file);
            using var picture = SKBitmap.Decode(file);
            canvas.DrawBitmap(picture, x, y, SKSamplingOptions.Default);
        }
        finally
        {
            File.Delete(file);
        }
    }
}
