/*
 * Opens an asset bundle in a headless host of the given size, steps it until its scene has a main
 * camera, and writes a screenshot to a file; the host is made before the bundle opens and lives
 * until the view is disposed.
 */
using System.Reflection;

namespace Quarn.ContentBuilder.Sheet;

/// <summary>Shows the scene of a bundle, as the game does. Lives as long as its host.</summary>
internal class SceneView : IDisposable
{
    private const int LongestLoading = 60;

    private readonly HeadlessHost host;

    protected SceneView(byte[] bundle, string scene, int width, int height)
    {
        host = new HeadlessHost(new HostOptions { GameAssemblies = [Assembly.Load("Quarn.Client")], Width = width, Height = height, Draw = true });
        AssetBundle.Open(bundle);
        Scenes.Load(scene, SceneLoadMode.Single);
        // A scene whose camera doesn't appear within the limit ends here as an error, not as a
        // picture of nothing.
        if (!host.StepUntil(() => Camera.Main != null, LongestLoading))
            throw new InvalidOperationException($"The scene {scene} does not load, or has no camera.");
    }

    public static void Save(byte[] bundle, string scene, int width, int height, string path)
    {
        using var view = new SceneView(bundle, scene, width, height);
        view.Save(path);
    }

    public void Save(string path)
    {
        host.Step(2);
        host.SaveScreenshot(path);
    }

    public void Dispose() => host.Dispose();
}
