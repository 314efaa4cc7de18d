using Quarn.ContentBuilder.Bundles;

namespace Quarn.ContentBuilder.Sheet;

/// <summary>Saves each level as the player first sees it, on an upright and on a wide screen.</summary>
internal static class Look
{
    private static readonly (int Width, int Height)[] sizes = [(720, 1280), (1600, 900)];

    public static int Run(string sourceFolder, string folder)
    {
        var sources = new ShapeSources(sourceFolder);
        BundleOutput[] outputs = [.. ShapeBundles.Build(sources)];
        foreach (var problem in sources.Problems.All)
            Console.Error.WriteLine(problem);
        Directory.CreateDirectory(folder);
        foreach (string level in outputs.Where(output => output.Table == "quarn_levels").Select(output => output.Source))
        {
            foreach (var (width, height) in sizes)
            {
                using var view = new LevelView(outputs, sources.Tables, level, width, height);
                view.Save(Path.Combine(folder, $"{level} {width}x{height}.png"));
            }
        }

        return sources.Problems.HasErrors ? 1 : 0;
    }
}
