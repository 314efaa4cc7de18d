/*
 * Runs each scene in a headless host of its own for every size, waits until it is ready, and saves
 * one picture.
 */
namespace Quarn.Gallery;

/// <summary>Saves screenshots of each gallery scene on an upright and on a wide screen.</summary>
internal static class GalleryPictures
{
    private const int LongestLoading = 600;

    private static readonly (int Width, int Height)[] Sizes = [(720, 1280), (1600, 900)];

    public static void Save(string folder)
    {
        Directory.CreateDirectory(folder);
        foreach (string name in GallerySetup.SceneNames)
        {
            foreach (var (width, height) in Sizes)
            {
                using var host = new HeadlessHost(GallerySetup.Options with { FirstScene = name, Width = width, Height = height, Draw = true });
                GalleryScene? scene = null;
                // The scene is searched anew on each try, since it may not exist in the first
                // frames. After 600 tries without a ready scene the error is logged and the next
                // size still gets its turn.
                if (!host.StepUntil(() => (scene = Scenes.FindFirst<GalleryScene>()) is { IsReady: true }, LongestLoading))
                {
                    EngineConsole.Error($"The scene {name} does not load, or its file lacks the component of that name.");
                    continue;
                }

                host.Step(scene!.PictureFrame);
                host.SaveScreenshot(Path.Combine(folder, $"{name} {width}x{height}.png"));
            }
        }
    }
}
