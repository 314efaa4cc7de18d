using ObrelEngine.Infrastructure;
using ObrelEngine.Utils;
using Quarn.Client.Tests.Content;
using Quarn.Client.Tests.Core;
using UIModule;

namespace Quarn.Client.Tests.Ui;

/// <summary>A running game with a main canvas, rows of content, and built-in templates that a test makes itself.</summary>
internal sealed class InterfaceGame : IDisposable
{
    public readonly Reports reports;
    public readonly Playground playground;
    public readonly ContentFixture content = new();
    public readonly MainCanvas canvas;

    private readonly string folder_ = Directory.CreateTempSubdirectory("quarn-interface-").FullName;

    /// <param name="addTemplates">Runs in an engine of its own, before the game starts.</param>
    public InterfaceGame(Action<AssetBundleWriter>? addTemplates = null, IAssemblyScanner? scanner = null)
    {
        using (new HeadlessHost(new HostOptions { GameAssemblies = [typeof(Context).Assembly, typeof(InterfaceGame).Assembly] }))
        using (var resources = new AssetBundleWriter(Path.Combine(folder_, "resources.qbundle")))
            addTemplates?.Invoke(resources);
        playground = new Playground(content: folder_);
        reports = new Reports();
        Context = new Context("Interface", playground.permanent, content.Content, scanner);
        Context.shared.Add<EngineUpdateEventController>();

        var root = SceneObject.Create<RectTransform>("Main canvas");
        root.AddComponent<Canvas>();
        root.AddComponent<CanvasScaler>(scaler => scaler.ReferenceSize = new(Screen.Width, Screen.Height));
        canvas = root.AddComponent<MainCanvas>();
    }

    public Context Context { get; }

    public HeadlessHost Host => playground.host;

    /// <summary>Something with a size, a child of the canvas unless told otherwise.</summary>
    public static SceneObject Element(string name, Transform? parent = null) => SceneObject.Create<RectTransform>(name, parent);

    public SceneObject OnCanvas(string name) => Element(name, canvas.Transform);

    public Button AddButton(string name) => OnCanvas(name).AddComponent<Button>();

    public void Dispose()
    {
        playground.Dispose();
        content.Dispose();
        reports.Dispose();
        Directory.Delete(folder_, recursive: true);
    }
}
