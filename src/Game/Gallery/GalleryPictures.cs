/*
 * Finds the gallery scenes by reflection and runs each in a headless host of its own for each
 * size, so no state of one picture's host is carried to the next.
 */
namespace Quarn.Game.Gallery;

/// <summary>Saves each gallery scene as it looks on an upright and on a wide screen.</summary>
internal static class GalleryPictures
{
    private const int LongestLoading = 600;

    private static readonly (int Width, int Height)[] Sizes = [(720, 1280), (1600, 900)];

    /// <param name="describe">Gives the host for a scene and a size.</param>
    public static void Save(string folder, Func<string, int, int, HostOptions> describe)
    {
        Directory.CreateDirectory(folder);
        // A new scene class is picked up without a list, but its scene must have the same name as
        // the class.
        var scenes = typeof(GalleryScene).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(GalleryScene)) && !type.IsAbstract);
        foreach (string name in scenes.Select(type => type.Name).Order(StringComparer.Ordinal))
        {
            foreach (var (width, height) in Sizes)
            {
                using var host = new HeadlessHost(describe(name, width, height));
                GalleryScene? scene = null;
                // Searches again at each check, since the component exists only once the scene has
                // loaded.
                if (!host.StepUntil(() => (scene = Scenes.FindFirst<GalleryScene>()) is { IsReady: true }, LongestLoading))
                {
                    EngineConsole.Error($"The scene {name} does not load, or its file lacks the component of that name.");
                    // One broken scene does not stop the others.
                    continue;
                }

                // Each scene chooses how far it runs on after it is ready.
                host.Step(scene!.PictureFrame);
                host.SaveScreenshot(Path.Combine(folder, $"{name} {width}x{height}.png"));
            }
        }
    }
}
