using Quarn.ContentBuilder.Pipeline;

namespace Quarn.ContentBuilder.Sheet;

/// <summary>Saves screenshots of each level as the player first sees it, on an upright and on a wide screen.</summary>
internal static class Look
{
    private static readonly (int Width, int Height)[] Sizes = [(720, 1280), (1600, 900)];

    public static void Save(Package package, string folder)
    {
        Directory.CreateDirectory(folder);
        foreach (var level in LevelView.LevelsOf(package))
        {
            foreach (var (width, height) in Sizes)
            {
                using var view = new LevelView(package, level, width, height);
                view.Save(Path.Combine(folder, $"{level.Key}-{width}x{height}.png"));
            }
        }
    }
}
